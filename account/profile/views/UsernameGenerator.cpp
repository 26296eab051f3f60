#include "account/profile/views/UsernameGenerator.h"

#include "framework/ui/UIHelper.h"
#include "framework/ui/ViewHelper.h"

namespace Profile::Views {

using Models::UsernameGeneratorInfo;
using Qel::UI::ViewHelper;

void UsernameOptionView::PostConstruct() {
  ui->Label->SetText("");
  ui->Label->SetColor(ui->LabelColorDefault);
  for (const auto* state :
       {&ui->IsChosenBg, &ui->IsNotChosenBg, &ui->IsChosenIcon, &ui->IsNewIcon, &ui->IsNewAndChosenIcon}) {
    (*state)->SetActive(false);
  }
  UIHelper::DetectClick(*ui->ChooseButton, {lifetime, [this] {
                                              if (!username.empty())
                                                Signals->ChooseUsername.Dispatch(username);
                                            }});
}

void UsernameOptionView::Render(const UsernameGeneratorInfo& info, const std::string& name) {
  username = name;
  ui->Label->SetText(name);
  Mark(info);
}

void UsernameOptionView::Mark(const UsernameGeneratorInfo& info) {
  const bool isChosen = username == info.chosen_username, isNew = username != info.current_username();
  ui->Label->SetColor(isChosen ? ui->LabelColorHighlighted : ui->LabelColorDefault);
  ui->IsChosenBg->SetActive(isChosen);
  ui->IsNotChosenBg->SetActive(!isChosen);
  ui->IsChosenIcon->SetActive(isChosen);
  ui->IsNewIcon->SetActive(isNew && !isChosen);
  ui->IsNewAndChosenIcon->SetActive(isNew && isChosen);
}

void UsernameGeneratorView::Init() {
  UIHelper::DetectClick(*ui->ReshuffleButton, {lifetime, Signals->Reshuffle});
  UIHelper::DetectClick(*ui->ConfirmButton, {lifetime, Signals->Confirm});
}

void UsernameGeneratorView::Render(const UsernameGeneratorInfo& info) {
  Transform& holder = ui->UsernamesHolder->GetTransform();
  ViewHelper::EmptyTransform(holder);
  const auto add = [&](const std::string& name) {
    Object& row = ViewHelper::AddChild(&holder, ui->UsernamePrefab);
    row.Add<UsernameOptionView>()->Render(info, name);
  };
  add(info.current_username());
  for (const std::string& name : info.usernames) add(name);
  ui->UsernamesHolder->RebuildNow();
}

void UsernameGeneratorView::MarkChoice(const UsernameGeneratorInfo& info) {
  for (auto* row : ui->UsernamesHolder->GetObject().GetAllInChildren<UsernameOptionView>()) row->Mark(info);
}

void UsernameGeneratorMediator::Init(const Value&) {
  earlyListeners.Register(Controller->RetrieveSignal, [this] { View->Render(Controller->Info()); });
  listeners
      .Register(Signals->ChooseUsername,
                [this](const std::string& name) {
                  Controller->Info().chosen_username = name;
                  View->MarkChoice(Controller->Info());
                })
      .Register(Signals->Reshuffle, [this] { Controller->Request(AmountOfNameCandidates); })
      .Register(Signals->Confirm, [this] { Controller->Update(Controller->Info().chosen_username); });
}

}  // namespace Profile::Views
