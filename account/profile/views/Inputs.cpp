#include "account/profile/views/Inputs.h"

#include "framework/ui/animation/AnimationExtensions.h"
#include "framework/ui/animation/CanvasGroupAnimations.h"

namespace Profile::Views {

using Qel::UI::SelectBox;
using namespace Qel::UI::Animation;

namespace {

std::string TextOf(const SelectBox& box) {
  const auto* text = box.GetValue().If<std::string>();
  return text ? *text : "";
}

template <class T>
void Offer(SelectBox& box, const Qel::Models::EventCollection<T>& choices, const Value& chosen,
           const std::string& title) {
  if (choices.IsEmpty()) return;
  SelectBox::EntryList entries;
  choices.ForEach([&](const auto& choice) { entries.Add({Value(choice->id()), choice->name()}); });
  box.Init(entries, chosen, title);
}

}  // namespace

void ValidationErrorView::PostConstruct() {
  bubble = AnimationExtensions::Guarded(std::make_shared<Pop>(*ui->ErrorBubble));
  ui->Label->SetText("");
}

void ValidationErrorView::Render(const std::optional<std::string>& message) {
  ui->Label->SetText(message.value_or(""));
  message ? bubble->In(false) : bubble->Out(false);
}

void AbstractInputView::Init() { validationError = ui->ValidationError->AddView<ValidationErrorView>(); }

void StringInputView::Init() {
  AbstractInputView::Init();
  Watch(ui->Input->Changed);
}

void CheckboxInputView::Init() {
  AbstractInputView::Init();
  Watch(ui->Checkbox->Changed);
}

void CountryInputView::Init() {
  AbstractInputView::Init();
  Watch(ui->SelectBox->ChangeSignal);
}

std::string CountryInputView::GetValue() const { return TextOf(*ui->SelectBox); }
std::string ClubInputView::GetValue() const { return TextOf(*ui->SelectBox); }

void ClubInputView::Init() {
  AbstractInputView::Init();
  Watch(ui->SelectBox->ChangeSignal);
  ui->SelectBox->ChangeSignal.AddListener(lifetime, [this] {
    if (ui->EmptySelectionPlaceholder) ui->EmptySelectionPlaceholder->SetActive(GetValue().empty());
  });
}

void CountryInputMediator::Init() {
  earlyListeners.Register(SetupController->Countries, this, &CountryInputMediator::Fill);
}

void CountryInputMediator::Fill() {
  Offer(*View->Get<CountryInputMapping>()->SelectBox, SetupController->Countries,
        SetupController->CurrentCountry, Babel->Get("activemodel.attributes.user_profile.country"));
}

void ClubInputMediator::Init() {
  earlyListeners.Register(SetupController->Clubs, this, &ClubInputMediator::Fill);
}

void ClubInputMediator::Fill() {
  Offer(*View->Get<ClubInputMapping>()->SelectBox, SetupController->Clubs, Value(),
        Babel->Get("activemodel.attributes.user_profile.favorite_club"));
}

}  // namespace Profile::Views
