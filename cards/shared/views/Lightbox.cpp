/*
 * Fills and runs the large view of one card. Show stores the given info, loads the large picture
 * if needed and has Render spread the info over the labels and subviews. Hide starts the closing
 * motion, and its end calls Deactivate, which drops the info. Render and its helpers read the info
 * without a check, so it must be set before they run. Paging leaves through the callbacks in the
 * info and comes back as a new call of Show.
 */
#include "cards/shared/views/Lightbox.h"

#include "core/config/AppConfig.h"
#include "framework/ui/UIHelper.h"

namespace Dashboard::Views::Shared::Lightbox {

namespace {

// Shows the text in the label, and hides the holder when the text is empty.
void Say(Object& holder, Label& label, const std::string& text) {
  holder.SetActive(!text.empty());
  label.SetText(text);
}

}  // namespace

void BurnActionView::PostConstruct() {
  // The handler looks up onBurn at the moment of the click. So it is registered once, and Render
  // merely exchanges the callback.
  UIHelper::DetectClick(*ui->ActionButton, {lifetime, [this] { onBurn(); }});
  Hide();
}

void BurnActionView::Render(const BurnAction& action) {
  onBurn = action.OnBurn;
  GetObject().SetActive(true);
  ui->ButtonLabel->SetText(TypeLocalizer->Coins(action.BurnValue));
  ui->ActionButton->SetInteractable(action.CanBurn);
  // Exactly one of the two holders is active, in step with the button: a card that can't be burned
  // shows the reason in place of the active part.
  ui->ActiveHolder->SetActive(action.CanBurn);
  ui->InactiveHolder->SetActive(!action.CanBurn);
  ui->InactiveReasonLabel->SetText(action.CanNotBurnReason);
}

void BurnActionView::Hide() {
  onBurn = {};
  GetObject().SetActive(false);
}

void SwapActionView::PostConstruct() {
  UIHelper::DetectClick(*ui->ActionButton, {lifetime, [this] { onSwap(); }});
  Hide();
}

void SwapActionView::Render(const SwapAction& action) {
  onSwap = action.OnSwap;
  GetObject().SetActive(true);
}

void SwapActionView::Hide() {
  onSwap = {};
  GetObject().SetActive(false);
}

void LightboxView::PostConstruct() {
  motion.Init(*ui->Dialog, *ui->Backdrop);
  Plugin->CardBurnedSignal().AddListener(lifetime, this, &LightboxView::Hide);
  comboCardsView = ui->ComboCards->AddView<::Shared::Views::ComboCardsView>();
  cardView = ui->ClassicCard->AddView<::Shared::Views::Card2D::Card2DView>();
  realDataView = ui->RealData->AddView<::Shared::Views::CardRealDataView>();
  evoCardView = ui->EvolutionCard->AddView<Evolution::Views::Shared::EvoCardInfoView>();
  burnView = ui->BurnAction->AddView<BurnActionView>();
  swapView = ui->SwapAction->AddView<SwapActionView>();
  UIHelper::DetectClick(*ui->BackdropButton, {this, &LightboxView::Hide});
  UIHelper::DetectClick(*ui->CloseButton, {this, &LightboxView::Hide});
  UIHelper::DetectClick(*ui->PreviousButton, {lifetime, [this] { Page(&LightboxPagination::OnPrevious); }});
  UIHelper::DetectClick(*ui->NextButton, {lifetime, [this] { Page(&LightboxPagination::OnNext); }});
  UIHelper::DetectClick(*ui->ToggleModeButton, {lifetime, [this] {
                                                  inEvoCardMode = !inEvoCardMode;
                                                  Render();
                                                }});
  // Comes last, because Deactivate clears the subviews that are created above.
  Deactivate();
}

void LightboxView::Show(const LightboxOverlayInfo& shown) {
  // A call without a card changes nothing, so a lightbox that is already open keeps its card.
  if (!shown.Card) return;
  // The info stays set until the closing motion ends. A Show during that motion therefore needs
  // isClosing to count as a new opening and play the motion again.
  const bool opens = !info || isClosing;
  // The mode follows the world on opening only, so paging to a neighbour keeps the mode that the
  // player has toggled.
  if (opens) inEvoCardMode = WorldResolver->InEvolution();
  // An empty largePicture means that ResetCards has run, as it does when paging, so the picture is
  // loaded again even for the same card.
  const bool isAnother = !info || info->Card != shown.Card || !largePicture;
  info = shown;
  GetObject().SetActive(true);
  if (isAnother) LoadLargePicture();
  Render();
  if (opens) Animate(true);
}

void LightboxView::Hide() {
  if (!info) return Deactivate();
  // A second Hide during the closing motion is ignored, so the motion isn't started over.
  if (!isClosing) Animate(false);
}

void LightboxView::Animate(bool opens) {
  isClosing = !opens;
  ui->Dialog->SetBlocksHits(opens);
  // The object stays off during both motions and comes on when the opening one has finished.
  ui->ScreenshotButtonConfig->SetActive(false);
  if (opens)
    motion.Show([this] { ui->ScreenshotButtonConfig->SetActive(true); });
  else
    motion.Hide([this] { Deactivate(); });
}

void LightboxView::Render() {
  const Core::Models::Card& card = *info->Card;
  ui->CardLabel->SetText(Localizer->Label(&card));
  const auto [usage, modes] = UsageOf(card);
  ui->UsageLabel->SetText(Babel->Get(std::string("lightbox.usage.") + usage));
  // With evolution disabled the whole mode area is hidden, but the usage text above still comes
  // from UsageOf unchanged.
  RenderModes(GameConfigController->Config().evolution()->enabled() ? modes : Modes::None);

  const auto& pages = info->Pagination;
  const auto offer = [](Button& turn, bool leadsOn) {
    turn.GetObject().SetActive(leadsOn);
    turn.SetInteractable(leadsOn);
  };
  offer(*ui->PreviousButton, pages && pages->HasPrevious());
  offer(*ui->NextButton, pages && pages->HasNext());
  ui->ArrowPlaces->SetActive(pages && (pages->HasPrevious() || pages->HasNext()));
  RenderActions();
  Say(*ui->OwnedAmountHolder, *ui->OwnedAmountLabel,
      info->OwnedAmount < 2 ? "" : TypeLocalizer->Amount(info->OwnedAmount));
  comboCardsView->UpdateCards(info->CombosWithAvailability);
  ui->ComboCards->SetActiveSelf(info->HasCombos());
  cardView->UpdateView("", info->Card);
  RenderReality();

  const auto evolutionCard = EvoCardController->Get(card.id());
  evoCardView->Render(evolutionCard);
  // Without the evolution mode nothing would draw an action card, so it stays the card that it is in the album.
  const bool isOnlyEvolution = card.IsActionCard() && GameConfigController->Config().evolution()->enabled();
  // An action card ignores the toggle while evolution is enabled. Another card needs both an
  // evolution card and the toggle, so one without an evolution card shows its classic side even
  // when inEvoCardMode is true.
  const bool showsEvolution = isOnlyEvolution || (evolutionCard && inEvoCardMode);
  ui->EvolutionHolder->SetActive(showsEvolution);
  ui->ClassicHolder->SetActive(!showsEvolution);
  ui->MainInfos->RebuildNow();
}

// The first matching case wins, so the order matters. A player card with head to head enabled and
// no evolution card gives "classic_and_head_to_head", even if reality is enabled too. The text is
// the end of a "lightbox.usage." key.
std::pair<const char*, LightboxView::Modes> LightboxView::UsageOf(const Core::Models::Card& card) const {
  const auto& config = GameConfigController->Config();
  const bool isForHeadToHead = config.head_to_head()->enabled() && card.IsPlayer();
  if (AppConfig::Card::VirtualPackIds.ContainsValue(card.id())) return {"virtual_pack", Modes::None};
  if (card.IsType(Core::Models::CardType::Static)) return {"none", Modes::None};
  if (card.IsActionCard()) return {"evolution", Modes::Evolution};
  if (EvoCardController->Get(card.id()))
    return {isForHeadToHead ? "classic_and_evolution_and_head_to_head" : "classic_and_evolution",
            Modes::Both};
  if (isForHeadToHead) return {"classic_and_head_to_head", Modes::Classic};
  if (config.reality()->enabled())
    return {card.IsPlayer() ? "classic_and_reality_player" : "classic_and_reality", Modes::Classic};
  return {"classic", Modes::Classic};
}

void LightboxView::RenderModes(Modes modes) {
  // Only with Both does the toggle work, and then one mode is drawn active and the other inactive.
  // With a single mode just its active mark is shown.
  const bool both = modes == Modes::Both;
  ui->AvailableModesHolder->SetActive(modes != Modes::None);
  ui->ClassicModeActive->SetActive(modes == Modes::Classic || (both && !inEvoCardMode));
  ui->EvolutionModeActive->SetActive(modes == Modes::Evolution || (both && inEvoCardMode));
  ui->ClassicModeInactive->SetActive(both && inEvoCardMode);
  ui->EvolutionModeInactive->SetActive(both && !inEvoCardMode);
  ui->ToggleModeButton->GetObject().SetActive(both);
  ui->ToggleModeButton->SetInteractable(both);
}

void LightboxView::RenderActions() {
  const bool hasActions = !info->LightboxActions.empty();
  ui->ActionsHolder->SetActive(hasActions);
  // Both are hidden first, since the list may lack either kind and the last card's action would
  // otherwise stay. Of two actions of the same kind the later one is shown.
  burnView->Hide();
  swapView->Hide();
  for (const auto& action : info->LightboxActions) {
    if (const auto* burn = std::get_if<BurnAction>(&action)) burnView->Render(*burn);
    if (const auto* swap = std::get_if<SwapAction>(&action)) swapView->Render(*swap);
  }
  // For edition "A" and id 12 the key is "store_item.additional_info.A.12". Its text appears only
  // when there are no actions and the key exists.
  const std::string key =
      "store_item.additional_info." + info->Card->edition() + "." + std::to_string(info->Card->id());
  Say(*ui->AdditionalInfoHolder, *ui->AdditionalInfoLabel,
      !hasActions && Babel->Has(key) ? Babel->Get(key) : "");
}

void LightboxView::RenderReality() {
  const Core::Models::Card& card = *info->Card;
  const auto reality = GameConfigController->Config().reality();
  const auto hint = [this](const char* key, const std::string& date) {
    return date.empty() ? "" : Babel->Get(key, "date", date);
  };
  ui->RealityModeHolder->SetActive(reality->enabled() && card.IsPlayer());
  realDataView->Set(&card.card_values(), false, nullptr, &card.reality().change);
  ui->RealDataLastUpdateHint->SetText(hint("lightbox.reality.last_update", reality->last_update()));
  ui->RealDataNextUpdateHint->SetText(hint("lightbox.reality.next_update", reality->next_update()));
}

void LightboxView::LoadLargePicture() {
  ui->ClassicCardImageHQ->SetTexture(ui->PlaceholderTexture);
  // Replacing the lifetime ends the load for the previous card, so a picture that arrives late
  // can't land on this one.
  largePicture = std::make_unique<Lifetime>();
  const std::string name = "hq_cards/" + std::to_string(info->Card->id());
  // The placeholder stays in this case. The lifetime is set all the same, so another Show of the
  // same card doesn't ask again.
  if (!AssetManager->IsAvailable(name)) return;
  AssetManager->Request<Texture>(name).Then(
      *largePicture,
      [this](const std::shared_ptr<Texture>& texture) { ui->ClassicCardImageHQ->SetTexture(texture); },
      [](const std::exception& error) { Log::Error(error.what()); });
}

// The owner of the list reacts by opening the lightbox for the neighbour.
void LightboxView::Page(Callback<> LightboxPagination::* way) {
  if (!info || !info->Pagination || isClosing) return;
  // A copy, because the call may lead to Show, which replaces the info that holds the original.
  const Callback<> turn = *info->Pagination.*way;
  if (!turn.Alive()) return;
  // Done after the check, so a dead callback leaves the present card untouched.
  ResetCards();
  turn();
}

void LightboxView::ResetCards() {
  evoCardView->Render(nullptr);
  cardView->Clear();
  comboCardsView->UpdateCards({});
  // Ends a running load and also tells the next Show to load the picture.
  largePicture.reset();
  ui->ClassicCardImageHQ->SetTexture(ui->PlaceholderTexture);
  Say(*ui->OwnedAmountHolder, *ui->OwnedAmountLabel, "");
}

void LightboxView::Deactivate() {
  ResetCards();
  burnView->Hide();
  swapView->Hide();
  GetObject().SetActive(false);
  // From here on the next Show counts as an opening.
  info.reset();
  isClosing = false;
}

}  // namespace Dashboard::Views::Shared::Lightbox
