/*
 * Drives a text field as a player would, with clicks, typed text and keys, and compares its text,
 * its label and the events it raised. The fixture logs three kinds of event, each as a word and
 * the text, so one list shows which came and in what order. A field has to be selected before
 * typed text reaches it.
 */
#include "engine/ui/InputField.h"

#include <gmock/gmock.h>

#include "engine/render/Label.h"
#include "engine/render/Screen.h"
#include "tests/support/UiTest.h"

using testing::ElementsAre;

class InputFieldTest : public UiTest {
 protected:
  // Covers x 100 to 500 and y 100 to 200, so a click at {200, 150} selects it and one at {900,
  // 900} leaves it.
  InputField& field = *Make<Graphic, InputField>("field", {100, 100, 400, 100}).Get<InputField>();
  std::vector<std::string> told;

  InputFieldTest() {
    const auto note = [this](std::string event) {
      return [this, event](const std::string& text) { told.push_back(event + " " + text); };
    };
    field.Changed.AddListener(runtime.lifetime, note("changed"));
    field.Submitted.AddListener(runtime.lifetime, note("submitted"));
    field.Deselected.AddListener(runtime.lifetime, note("left"));
  }
  void Keys(std::initializer_list<KeyEvent> keys) {
    for (const KeyEvent& key : keys) keyboard.Press(key);
  }
  std::string Shown() { return field.GetObject().Find("Window/Text")->Get<Label>()->Text(); }
};

TEST_F(InputFieldTest, TellsOfEditsAndOfDifferentTextsFromCode) {
  keyboard.Write("x");  // nobody listens yet
  Click({200, 150});
  keyboard.Write("no");
  keyboard.Write("a");
  Keys({{Key::Return}});
  field.SetText("noa");
  field.SetText("mira");
  field.SetSilently("jan");
  Click({900, 900});
  // SetText("noa") repeats the current text and raises nothing, nor does SetSilently, though its
  // text shows up in the later event.
  EXPECT_THAT(told, ElementsAre("changed no", "changed noa", "submitted noa", "changed mira", "left jan"));
  EXPECT_EQ(Shown(), "jan");
}

TEST_F(InputFieldTest, KeysEditWholeCharacters) {
  field.Select();
  keyboard.Write("Ko\u0308ln 🇩🇪");  // an accent of its own, and a flag of two code points
  // Backspace takes the flag and then the space; Delete after the K takes the o together with its
  // accent, which leaves Kln.
  Keys({{Key::Backspace}, {Key::Backspace}, {Key::Home}, {Key::Right}, {Key::Delete}});
  EXPECT_EQ(field.Text(), "Kln");
  // The second value extends the selection: two steps left from the end mark "ln", which "arl"
  // replaces.
  Keys({{Key::End}, {Key::Left, true}, {Key::Left, true}});
  keyboard.Write("arl");
  EXPECT_EQ(field.Text(), "Karl");
  Keys({{Key::A, false, true}, {Key::X, false, true}, {Key::V, false, true}, {Key::V, false, true}});
  EXPECT_EQ(field.Text(), "KarlKarl");
}

TEST_F(InputFieldTest, TakesOneLineUpToItsLimit) {
  field.SetLimit(6);
  field.Select();
  runtime.System<Screen>().SetClipboard("K7\nPX-20\n");
  Keys({{Key::V, false, true}});
  // The line break becomes a space, and that counts towards the six characters, so the paste is
  // cut after the hyphen.
  EXPECT_EQ(field.Text(), "K7 PX-");
  keyboard.Write("\xC3");  // half a character
  EXPECT_EQ(field.Text(), "K7 PX-");
}

TEST_F(InputFieldTest, LongTextFollowsTheCaretAndRestsAtItsStart) {
  const auto shift = [this] { return field.GetObject().Find("Window/Text")->transform.AnchoredPosition().x; };
  field.Select();
  keyboard.Write("a.name.that.is.much.longer.than.the.field");
  EXPECT_LT(shift(), -100);
  Keys({{Key::Home}});
  EXPECT_EQ(shift(), 0);
  Keys({{Key::End}});
  Click({900, 900});
  EXPECT_EQ(shift(), 0);
}

TEST_F(InputFieldTest, MaskedTextIsNeitherShownNorCopied) {
  field.SetMasked(true);
  field.Select();
  keyboard.Write("süß");
  // One dot for each character, not for each of the five bytes in UTF-8.
  EXPECT_EQ(Shown(), "•••");
  runtime.System<Screen>().SetClipboard("before");
  Keys({{Key::A, false, true}, {Key::C, false, true}});
  EXPECT_EQ(runtime.System<Screen>().Clipboard(), "before");
}

TEST_F(InputFieldTest, LockedFieldTakesNothing) {
  field.SetInteractable(false);
  Click({200, 150});
  keyboard.Write("x");
  EXPECT_EQ(field.Text(), "");
  EXPECT_EQ(focus.Selected(), nullptr);
}
