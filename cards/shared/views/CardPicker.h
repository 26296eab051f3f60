/*
 * Declares what goes into a card picker, what comes out of it and the views that draw it. A
 * Payload brings the offered cards, the dimmed ids and the callback to Init, and the callback is
 * given a Pick. The picker is built on the paged frame of CardExplorer and holds its cells as
 * CardView, which in turn wraps a Card2DView. The caller creates the view first, then calls Init,
 * and ends it with Remove.
 */
#pragma once

#include "cards/shared/views/cardexplorer/CardExplorer.h"
#include "core/models/Slot.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/CanvasGroup.h"

// A popup in which the player chooses a card for a slot. It doesn't close itself:
//
//   picker = &PickCardExplorerView::CreateInstance();
//   picker->Init(Payload(cards, {lifetime, [this](const Pick& pick) { picker->Remove(); … }}, true, true, title),
//                current);
namespace Shared::Views::CardPicker {

// Covers three outcomes: a card, no card by choice, and a closed picker. IsEmpty is true for
// Pick{nullptr, false} and for Pick{nullptr, true} alike, so look at Aborted before taking an
// empty pick as the wish to clear the slot.
struct Pick {
  CardPointer Card;      // or none
  bool Aborted = false;  // the player has closed the picker without choosing
  bool IsEmpty() const { return !Card; }
};

struct Payload {
  using Cards = List<std::shared_ptr<Core::Models::Card>>;
  using Answer = ::Callback<Pick>;

  Payload(Cards availableCards, List<int> silentCards, Answer callback, bool withFilters,
          bool withNoCardOption, std::string cardType);
  // Delegates with an empty list of silent ids; Silent can still be called on the result.
  Payload(Cards availableCards, Answer callback, bool withFilters, bool withNoCardOption,
          std::string cardType)
      : Payload(std::move(availableCards), {}, std::move(callback), withFilters, withNoCardOption,
                std::move(cardType)) {}
  // Offers the cards that the slot accepts.
  Payload(const Core::Models::Slot& slot, Cards allCards, List<int> silentCards, Answer callback,
          bool withFilters, bool withNoCardOption, std::string cardType);

  // Returns the request itself so that calls can be chained; a null card leaves it unchanged.
  Payload& Silent(const Core::Models::Card* card) { return card ? Silent(card->id()) : *this; }
  Payload& Silent(int cardId);
  bool IsSilent(const Core::Models::Card* card) const { return card && SilentCardIds.Contains(card->id()); }
  // Tells a missing list from an empty one: an AllCards that was set to no cards still gives true.
  bool HasAllCards() const { return AllCards.has_value(); }

  std::optional<Cards> AllCards;  // combo partners among these count as available
  Cards AvailableCards;
  List<int> SilentCardIds;  // shown dimmed
  // Hides the global template of the same name inside this struct, which is why Answer is spelled
  // with ::Callback.
  Answer Callback;
  bool WithFilters, WithNoCardOption;
  std::optional<int> SlotForBonus;
  std::string CardType;  // the slot's title
};

struct CardMapping : Qel::Mediation::ViewMapping {
  Field<Card2D::Card2DMapping> Card{this, "Card"};
  Field<Object> SilentBackground{this, "SilentBackground"};
  Field<CanvasGroup> VisualCard{this, "VisualCard"};
  // At 0.3 a silent card lets 70 percent of what lies behind it through, while 1 is opaque.
  Field<float> AlphaDefault{this, "AlphaDefault", 1}, AlphaSilent{this, "AlphaSilent", 0.3f};
};

class CardView : public Qel::Mediation::Mapped<CardMapping> {
 public:
  void PostConstruct() override;
  void Render(const CardPointer& card, BoostPointer boost = nullptr, bool silent = false,
              Callback<CardPointer> callback = {}, Combos combos = {}, std::optional<int> slotForBonus = {});
  // Reaches through the nested Card2DMapping to the object that carries the overlay holder, so the
  // mapping must be bound before the call.
  Object& Control() const { return ui->Card->CardOverlay->GetObject(); }

 private:
  Injected<Core::Localizers::ICardLocalizer> Localizer{this};
  Ref<Card2D::Card2DView> cardView;
  Callback<CardPointer> onPick;
};

struct PickSlotMapping : Qel::Mediation::ViewMapping {
  Field<Label> PositionLabel{this, "PositionLabel"};
  Field<Button> ClearButton{this, "ClearButton"};
  Field<CardMapping> Card{this, "Card"};
  Field<Object> SwitchIcon{this, "SwitchIcon"};
};

class PickSlotView : public Qel::Mediation::Mapped<PickSlotMapping> {
 public:
  void PostConstruct() override;
  void SetLabel(const std::string& position) { ui->PositionLabel->SetText(position); }
  void SetCard(const CardPointer& card, BoostPointer boost = nullptr);

 private:
  Ref<CardView> cardView;
};

struct PickCardExplorerMapping : CardExplorer::FrameMapping {
  Field<CanvasGroup> Backdrop{this, "Backdrop"}, ContentDialog{this, "ContentDialog"},
      FilterDialog{this, "FilterDialog"};
  Field<Object> ItemsHolder{this, "ItemsHolder"};
  Field<Transform> ItemsArea{this, "ItemsArea"}, ItemsSizeWrapper{this, "ItemsSizeWrapper"};
  Field<Template> ItemsPrefab{this, "ItemsPrefab"};
  Field<PickSlotMapping> PickSlot{this, "PickSlot"};
  Field<Button> ClearSlotButton{this, "ClearSlotButton"};
};

// FrameView is passed as the base, and the mapping extends FrameMapping to match, so frame and
// picker share one set of fields.
class PickCardExplorerView : public Qel::Mediation::Mapped<PickCardExplorerMapping, CardExplorer::FrameView> {
 public:
  static PickCardExplorerView& CreateInstance();
  void Init(Payload request, const CardPointer& currentCard);
  void Remove();  // closes the picker without calling back

 private:
  // Overrides a virtual of the base, which can therefore call it although it is private here.
  void RenderPage() override;
  void Answer(const Pick& pick);
  int FitColumns();

  Injected<Qel::I18n::IBabel> Babel{this};
  // CreateInstance returns the view before Init brings a request, and Payload has no default
  // constructor, so this stays empty in between. Don't dereference it before Init.
  std::optional<Payload> payload;
  std::unordered_set<int> partners;
  std::vector<Ref<CardView>> cells;
  bool isRemoved = false;
};

}  // namespace Shared::Views::CardPicker
