#include "account/gigya/standin/IdentityScreen.h"

#include "engine/runtime/Runtime.h"
#include "engine/ui/EventSystem.h"
#include "framework/ui/EngineFactory.h"
#include "framework/ui/UIHelper.h"

namespace Gigya::StandIn {

using Qel::UI::UIHelper;

void IdentityScreen::Open(Kind kind, Answers answers) {
  auto& screen = Qel::UI::EngineFactory::Create<IdentityScreen>("Account/Identity");
  screen.answers = std::move(answers);
  screen.Init(kind);
  screen.Show();
}

void IdentityScreen::Init(Kind kind) {
  static constexpr const char* Names[] = {"login", "register", "optins", "profile"};
  const std::string texts = std::string("identity.") + Names[static_cast<int>(kind)];
  ui->Title->SetText(Babel->Get(texts + ".title"));
  ui->Text->SetText(Babel->Get(texts + ".text"));
  ui->Confirm->GetInChildren<Label>()->SetText(Babel->Get(texts + ".confirm"));

  asksForAccount = kind == Kind::Login || kind == Kind::Register;
  ui->Account->GetObject().SetActive(asksForAccount);
  if (asksForAccount) Runtime::Current().System<EventSystem>().Select(&ui->Account->GetObject());
  if (!asksForAccount) {
    Transform& sheet = ui->Account->GetObject().Parent()->transform;
    sheet.SetSizeDelta(sheet.SizeDelta() - Vector2{0, ui->Account->GetTransform().Size().y});
  }
  ui->Confirm->SetInteractable(!asksForAccount);
  ui->Account->Changed.AddListener(lifetime, [this](const std::string& text) {
    ui->Confirm->SetInteractable(text.find_first_not_of(' ') != text.npos);
  });
  UIHelper::DetectInputSubmit(*ui->Account, {lifetime, [this] { ui->Confirm->Click(); }});
  UIHelper::DetectClick(*ui->Confirm, {this, &IdentityScreen::Confirm});
  UIHelper::DetectClick(*ui->Cancel, {lifetime, [this] { Hide(); }});
}

void IdentityScreen::Confirm() {
  isConfirmed = true;
  Hide();
}

void IdentityScreen::AfterHide() {
  if (!isConfirmed) return answers.cancelled();
  std::string account = ui->Account->Text();
  account.erase(0, account.find_first_not_of(' '));
  account.erase(account.find_last_not_of(' ') + 1);
  answers.confirmed(account);
}

}  // namespace Gigya::StandIn
