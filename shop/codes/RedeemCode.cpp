/*
 * Runs the screen where codes are typed, scanned or passed in, together with the progress of the
 * bonus for entered codes. Typed codes leave the view through its Redeem signal, scanned ones
 * arrive from the scanner services, and a code given as the screen's data is sent on activation;
 * the mediator hands all three to the controller. The answers come back as signals that clear the
 * input, show an error or redraw the bonus. Configuration decides which parts of the screen are
 * visible.
 */
#include "shop/codes/RedeemCode.h"

#include "core/config/AppConfig.h"
#include "framework/ui/EngineFactory.h"

namespace Codes::Views {

using Models::CodeRedeem;

void BonusProgressView::Render(const Models::EnterCodesBonusSummary& summary) {
  // An unavailable bonus takes the "packs" texts whether or not it is unlocked. A summary that has
  // no data yet counts as open, because available defaults to true and unlocked to false.
  const bool isOpen = summary.bonus_available() && !summary.bonus_unlocked();
  const std::string texts = isOpen                      ? "enter_codes_bonus.uncomplete"
                            : summary.bonus_available() ? "enter_codes_bonus.complete"
                                                        : "enter_codes_bonus.packs";
  const int total = summary.current_cycle_codes_needed_total();
  ui->TitleText->SetText(Babel->Get(texts + "_title"));
  ui->InfoWithAdditionalInfoText->SetText(Babel->Get(texts + "_additional_info", "amount_total", total) +
                                          " " + Babel->Get(texts + "_info"));
  // The total is widened before the subtraction, so that it can't overflow an int. With 10 needed
  // and 3 entered, 7 are left and the bar stands at 0.3.
  ui->CycleCompletionText->SetText(Babel->Get(texts + "_left", "amount_left",
                                              std::int64_t{total} - summary.current_cycle_codes_entered()));
  ui->CycleCompletionBar->Set(summary.Progress());
  ui->UncompleteTeaserImage->SetActive(isOpen);
  // Also shown when the bonus isn't available, as the two images are strict opposites.
  ui->CompleteTeaserImage->SetActive(!isOpen);
}

// Creates a new popup on every call and draws the summary once; later changes to the summary don't
// reach it.
void BonusPopupView::Show(const Models::EnterCodesBonusSummary& summary) {
  BonusPopupView& popup = Qel::UI::EngineFactory::Create<BonusPopupView>("Codes/BonusPopup");
  popup.ui->BonusProgress->AddView<BonusProgressView>()->Render(summary);
  UIHelper::DetectClick(*popup.ui->CloseButton, {&popup, &BonusPopupView::Hide});
  // The motion needs its popup and backdrop before it can show them.
  popup.motion.Init(*popup.ui->Popup, *popup.ui->Backdrop);
  popup.motion.Show();
}

void BonusPopupView::Hide() {
  // Stops taking clicks first, so that a second click on the close button can't start another
  // dismissal while the popup leaves.
  ui->Popup->SetBlocksHits(false);
  motion.Dismiss();
}

void RedeemCodeView::Init() {
  // Shared by the button and the keyboard's submit. The latter works even while the button is
  // disabled, so an empty text has to be refused here too.
  const auto submit = [this] {
    if (!ui->CodeInput->Text().empty()) Redeem.Dispatch(CodeRedeem::FromManual(ui->CodeInput->Text()));
  };
  UIHelper::DetectClick(*ui->SubmitButton, {lifetime, submit});
  UIHelper::DetectInputSubmit(*ui->CodeInput, {lifetime, submit});
  // The input starts empty and reports only changes, so the first state is set by hand.
  ui->SubmitButton->SetInteractable(false);
  UIHelper::DetectInputChange(*ui->CodeInput, {lifetime, [this](const std::string& code) {
                                                 ui->SubmitButton->SetInteractable(!code.empty());
                                               }});
  UIHelper::DetectClick(*ui->ScanCode, {lifetime, ScanSignal});
  UIHelper::DetectClick(*ui->ScanQr, {lifetime, ScanQrSignal});
  UIHelper::DetectClick(*ui->VisitVirtualBinderButton, {lifetime, VisitVirtualBinderSignal});
  for (const Ref<Button>& button : ui->VisitShopButtons)
    UIHelper::DetectClick(*button, {lifetime, VisitShopSignal});

  // The mediator renders through this pointer unchecked, so it must be set before the first
  // summary arrives.
  bonus = ui->CodesBonus->AddView<BonusProgressView>();
  ui->BuyCard->AddView<InAppPurchase::Views::SingleProductView>()->Fill(
      std::string(AppConfig::IAP::RandomCardProductUid));
  ui->BrivantorToken->AddView<Core::Views::BrivantorToken::BrivantorTokenView>();
  const std::string info = "payment.product.1_random_cards.additional_info_";
  // The tooltip depends on whether the translations contain its text; without that it is hidden
  // and never filled.
  const bool hasInfo = Babel->Has(info + "text");
  ui->AdditionalInfoTooltip->GetObject().SetActive(hasInfo);
  if (hasInfo) ui->AdditionalInfoTooltip->Fill(Babel->Get(info + "title"), Babel->Get(info + "text"));
  ShowWhatIsOffered();
}

// Scanning of printed codes requires that typing is on as well, and the QR button is offered only
// where such scanning is not. With typing off and QR on, the code area stays visible but holds
// just the QR button.
void RedeemCodeView::ShowWhatIsOffered() {
  const auto features = Boot->Config().features();
  const bool types = features->code_redeem(),
             scans = types && GameConfigController->Config().can_scan_codes();
  ui->CodeHolder->SetActive(types || features->scan_qr());
  ui->EnterCodeHolder->SetActive(types);
  ui->ScanCode->GetObject().SetActive(scans && Scanner->IsAvailable());
  ui->ScanQr->GetObject().SetActive(features->scan_qr() && !scans);
  ui->CodesBonusHolder->SetActive(features->enter_code_bonus());
  ui->BuyCardHolder->SetActive(features->buy_random_card());
  ui->WebCodeHolder->SetActive(features->web_code_hint());
  ui->ShopHintHolder->SetActive(!types && !features->enter_code_bonus() && !features->buy_random_card() &&
                                !features->web_code_hint());
}

void RedeemCodeMediator::Init(const Value& data) {
  if (const auto given = data.If<CodeRedeem>()) prefilled = *given;
  // Only a valid code clears the input: after an error the text stays, so that the player can
  // correct it.
  earlyListeners.Register(View->Redeem, [this](const CodeRedeem& code) { Controller->Redeem(code); })
      .Register(Controller->ValidCodeSignal, [this] { View->ClearCodeInputFields(); })
      .Register(Controller->ErrorSignal,
                [this](const std::shared_ptr<Core::Models::Error>& error) {
                  Core::Models::ShowError(*Notifier, error);
                })
      .Register(Controller->BonusInfo.ChangeSignal, [this] { View->bonus->Render(Controller->BonusInfo); });
  listeners.Register(View->VisitVirtualBinderSignal, [this] { Switcher->To("Binder"); })
      .Register(View->VisitShopSignal, [this] { Switcher->To("ShopHub"); });
  ListenToScanners();
}

void RedeemCodeMediator::ListenToScanners() {
  listeners
      .Register(View->ScanSignal,
                [this] { Scanner->Open(AppConfig::Ocr::ApiEndpoint(), AppConfig::Ocr::ApiToken()); })
      .Register(Scanner->ConfirmationSignal,
                [this](const std::string& predicted, const std::string& code) {
                  // The report compares what the scanner predicted with what was confirmed; only
                  // the confirmed text is redeemed.
                  Controller->ScanCode(predicted, code);
                  Controller->Redeem(CodeRedeem::FromOcr(code));
                })
      .Register(View->ScanQrSignal,
                [this] {
                  // An empty string marks a scan that is running but has found nothing, unlike no
                  // value at all, which means that no scan runs.
                  foundByQr = "";
                  QrScanner->Launch();
                })
      .Register(QrScanner->ScannerMessage,
                [this](const std::string& text) {
                  // Messages outside a scan are ignored, and during one the latest message
                  // replaces the earlier ones. The raw text is the fallback for a code that isn't
                  // inside an address.
                  if (foundByQr) foundByQr = CodeNormalizer::GetCodeFromUrl(text, text);
                })
      .Register(QrScanner->ScannerEvent, [this](const std::string& event) {
        if (event != Qr::ScannerEvent::Closed) return;
        // Nothing is redeemed until the scanner has closed. Taking the value out also ends the
        // scan, so a repeated close event finds nothing, and a scan closed without a result sends
        // no request.
        const std::string code = std::exchange(foundByQr, std::nullopt).value_or("");
        if (!code.empty()) Controller->Redeem(CodeRedeem::FromQr(code));
      });
}

// A code passed in needs no submit and keeps the source it came with.
void RedeemCodeMediator::Activate() {
  if (!prefilled) return;
  Switcher->ReplaceCurrent(Sections::Redeem);  // so that coming back doesn't redeem the code again
  Controller->Redeem(*prefilled);
}

}  // namespace Codes::Views
