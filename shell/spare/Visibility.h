#pragma once

#include "engine/mediation/View.h"
#include "engine/render/Label.h"
#include "engine/templates/Field.h"
#include "framework/i18n/IBabel.h"

// Hides its object on platforms that it isn't meant for. This client counts as the one for Android, as it does for the
// servers.
class PlatformVisibility : public Component {
 public:
  Field<bool> Android{this, "Android", true};
  Field<bool> iOS{this, "iOS", true};
  Field<bool> Linux{this, "Linux", true};
  Field<bool> OSX{this, "OSX", true};
  Field<bool> Windows{this, "Windows", true};
  Field<bool> WebGL{this, "WebGL", true};

  bool visibility() const { return Android; }
  void Start() override { GetObject().SetActive(visibility()); }
};

namespace Behaviours {

// A note that is only there when the player's language has a text for it.
class OptionalNoteFromBabel : public Qel::Mediation::View {
 public:
  Field<std::string> BabelKey{this, "BabelKey", ""};
  Field<Label> NoteText{this, "NoteText"};

  void Start() override {
    View::Start();
    const std::string& key = BabelKey;
    const std::string text = !key.empty() && Babel->Has(key) ? Babel->Get(key) : "";
    NoteText->SetText(text);
    GetObject().SetActive(!text.empty());
  }

 private:
  Injected<Qel::I18n::IBabel> Babel{this};
};

}  // namespace Behaviours

namespace Utils::ExclusiveViewStates {

// Marks objects of a template as alternatives to each other, for tools. It does nothing in the running program.
class WithExclusiveViewStates : public Component {
 public:
  Fields<Object> States{this, "States", Optional};
  void Wake() override { Destroy(); }
};

}  // namespace Utils::ExclusiveViewStates
