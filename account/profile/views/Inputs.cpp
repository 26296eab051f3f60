#include "account/profile/views/Inputs.h"

namespace Profile::Views {

void ValidationErrorView::PostConstruct() {
  bubble.emplace(*ui->ErrorBubble);
  ui->Label->SetText("");
}

void ValidationErrorView::Render(const std::optional<std::string>& message) {
  ui->Label->SetText(message.value_or(""));
  bubble->Set(message.has_value());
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

void SelectInputView::Init() {
  AbstractInputView::Init();
  Watch(ui->SelectBox->ChangeSignal);
}

void ClubInputView::Init() {
  SelectInputView::Init();
  ui->SelectBox->ChangeSignal.AddListener(lifetime, [this] {
    if (ui->EmptySelectionPlaceholder) ui->EmptySelectionPlaceholder->SetActive(GetValue().empty());
  });
}

void CountryInputMediator::Init() {
  earlyListeners.Register(SetupController->Countries, this, &CountryInputMediator::Fill);
}

void CountryInputMediator::Fill() {
  View->Offer(SetupController->Countries, SetupController->CurrentCountry,
              Babel->Get("activemodel.attributes.user_profile.country"));
}

void ClubInputMediator::Init() {
  earlyListeners.Register(SetupController->Clubs, this, &ClubInputMediator::Fill);
}

void ClubInputMediator::Fill() {
  View->Offer(SetupController->Clubs, Value(),
              Babel->Get("activemodel.attributes.user_profile.favorite_club"));
}

}  // namespace Profile::Views
