/*
 * Shows one layout in four variants and reports how it ended through one of two callbacks. Open
 * stores the callbacks, Init fills in the texts, and login and registration go on to
 * AskForCredentials, which sends the input to the server. A good answer, or a click where only
 * consent is needed, goes through Confirm, which notes the result and hides the screen. AfterHide
 * then reads that note to choose the callback, so the result must be set before hiding.
 */
#include "account/gigya/standin/IdentityScreen.h"

#include "core/models/Error.h"
#include "engine/device/Preferences.h"
#include "engine/ui/KeyMarks.h"
#include "framework/ui/EngineFactory.h"
#include "framework/ui/UIHelper.h"

namespace Gigya::StandIn {

namespace {

const std::string LatestAccount = "latestAccount";  // its name may differ from the player's

// Removes spaces only, not tabs: "  bob " becomes "bob". For text of nothing but spaces the first
// erase takes everything, and the second then starts at npos + 1, which is 0, and finds nothing
// left.
std::string Trimmed(std::string text) {
  text.erase(0, text.find_first_not_of(' '));
  text.erase(text.find_last_not_of(' ') + 1);
  return text;
}

}  // namespace

void IdentityScreen::Open(Kind kind, const std::string& account, Answers answers) {
  auto& screen = Qel::UI::EngineFactory::Create<IdentityScreen>("Account/Identity");
  screen.answers = std::move(answers);
  screen.Init(kind, account);
  screen.Show();
}

void IdentityScreen::Init(Kind kind, const std::string& account) {
  // Indexed by the number of the kind: Optins is 2, which gives "optins" and so the text
  // "identity.optins.title".
  static constexpr const char* Names[] = {"login", "register", "optins", "profile"};
  const std::string name = Names[static_cast<int>(kind)], texts = "identity." + name;
  ui->Title->SetText(Babel->Get(texts + ".title"));
  ui->Text->SetText(Babel->Get(texts + ".text", "account", account));
  ui->Confirm->GetInChildren<Label>()->SetText(Babel->Get(texts + ".confirm"));
  UIHelper::DetectClick(*ui->Cancel, {lifetime, [this] { Hide(); }});

  if (kind == Kind::Login || kind == Kind::Register) return AskForCredentials("identity/" + name);
  ui->Credentials->SetActive(false);
  Transform& sheet = ui->Credentials->Parent()->transform;
  // Takes the height of the hidden block off the sheet, so that no gap stays: 600 with a block of
  // 200 becomes 400.
  sheet.SetSizeDelta(sheet.SizeDelta() - Vector2{0, ui->Credentials->transform.Size().y});
  // The empty object still counts as a confirmation, because AfterHide asks only whether there is
  // a value.
  UIHelper::DetectClick(*ui->Confirm, {open, [this] { Confirm({}); }});
  if (kind == Kind::Optins) return;
  // The profile only informs, so there is nothing to cancel.
  ui->Cancel->GetObject().SetActive(false);
  ui->Confirm->GetObject().Add<EscapeKey>();
}

void IdentityScreen::AskForCredentials(const std::string& action) {
  const auto allow = [this] {
    // A password of spaces is accepted, as spaces may belong to it, while a name of spaces counts
    // as empty.
    ui->Confirm->SetInteractable(!Trimmed(ui->Account->Text()).empty() && !ui->Password->Text().empty());
  };
  for (InputField* field : {&*ui->Account, &*ui->Password}) field->Changed.AddListener(lifetime, allow);
  if (action == "identity/login")
    ui->Account->SetText(Runtime::Current().System<Preferences>().GetString(LatestAccount));
  // The listeners hear only changes, so the button is set once by hand for the text the fields
  // start with.
  allow();
  (ui->Account->Text().empty() ? *ui->Account : *ui->Password).Select();
  UIHelper::DetectInputSubmit(*ui->Account, {open, [this] { ui->Password->Select(); }});
  UIHelper::DetectInputSubmit(*ui->Password, {open, [this] { ui->Confirm->Click(); }});

  Api->dispatcher.AddSubscriber(open, action, this, &IdentityScreen::OnAnswer);
  UIHelper::DetectClick(*ui->Confirm, {open, [this, action] {
                                         // Held until OnAnswer or AfterHide calls Finish,
                                         // whichever comes first.
                                         Suspender->Delay(this, false);
                                         Api->Send(action, {{"account", Trimmed(ui->Account->Text())},
                                                            {"password", ui->Password->Text()}});
                                       }});
}

void IdentityScreen::OnAnswer(const ServerEvent& answer) {
  Suspender->Finish(this);
  const auto error = Core::Models::GetError(answer);
  if (!error) return Confirm(answer.o);
  // Whoever gets no answer may type his password again, which could be read in the field for the name.
  const bool isNameWrong = !answer.Unanswered && error->message() != "account_password_wrong";
  InputField& wrong = isNameWrong ? *ui->Account : *ui->Password;
  // The callback runs after this method has returned. It refers to a field of the screen, not to a
  // local object, and lifetime ties it to the screen.
  const auto tryAgain = [&wrong] {
    wrong.Select();
    wrong.Mark(0, wrong.Text().size());  // so that the next one replaces it
  };
  Core::Models::ShowError(*Notifier, error, {lifetime, tryAgain});
}

void IdentityScreen::Confirm(const ApiObject& session) {
  confirmed = session;
  // Remembered only once confirmed, so a mistyped name that the server refused isn't offered next
  // time. An empty name leaves the former one in place.
  if (const std::string account = Trimmed(ui->Account->Text()); !account.empty())
    Runtime::Current().System<Preferences>().SetString(LatestAccount, account);
  Hide();
}

void IdentityScreen::AfterHide() {
  Suspender->Finish(this);  // nobody hears an answer that is still under way
  // Any way of hiding without a confirmation counts as cancelled, so the caller gets an answer in
  // either case.
  confirmed ? answers.confirmed(*confirmed) : answers.cancelled();
}

}  // namespace Gigya::StandIn
