/*
 * Fills the shop's tiles and articles with data and turns clicks into signals. PostConstruct
 * creates the child views and attaches the click handlers once; Render or PresentItem then stores
 * the current record and updates the layout. Handlers read the stored record when the click
 * happens, so they act on what was rendered last. An article view passes its item down to the
 * availability, coin price, real money price and card views, and a tile view either wraps such an
 * article or draws its own content. Buying, opening sections and opening links leave through
 * HubSignals.
 */
#include "shop/hub/Tiles.h"

#include "engine/ui/KeyMarks.h"
#include "framework/ui/UIHelper.h"

namespace Shop::Views {

namespace {

// Does nothing if the template lacks this label, so layouts may leave out optional texts.
void Say(const Field<Label>& optional, const std::string& text) {
  if (optional) optional->SetText(text);
}

}  // namespace

namespace Marketplace::Items {

void AvailabilityView::PostConstruct() {
  UIHelper::DetectClick(*ui->BonusInfoButton, {lifetime, [this] { Plugin->ShowEnterCodesBonusPopup(); }});
}

void AvailabilityView::Render(const Models::ShopItem& item) {
  const auto notice = item.availability();
  // The notice stays hidden just for an item that is available and has no info. An available item
  // with an info text shows it, and an unavailable one is shown even without any text.
  GetObject().SetActive(!notice->available() || !notice->info().empty());
  ui->Available->SetActive(notice->available());
  ui->NotAvailable->SetActive(!notice->available());
  ui->InfoLabel->SetText(notice->info());
  ui->UnavailableReasonLabel->SetText(notice->unavailable_reason());
  ui->BonusInfoButton->GetObject().SetActive(notice->HasEnterCodesBonusType());
}

void PriceCoinsView::PostConstruct() {
  // Dispatches a copy of the pointer, which keeps the item alive and unchanged for the listeners
  // even if one of them renders this view again and replaces offered.
  UIHelper::DetectClick(*ui->BuyButton,
                        {lifetime, [this] { Signals->PurchaseViaCoins.Dispatch(Models::Item(offered)); }});
}

void PriceCoinsView::Render(const Models::Item& item) {
  offered = item;
  ui->CannotPurchase->SetActive(!item->can_purchase());
  ui->BuyButton->SetInteractable(item->can_purchase());
  ui->PriceLabel->SetText(Localizer->PriceCoins(*item));
  // Hides the whole block for an item that isn't sold for coins. The label has been filled by
  // then, with the text for 0.
  GetObject().SetActive(item->price_coins() != nullptr);
}

void PriceRealMoneyView::PostConstruct() {
  product = ui->SingleProduct->AddView<InAppPurchase::Views::SingleProductView>();
  product->FinishedPurchase.AddListener(lifetime, Signals->RefreshSignal);
}

// Without a price the block is hidden and the product view is not filled, since the product uid
// comes from the price.
void PriceRealMoneyView::Render(bool canPurchase, const std::shared_ptr<Models::PriceRealMoney>& price) {
  ui->SingleProduct->BuyButton->SetInteractable(canPurchase);
  ui->CannotPurchase->SetActive(!canPurchase);
  GetObject().SetActive(price != nullptr);
  if (price) product->Fill(price->google_product_uid());
}

void ItemView::PostConstruct() {
  availability = ui->Availablilty->AddView<AvailabilityView>();
  coins = ui->PriceCoins->AddView<PriceCoinsView>();
  money = ui->PriceRealMoney->AddView<PriceRealMoneyView>();
  card = ui->DialogCard->AddView<DialogCardView>();
  // No item is known until PresentItem has run, so an earlier signal is ignored.
  money->WebBuySignal.AddListener(lifetime, [this] {
    if (presented) Signals->PurchaseViaWeb.Dispatch(Models::Item(presented));
  });
}

void ItemView::PresentItem(const Models::Item& item) {
  presented = item;
  GetObject().SetActive(true);
  const std::string title = Localizer->ItemTitle(*item), info = item->additional_info();
  ui->ItemTitle->SetText(title);
  card->Render(CardRepository->Get(item->card_id()));

  // A single piece needs no number: an amount of 1 hides the holder, 3 shows it.
  ui->AmountHolder->SetActive(item->amount() > 1);
  ui->AmountLabel->SetText(Localizer->Amount(*item));
  ui->OwnedAmountLabel->SetText(item->already_owned() ? Localizer->OwnedAmount(*item) : "");
  Say(ui->OwnedDescriptionLabel, Localizer->OwnedDescription(*item));
  // The two indicators exclude each other. Owning none shows neither, 1 shows the first, and 2 or
  // more show the second.
  ui->HasOneIndicator->SetActive(item->amount_already_owned() == 1);
  ui->HasMultipleIndicator->SetActive(item->amount_already_owned() > 1);
  availability->Render(*item);
  coins->Render(item);
  money->Render(item->can_purchase(), item->price_real_money());

  Say(ui->AdditionalInfoLabel, info);
  // The text appears in one place. If the template has a label for it, the label was filled above
  // and the holder stays hidden; otherwise the holder is shown when there is a text.
  ui->AdditionalInfoHolder->SetActive(!info.empty() && !ui->AdditionalInfoLabel);
  // Clearing matters when the view is reused, or the tooltip would keep the text of the item
  // before.
  info.empty() ? ui->AdditionalInfoTooltip->Clear() : ui->AdditionalInfoTooltip->Fill(title, info);
}

// PresentItem brings the view back, as it activates the object and renders the card again.
void ItemView::Hide() {
  card->Hide();
  GetObject().SetActive(false);
}

}  // namespace Marketplace::Items

namespace Hub::Tiles {

void BuyCoinsView::PostConstruct() {
  price = ui->PriceRealMoney->AddView<Marketplace::Items::PriceRealMoneyView>();
  price->WebBuySignal.AddListener(lifetime, [this] { BuyOnTheWeb(); });
}

void BuyCoinsView::Render(const Models::Tile& tile) {
  const Models::ShopIap& package = *tile.iap();
  const std::string uid = package.uid();
  ui->Label->SetText(Localizer->Iap(package));
  ui->Description->SetText(Localizer->IapDescription(package));
  // The uids are compared as whole strings, so a new package shows IconDefault until it is added
  // here.
  ui->Icon->SetSprite(uid == "100_coins" || uid == "10k_coin"      ? ui->IconTier1
                      : uid == "400_coins" || uid == "40k_coins"   ? ui->IconTier2
                      : uid == "1500_coins" || uid == "150k_coins" ? ui->IconTier3
                                                                   : ui->IconDefault);
  // A coin package has no flag that forbids buying it, hence the fixed true. A package without a
  // price still hides the price block.
  price->Render(true, package.price_real_money());
}

// The gate's answer is not looked at, so every outcome leads to "GetCoins". The scroll position
// has to be announced before the switch, while the hub's scroll view can still be read.
void BuyCoinsView::BuyOnTheWeb() {
  Gate->Purchase({lifetime, [this](std::optional<bool>) {
                    Signals->PersistScrollPosition.Dispatch();
                    Switcher->To("GetCoins");
                  }});
}

void Item::ItemView::PostConstruct() { item = ui->Item->AddView<Marketplace::Items::ItemView>(); }

void Item::ItemView::Render(const Models::Tile& tile) {
  using Type = Models::ShopItemType;
  const std::string type = tile.item()->type();
  // These three types get the pack illustration and lose the text about owned copies; other types
  // get the reverse.
  const bool isPack =
      type == Type::VirtualPack || type == Type::EvolutionVirtualPack || type == Type::SpecialOffer;
  PackIllustrationMapping& illustration = *ui->PackIllustration;
  illustration.SetActiveSelf(isPack);
  ui->Item->OwnedDescriptionLabel->GetObject().SetActive(!isPack);  // a pack is opened, not owned
  // Sets the angles in both cases. With the values in PackIllustrationMapping a pack's card is
  // turned by 2.8 degrees round the z axis, and other cards stay straight.
  ui->Item->DialogCard->GetTransform().SetLocalEulerAngles(isPack ? *illustration.Pack
                                                                  : *illustration.NonPack);
  item->PresentItem(tile.item());
}

void Section::SectionView::PostConstruct() {
  for (const Ref<DialogCardMapping>& card : ui->Cards) {
    card->GetObject().Add<PointerOnly>();  // an illustration, and not three stops on the way to the next tile
    cards.push_back(card->AddView<DialogCardView>());
  }
  UIHelper::DetectClick(*ui->Texts->OpenButton,
                        {lifetime, [this] { Signals->ChooseShopSection.Dispatch(section); }});
}

void Section::SectionView::Render(const Models::Tile& tile) {
  section = tile.section();
  const SectionTextsMapping& texts = *ui->Texts;
  texts.ButtonLabel->SetText(section->button_text());
  Say(texts.Label, section->label());
  Say(texts.Description, section->description());
  Say(texts.Info, section->info());
  // Pairs card slots and sample cards in order. With 3 slots and 2 samples the third slot is
  // hidden; with 5 samples the last two are not shown. The iterator advances just for a slot that
  // is shown, so it can't pass the end.
  auto sample = section->sample_cards().begin();
  for (const auto& card : cards) {
    const bool isShown = sample != section->sample_cards().end();
    card->GetObject().SetActive(isShown);
    if (isShown) card->Render(CardRepository->Get(*sample++));
  }
}

void MegaOnlinePackView::PostConstruct() {
  // The key is captured as a pointer, which is fine for string literals, as they live as long as
  // the program. The address is looked up at the click and not when the tile is built.
  const auto link = [this](Button& button, const char* key) {
    UIHelper::DetectClick(button, {lifetime, [this, key] { Signals->OpenUrl.Dispatch(Babel->Get(key)); }});
  };
  link(*ui->MegaBonusOpenButton, "store_hub.mega_online_pack.external_url");
  link(*ui->BlisterOpenButton, "store_hub.mega_online_pack.blister.external_url");
  link(*ui->BoxOpenButton, "store_hub.mega_online_pack.box.external_url");
}

void VeloraProductView::PostConstruct() {
  // Reads product at the click, so Render must have stored one before the button can be used.
  UIHelper::DetectClick(*ui->ShowButton, {lifetime, [this] { Signals->OpenUrl.Dispatch(product->url()); }});
}

void VeloraProductView::Render(const Models::Tile& tile) {
  product = tile.velora_product();
  ui->TitleLabel->SetText(product->label());
  ui->RemoteImage->Render(product->image_url());
  ui->StatusHolder->SetActive(product->status() != nullptr);
  // With a status, exactly one of the two backgrounds is active. Without one they are left alone,
  // as their holder has just been hidden.
  if (const auto status = product->status()) {
    ui->StatusLabel->SetText(status->label());
    ui->StatusBackgroundAvailable->SetActive(status->available());
    ui->StatusBackgroundUnavailable->SetActive(!status->available());
  }
  ui->PriceHolder->SetActive(!product->price().empty());
  ui->PriceLabel->SetText(product->price());
}

}  // namespace Hub::Tiles
}  // namespace Shop::Views
