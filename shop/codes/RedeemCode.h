/*
 * Declares the screen for entering codes, its bonus progress panel and the popup that shows the
 * same panel elsewhere. RedeemCodeView reports the player's actions as signals and hides what the
 * configuration doesn't offer. RedeemCodeMediator connects those signals and both scanners to the
 * code controller and sends the results back to the view. The bonus summary is requested in
 * Prepare and drawn when the controller's copy changes.
 */
#pragma once

#include "core/controllers/BootConfigController.h"
#include "core/controllers/RealtimeControllers.h"
#include "core/views/brivantortoken/BrivantorTokenView.h"
#include "core/views/popups/PopupMotion.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Slider.h"
#include "framework/i18n/IBabel.h"
#include "framework/sections/viewbased/DialogSectionView.h"
#include "framework/sections/viewbased/SectionMediator.h"
#include "framework/ui/tooltip/TooltipArea.h"
#include "shop/codes/Codes.h"
#include "shop/codes/Scanners.h"
#include "shop/iap/SingleProduct.h"

namespace Codes::Views {

// Used by both the screen and the popup, so a change to these names affects both templates.
struct BonusProgressMapping : Qel::Mediation::ViewMapping {
  Field<Label> TitleText{this, "TitleText"}, CycleCompletionText{this, "CycleCompletionText"};
  Field<Label> InfoWithAdditionalInfoText{this, "InfoWithAdditionalInfoText"};
  Field<Slider> CycleCompletionBar{this, "CycleCompletionBar"};
  Field<Object> UncompleteTeaserImage{this, "UncompleteTeaserImage"},
      CompleteTeaserImage{this, "CompleteTeaserImage"};
};

// Holds no summary of its own: Render has to be called again after every change.
class BonusProgressView : public ::Qel::Mediation::Mapped<BonusProgressMapping> {
 public:
  void Render(const Models::EnterCodesBonusSummary& summary);

 private:
  Injected<Qel::I18n::IBabel> Babel{this};
};

struct BonusPopupMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Popup{this, "Popup"}, Backdrop{this, "Backdrop"};
  Field<Button> CloseButton{this, "CloseButton"};
  Field<BonusProgressMapping> BonusProgress{this, "BonusProgress"};
};

// The popup with the bonus for entered codes. It stays above any screen until the player closes it.
class BonusPopupView : public ::Qel::Mediation::Mapped<BonusPopupMapping> {
 public:
  // The caller gets no handle to the popup, which wires its own close button.
  static void Show(const Models::EnterCodesBonusSummary& summary);

 private:
  void Hide();

  // Set up in Show before use; Hide relies on it to dismiss the popup.
  Core::Views::Popups::PopupMotion motion{*this, Transition::Popping};
};

// If one way to enter a code is switched off, the others move into its place.
struct RedeemCodeMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  // CodeHolder encloses the ways to enter a code and stays visible if either typing or QR scanning
  // is on; EnterCodeHolder follows typing alone.
  Field<Object> CodeHolder{this, "CodeHolder"}, EnterCodeHolder{this, "EnterCodeHolder"};
  Field<InputField> CodeInput{this, "CodeInput"};
  Field<Button> SubmitButton{this, "SubmitButton"}, ScanCode{this, "ScanCode"}, ScanQr{this, "ScanQr"};
  Field<Object> CodesBonusHolder{this, "CodesBonusHolder"}, BuyCardHolder{this, "BuyCardHolder"};
  Field<BonusProgressMapping> CodesBonus{this, "CodesBonus"};
  Field<InAppPurchase::Views::SingleProductMapping> BuyCard{this, "BuyCard"};
  Field<Qel::UI::Tooltip::TooltipArea> AdditionalInfoTooltip{this, "AdditionalInfoTooltip"};
  Field<Button> VisitVirtualBinderButton{this, "VisitVirtualBinderButton"};
  // Several buttons may lead to the shop; they share one signal.
  Fields<Button> VisitShopButtons{this, "VisitShopButtons"};
  Field<Object> WebCodeHolder{this, "WebCodeHolder"}, ShopHintHolder{this, "ShopHintHolder"};
  Field<Core::Views::BrivantorToken::BrivantorTokenMapping> BrivantorToken{this, "BrivantorToken"};
};

// Doesn't talk to the code controller itself: typed codes go out through Redeem, and the mediator
// calls back to clear the input or draw the bonus.
class RedeemCodeView : public Qel::Sections::ViewBased::DialogSectionView<RedeemCodeMapping> {
 public:
  // Sent only with a text that isn't empty, and with the manual source.
  Signal<Models::CodeRedeem> Redeem;
  Signal<> ScanSignal, ScanQrSignal, VisitVirtualBinderSignal, VisitShopSignal;
  // Created in Init; the mediator draws new summaries through it.
  Ref<BonusProgressView> bonus;

  void Init() override;
  void ClearCodeInputFields() { ui->CodeInput->SetText(""); }

 private:
  void ShowWhatIsOffered();
  Injected<Core::Controllers::IBootConfigController> Boot{this};
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  // Asked here only whether scanning is available; the mediator opens the scanner and listens to
  // it.
  Injected<Ocr::Services::ICodeScanner> Scanner{this};
  Injected<Qel::I18n::IBabel> Babel{this};
};

// Joins typed, scanned and passed-in codes into the controller's single Redeem call, differing
// only in the source they carry.
class RedeemCodeMediator : public Qel::Sections::ViewBased::SectionMediator {
  void Init(const Value& data) override;
  // Asks for a new summary; the answer is drawn by the listener on BonusInfo that Init registers.
  void Prepare() override { Controller->RequestEnterCodesBonusSummary(); }
  void Activate() override;
  void ListenToScanners();

  Injected<RedeemCodeView> View{this};
  Injected<Controllers::ICodeController> Controller{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Ocr::Services::ICodeScanner> Scanner{this};
  Injected<Qr::Services::IScannerService> QrScanner{this};
  // Set in Init if the screen was opened with a code, and read in Activate. Without a value the
  // screen just waits for input.
  std::optional<Models::CodeRedeem> prefilled;
  // Goes from no value to an empty string at launch, then to the latest text found, and back to no
  // value when the scanner closes.
  std::optional<std::string> foundByQr;  // while a scan runs
};

}  // namespace Codes::Views
