#pragma once

#include "account/profile/controllers/ProfileControllers.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/templates/Field.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/LayoutGroup.h"
#include "framework/sections/viewbased/DialogSectionView.h"
#include "framework/sections/viewbased/SectionMediator.h"

// Where a player chooses one of the names that the server has made up for him.
namespace Profile::Views {

struct UsernameGeneratorMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Button> ReshuffleButton{this, "ReshuffleButton"};
  Field<Button> ConfirmButton{this, "ConfirmButton"};
  Field<Template> UsernamePrefab{this, "UsernamePrefab"};
  Field<VerticalLayoutGroup> UsernamesHolder{this, "UsernamesHolder"};
};
struct UsernameOptionMapping : Qel::Mediation::ViewMapping {
  Field<::Label> Label{this, "Label"};
  Field<Button> ChooseButton{this, "ChooseButton"};
  Field<Color> LabelColorDefault{this, "LabelColorDefault", Color{1, 1, 1}};
  Field<Color> LabelColorHighlighted{this, "LabelColorHighlighted", Color{1, 1, 1}};
  Field<Object> IsChosenBg{this, "IsChosenBg"};
  Field<Object> IsNotChosenBg{this, "IsNotChosenBg"};
  Field<Object> IsChosenIcon{this, "IsChosenIcon"};
  Field<Object> IsNewIcon{this, "IsNewIcon"};
  Field<Object> IsNewAndChosenIcon{this, "IsNewAndChosenIcon"};
};

struct UsernameGeneratorSignals {
  Signal<std::string> ChooseUsername;
  Signal<> Reshuffle, Confirm;
};

class UsernameOptionView : public Qel::Mediation::Mapped<UsernameOptionMapping> {
 public:
  void Render(const Models::UsernameGeneratorInfo& info, const std::string& name);
  void Mark(const Models::UsernameGeneratorInfo& info);

 private:
  void PostConstruct() override;
  Injected<UsernameGeneratorSignals> Signals{this};
  std::string username;
};

class UsernameGeneratorView : public Qel::Sections::ViewBased::DialogSectionView<UsernameGeneratorMapping> {
 public:
  void Init() override;
  void Render(const Models::UsernameGeneratorInfo& info);
  void MarkChoice(const Models::UsernameGeneratorInfo& info);  // the rows stay, and with them the focus

 private:
  Injected<UsernameGeneratorSignals> Signals{this};
};

class UsernameGeneratorMediator : public Qel::Sections::ViewBased::SectionMediator {
 public:
  static constexpr int AmountOfNameCandidates = 3;

 private:
  void Init(const Value&) override;
  void Prepare() override { Controller->Request(AmountOfNameCandidates); }
  Injected<UsernameGeneratorView> View{this};
  Injected<UsernameGeneratorSignals> Signals{this};
  Injected<Controllers::IUsernameGeneratorController> Controller{this};
};

}  // namespace Profile::Views
