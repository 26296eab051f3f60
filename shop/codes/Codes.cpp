/*
 * Handles codes from redeeming to tracking. CodeController sends a code to the server, keeps the
 * answer in Info and then dispatches ErrorSignal or ValidCodeSignal. On the latter,
 * RedeemCodeObserver opens a reward screen and TrackingCommand reports silent codes.
 * PrefilledCodeController gathers a code from links or the boot configuration and hides it once
 * the server has answered it. They all work with the one ICodeController that Bindings::Perform
 * binds as a singleton.
 */
#include "shop/codes/Codes.h"

#include <unicode/regex.h>

#include "core/ModuleBoot.h"
#include "core/controllers/BootConfigController.h"
#include "core/controllers/base/ApiController.h"
#include "core/schemas/SchemaObjects.h"
#include "engine/inject/Context.h"
#include "framework/External.h"
#include "framework/hardware/ApplicationLifecycle.h"
#include "framework/hardware/DynamicLinkService.h"
#include "framework/hardware/IDeviceService.h"
#include "framework/logging/Logger.h"
#include "shop/codes/IPrefilledCodeController.h"
#include "shop/codes/Objective.h"
#include "shop/codes/RedeemCode.h"

namespace Codes {

// Finds the first c/ or code/, in upper or lower case, and takes the letters, digits, underscores
// and hyphens behind it: shop/Code/AB-12?x=1 gives AB-12. Text without such a part gives the
// fallback, as does a failed ICU call, since find returns false once status holds an error.
std::string CodeNormalizer::GetCodeFromUrl(const std::string& url, const std::string& fallback) {
  UErrorCode status = U_ZERO_ERROR;
  // The matcher refers to its input instead of copying it, so the text must outlive the matcher.
  const auto text = icu::UnicodeString::fromUTF8(url);
  icu::RegexMatcher matcher(u"c(?:ode)?/([\\w\\-]+)", text, UREGEX_CASE_INSENSITIVE, status);
  std::string code;
  return matcher.find(status) ? matcher.group(1, status).toUTF8String(code) : fallback;
}

namespace {

using namespace Controllers;
using Core::Controllers::Base::ApiController;
using Tracking::Models::CodeActivationType;

namespace Message {
constexpr const char *Redeem = "Code.Redeem", *Scan = "Code.Scan", *Summary = "EnterCodesBonus.Summary";
}

struct CodeSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  CodeSchemas() {
    using namespace Core::Schemas::SchemaObjects;
    const BasicSchema Card{{"card_id", Integer},
                           {"amount", Integer},
                           {"already_owned", Boolean},
                           {"burned_for", Integer},
                           {"can_be_burned_for_value", Integer}};
    const BasicSchema Effect{{"cards", ArrayOf(Card)}, {"coins", Integer}, {"pack_id", Integer}};
    DescriptionFor(Message::Redeem)
        .Request({{"code", String}, {"confirm_execution", Boolean}})
        .Response(Error + BasicSchema{{"code", String},
                                      {"silent", Boolean},
                                      {"requires_confirmation", Boolean},
                                      {"notification", BasicSchema{{"type", String}, {"text", String}}},
                                      {"effect", Effect},
                                      {"effect_when_confirmed", Effect}});
    // No response is described, because ScanCode sends this without listening for an answer.
    DescriptionFor(Message::Scan)
        .Request({{"platform", String}, {"predicted_code", String}, {"final_code", String}});
    DescriptionFor(Message::Summary)
        .Response(Error + BasicSchema{{"bonus_available", Boolean},
                                      {"bonus_unlocked", Boolean},
                                      {"current_cycle_codes_needed_total", Integer},
                                      {"current_cycle_codes_entered", Integer}});
  }
};

// The codes that the server has answered, remembered until the game ends.
struct CodesHistory {
  explicit CodesHistory(Runtime&) {}
  // Belongs to the runtime and not to the controller, so a new controller still finds the codes.
  List<std::string> answered;
};

class CodeController : public ApiController, public ICodeController {
  void PostConstruct() override {
    ListenForAnswer(Message::Redeem, &CodeController::OnRedeemed);
    ListenForAnswer(Message::Summary, &CodeController::OnSummary);
  }
  void Redeem(const Models::CodeRedeem& code) override {
    LastRedeem = code;
    ApiObject request{{"code", code.Code}};
    // Without a confirmation the key is left out, not sent as false.
    if (code.ExecutionConfirmation) request["confirm_execution"] = true;
    Ask(Message::Redeem, request);
  }
  void RequestEnterCodesBonusSummary() override { Ask(Message::Summary); }
  void ShowEnterCodesBonusPopup() override {
    // Further calls while an answer is due send nothing. The next summary opens the popup, even if
    // RequestEnterCodesBonusSummary asked for it.
    if (!std::exchange(awaitsPopup, true)) RequestEnterCodesBonusSummary();
  }
  void ScanCode(const std::string& predictedCode, const std::string& finalCode) override {
    Api->Send(
        Message::Scan,
        {{"platform", Device->Platform()}, {"predicted_code", predictedCode}, {"final_code", finalCode}});
  }
  bool HasAlreadyTried(const std::string& code) const override {
    return Runtime::Current().System<CodesHistory>().answered.Contains(code);
  }

  void OnRedeemed(const ServerEvent& event) {
    // Comes before the error check, so refused codes count as tried too. An answer without a code,
    // or with one that isn't a string, records nothing.
    if (const auto* code = event.o.Get("code").If<std::string>())
      Runtime::Current().System<CodesHistory>().answered.Add(*code);
    if (const auto error = Core::Models::GetError(event)) {
      // Cleared before the signal, so that no listener finds the data of an earlier code.
      Info.Clear();
      return ErrorSignal.Dispatch(error);
    }
    // Listeners read Info while the signal runs, so it must be filled before.
    Info.Update(event.o);
    ValidCodeSignal.Dispatch();
  }
  void OnSummary(const ServerEvent& event) {
    BonusInfo.Update(event.o);
    // The flag is reset as it is read, so a later summary opens no second popup.
    if (std::exchange(awaitsPopup, false)) Views::BonusPopupView::Show(BonusInfo);
  }

  Injected<Qel::Hardware::IDeviceService> Device{this};
  bool awaitsPopup = false;
};

// Opens the screen with the reward of a valid code. After a silent code or a purchase no screen opens that would
// ask for the bonus, so it is requested here.
class RedeemCodeObserver : public ApiController {
  void PostConstruct() override {
    Controller->ValidCodeSignal.AddListener(lifetime, this, &RedeemCodeObserver::OnValidCode);
    Listen("IAP.Google.Pay", &RedeemCodeObserver::RefreshBonus);
  }
  void RefreshBonus() { Controller->RequestEnterCodesBonusSummary(); }
  void OnValidCode() {
    const Models::CodeControllerInfo& info = Controller->Info;
    // Shown for a silent code too, which leaves only after this.
    if (info.notification()) Notifier->ShowNotification(info.notification()->text());
    if (info.silent()) return RefreshBonus();
    const auto current = Switcher->Current();
    const Models::Effect effect = info.RelevantCodeEffect();
    // An answer that has no effect, or that arrives on one of the two reward screens, opens
    // nothing.
    if (!effect ||
        (current && (current->Name == Sections::SingleItem || current->Name == Sections::MultipleItems)))
      return;
    // Only the screen for several items asks for a confirmation.
    const bool isSingle = effect->GrantSize() == 1 && effect->FirstCard() &&
                          !effect->FirstCard()->IsBurned() && !info.requires_confirmation();
    // One unburned card without a confirmation gets the single screen; a larger grant, a burned
    // card or a grant without a card gets the other.
    Switcher->To(isSingle ? Sections::SingleItem : Sections::MultipleItems);
  }
  Injected<ICodeController> Controller{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

class PrefilledCodeController : public Service, public IPrefilledCodeController {
  void PostConstruct() override {
    Lifecycle->ResumeSignal.AddListener(lifetime, [this] { UpdateCode(); });
    Links->ChangeSignal.AddListener(lifetime, [this] { UpdateCode(); });
    // Picks up a code that is there from the beginning, without waiting for a signal.
    UpdateCode();
  }
  // An answered code is hidden, but announced keeps it, so that UpdateCode doesn't announce it
  // again.
  std::string CurrentCode() const override { return Controller->HasAlreadyTried(announced) ? "" : announced; }
  void UpdateCode() {
    // A link without a code leaves linked as it was, since linked is its own fallback: after
    // code/ABC a link to /home still gives ABC.
    if (Links->LastUrl) linked = CodeNormalizer::GetCodeFromUrl(Links->LastUrl->ToString(), linked);
    // The opening URL wins over the link, and the boot configuration counts only while no link has
    // brought a code.
    const std::string code = CodeNormalizer::GetCodeFromUrl(
        Qel::App::OpenUrl(), linked.empty() ? Boot->Config().prefill_code() : linked);
    // An empty code stops before the exchange and leaves announced alone. The exchange stores a
    // new code before the signal, so listeners that call CurrentCode get it; ABC twice in a row
    // signals once.
    if (!code.empty() && std::exchange(announced, code) != code) CodeChangeSignal.Dispatch();
  }
  Injected<ICodeController> Controller{this};
  Injected<Qel::Hardware::IApplicationLifecycle> Lifecycle{this};
  Injected<Qel::Hardware::IDynamicLinkService> Links{this};
  Injected<Core::Controllers::IBootConfigController> Boot{this};
  std::string linked, announced;
};

struct BootCommand : Core::ModuleBoot<CodeSchemas, RedeemCodeObserver, IPrefilledCodeController> {
  void Execute() override {
    Qel::Logging::Logger("Codes").Log("Booting");
    ModuleBoot::Execute();
  }
};

class TrackingCommand : public Command {
  // Execute only adds listeners, which use this object's members later, so the command has to live
  // on after it returns.
  void Execute() override {
    Controller->ErrorSignal.AddListener(lifetime, [this] { Activated(CodeActivationType::Failed, ""); });
    Controller->ValidCodeSignal.AddListener(lifetime, [this] {
      const Models::CodeControllerInfo& info = Controller->Info;
      // Codes that aren't silent, or that ask for a confirmation, cause no event here.
      if (!info.silent() || info.requires_confirmation()) return;
      // Pack 12 is reported as 12; without an effect, or with a pack of 0 or less, the code itself
      // is reported.
      const int pack = info.effect() ? info.effect()->pack_id() : -1;
      Activated(CodeActivationType::Generic, pack > 0 ? std::to_string(pack) : info.code());
    });

    using OcrState = Tracking::Models::OcrPayload::OcrState;
    Scanner->PredictionSignal.AddListener(
        lifetime, [this](const std::string& read) { Events->OcrScan.Dispatch({OcrState::Predicted, read}); });
    Scanner->ConfirmationSignal.AddListener(lifetime,
                                            [this](const std::string& read, const std::string& code) {
                                              Events->OcrScan.Dispatch({OcrState::Confirmed, read, code});
                                            });
    Scanner->CancelSignal.AddListener(lifetime, [this] { Events->OcrScan.Dispatch({OcrState::Cancelled}); });
    Scanner->CloseSignal.AddListener(lifetime, [this] { Events->OcrScan.Dispatch({OcrState::Closed}); });

    using QrState = Tracking::Models::QrPayload::QrState;
    // Keeps the last text until the scanner closes; text without a code link in it is kept whole.
    QrScanner->ScannerMessage.AddListener(
        lifetime, [this](const std::string& text) { detected = CodeNormalizer::GetCodeFromUrl(text, text); });
    QrScanner->ScannerEvent.AddListener(lifetime, [this](const std::string& event) {
      if (event != Qr::ScannerEvent::Closed) return;
      // Emptied for the next scan: the message code/ABC and then Closed reports Detected with ABC,
      // while a Closed without a message reports Cancelled.
      const std::string code = std::exchange(detected, "");
      Events->QrScan.Dispatch({code.empty() ? QrState::Cancelled : QrState::Detected, code});
    });
  }
  void Activated(const char* type, std::string what) {
    Events->CodeActivateEventSignal.Dispatch({type, std::move(what), "", Controller->Source()});
  }

  Injected<Tracking::Signals::EventSignals> Events{this};
  Injected<ICodeController> Controller{this};
  Injected<Ocr::Services::ICodeScanner> Scanner{this};
  Injected<Qr::Services::IScannerService> QrScanner{this};
  std::string detected;
};

}  // namespace

using namespace Views;

void Bindings::Perform(::Context& context) {
  Injector& injector = context.injector;
  const auto switcher = injector.Get<Qel::Sections::ISwitcher>();
  switcher->Map<RedeemCodeView>(Sections::Redeem, "Codes/Sections/Section - RedeemCode");
  switcher->Map<SingleItemView>(Sections::SingleItem, "Codes/Sections/Section - CodeObjectiveSingleItem");
  switcher->Map<MultipleItemsView>(Sections::MultipleItems,
                                   "Codes/Sections/Section - CodeObjectiveMultipleItems");
  context.mediation.Bind<RedeemCodeView>().To<RedeemCodeMediator>();
  context.mediation.Bind<SingleItemView>().To<CodeObjectiveMediator>();
  context.mediation.Bind<MultipleItemsView>().To<CodeObjectiveMediator>();
  // A single instance, because the observer, the tracking and the prefilled code rely on the same
  // signals and the same Info.
  injector.Bind<ICodeController>().To<CodeController>().AsSingleton();
  injector.Bind<IPrefilledCodeController>().To<PrefilledCodeController>().AsSingleton();
  injector.Bind<RedeemCodeObserver>().AsSingleton();
  context.commands.Bind(ContextEvent::Start).To<BootCommand>().To<TrackingCommand>();
}

void Bindings::NameTypes() {
  Class::Names<RedeemCodeMapping, BonusProgressMapping, BonusPopupMapping, CodeObjectiveMapping,
               SingleItemMapping>();
  Class::Names<CoinsMapping, CardMapping>("CodeObjective");
}

}  // namespace Codes
