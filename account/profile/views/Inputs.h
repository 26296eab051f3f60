#pragma once

#include "account/profile/controllers/ProfileControllers.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/templates/Field.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "framework/sections/viewbased/SubSectionMediator.h"
#include "framework/ui/SelectBox.h"
#include "framework/ui/animation/CanvasGroupAnimations.h"

// The fields of the profile form.
namespace Profile::Views {

struct ValidationErrorMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> ErrorBubble{this, "ErrorBubble"};
  Field<::Label> Label{this, "Label"};
};
struct AbstractInputMapping : Qel::Mediation::ViewMapping {
  Field<ValidationErrorMapping> ValidationError{this, "ValidationError"};
};
struct StringInputMapping : AbstractInputMapping {
  Field<InputField> Input{this, "Input"};
};
struct SelectInputMapping : AbstractInputMapping {
  Field<Qel::UI::SelectBox> SelectBox{this, "SelectBox"};
};
struct CountryInputMapping : SelectInputMapping {};
struct ClubInputMapping : SelectInputMapping {
  Field<Object> EmptySelectionPlaceholder{this, "EmptySelectionPlaceholder", Optional};
};
struct CheckboxInputMapping : AbstractInputMapping {
  Field<Toggle> Checkbox{this, "Checkbox"};
};

// What is wrong with a field, in a bubble beside it.
class ValidationErrorView : public Qel::Mediation::Mapped<ValidationErrorMapping> {
 public:
  void Render(const std::optional<std::string>& message);

 private:
  void PostConstruct() override;
  std::optional<Qel::UI::Animation::Pop> bubble;
};

class AbstractInputView
    : public Qel::Mediation::Mapped<AbstractInputMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  void Init() override;
  virtual std::string GetValue() const = 0;  // as the server wants it
  void Prepare(bool available) { GetObject().SetActive(available); }
  bool IsRelevant() const { return GetObject().ActiveSelf(); }
  void RenderDenail(const std::optional<std::string>& message) { validationError->Render(message); }

 protected:
  // The message speaks of the value that was sent, so it goes with the first change.
  template <class Event>
  void Watch(Event& changed) {
    changed.AddListener(lifetime, [this] { RenderDenail({}); });
  }

 private:
  Ref<ValidationErrorView> validationError;
};

class StringInputView : public Qel::Mediation::Mapped<StringInputMapping, AbstractInputView> {
 public:
  void Init() override;
  std::string GetValue() const override { return ui->Input->Text(); }
};

class CheckboxInputView : public Qel::Mediation::Mapped<CheckboxInputMapping, AbstractInputView> {
 public:
  static constexpr const char *IsTrue = "1", *IsFalse = "0";
  void Init() override;
  std::string GetValue() const override { return ui->Checkbox->IsOn() ? IsTrue : IsFalse; }
};

class SelectInputView : public Qel::Mediation::Mapped<SelectInputMapping, AbstractInputView> {
 public:
  void Init() override;
  std::string GetValue() const override { return ui->SelectBox->GetValue().TextOr(""); }
  template <class T>
  void Offer(const Qel::Models::EventCollection<T>& choices, const Value& chosen, const std::string& title) {
    if (choices.IsEmpty()) return;
    Qel::UI::SelectBox::EntryList entries;
    choices.ForEach([&](const auto& choice) { entries.Add({Value(choice->id()), choice->name()}); });
    ui->SelectBox->Init(entries, chosen, title);
  }
};

class CountryInputView : public SelectInputView {};

class ClubInputView : public Qel::Mediation::Mapped<ClubInputMapping, SelectInputView> {
 public:
  void Init() override;
};

// These two mediators fill the select boxes with what the server offers.
class CountryInputMediator : public Qel::Sections::ViewBased::SubSectionMediator {
  void Init() override;
  void Prepare() override { Fill(); }
  void Fill();
  Injected<CountryInputView> View{this};
  Injected<Controllers::IProfileSetupController> SetupController{this};
  Injected<Qel::I18n::IBabel> Babel{this};
};

class ClubInputMediator : public Qel::Sections::ViewBased::SubSectionMediator {
  void Init() override;
  void Prepare() override { Fill(); }
  void Fill();
  Injected<ClubInputView> View{this};
  Injected<Controllers::IProfileSetupController> SetupController{this};
  Injected<Qel::I18n::IBabel> Babel{this};
};

}  // namespace Profile::Views
