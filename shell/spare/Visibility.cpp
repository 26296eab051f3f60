/*
 * Looks up the note's text once, in Start, and hides the object without one.
 */
#include "shell/spare/Visibility.h"

void Behaviours::OptionalNoteFromBabel::Start() {
  View::Start();
  const std::string& key = BabelKey;
  const std::string text = !key.empty() && Babel->Has(key) ? Babel->Get(key) : "";
  NoteText->SetText(text);
  GetObject().SetActive(!text.empty());
}
