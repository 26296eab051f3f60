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
  const auto& ui = *Get<ValidationErrorMapping>();
  bubble = AnimationExtensions::Guarded(std::make_shared<Pop>(*ui.ErrorBubble));
  ui.Label->SetText("");
}

void ValidationErrorView::Render(const std::optional<std::string>& message) {
  Get<ValidationErrorMapping>()->Label->SetText(message.value_or(""));
  message ? bubble->In(false) : bubble->Out(false);
}

void AbstractInputView::Init() {
  validationError = Get<AbstractInputMapping>()->ValidationError->AddView<ValidationErrorView>();
}

std::string CountryInputView::GetValue() const { return TextOf(*Get<CountryInputMapping>()->SelectBox); }
std::string ClubInputView::GetValue() const { return TextOf(*Get<ClubInputMapping>()->SelectBox); }

void ClubInputView::Init() {
  AbstractInputView::Init();
  const auto& ui = *Get<ClubInputMapping>();
  ui.SelectBox->ChangeSignal.AddListener(lifetime, [this, &ui] {
    if (ui.EmptySelectionPlaceholder) ui.EmptySelectionPlaceholder->SetActive(GetValue().empty());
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
