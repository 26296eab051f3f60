/*
 * Joins both halves of the pitch to their stores and to the keyboard. The mediator redraws a half
 * whenever its store reports a change, and moves the focus to a card when the player's turn to
 * choose begins. The view owns the card pool that both halves draw from, and answers where an
 * arrow key leads among the controls below it.
 */
#include "match/views/classic/playfield/Playfield.h"

#include "engine/inject/Context.h"
#include "engine/mediation/Mapped.h"
#include "engine/runtime/Runtime.h"
#include "engine/ui/ArrowKeys.h"
#include "engine/ui/KeyboardFocus.h"
#include "match/spare/Decoration.h"
#include "match/views/classic/base/GameMediator.h"
#include "match/views/classic/playfield/FieldViews.h"

namespace Match::Views::Classic::Playfield {

namespace {

struct PlayfieldMapping : Qel::Mediation::ViewMapping {
  Field<Object> Cards{this, "Cards"};
  Field<Template> CardPrefab{this, "CardPrefab"};
  Field<MyFieldMapping> MyField{this, "MyField"};
  Field<FieldMapping> OtherField{this, "OtherField"};
};

struct PlayfieldView : Qel::Mediation::Mapped<PlayfieldMapping>, INeighbours {
  std::optional<Cards::CardViewPool> Pool;  // of both halves
  Ref<MyFieldView> MyField;
  Ref<FieldView> OtherField;

  void PostConstruct() override {
    // The pool is made before the halves, whose Render receives it with every change.
    Pool.emplace(*ui->Cards, ui->CardPrefab);
    MyField = ui->MyField->AddView<MyFieldView>();
    OtherField = ui->OtherField->AddView<FieldView>();
  }
  // Looks for a neighbour in two groups, one after the other, and returns null if neither has one
  // in that direction.
  Object* NextTo(const Object& control, Key arrow, const std::vector<Object*>& all) const override {
    // Cards of the add-ons are moving cards too, so they are in the same group as those on the
    // pitch.
    const auto isCard = [](const Object& one) { return one.Get<Cards::MovingCard>() != nullptr; };
    std::vector<std::pair<Object*, const Transform*>> cards, others;
    // Controls outside the playfield are left out, so an arrow handled here never leads to them.
    for (Object* const other : all)
      if (other->IsBelow(GetObject()))
        (isCard(*other) ? cards : others).emplace_back(other, &other->transform);
    // The cards come before the buttons between them. Only along a row of buttons an arrow leads to the next button.
    if (!isCard(control) && DirectionOf(arrow).x != 0) std::swap(cards, others);
    // From a card, or from a button with Up or Down, cards are searched first and buttons second.
    // From a button with Left or Right it is the reverse, because the groups have been swapped.
    Object* const next = Cards::NextOnPitch(arrow, control.transform, cards);
    return next ? next : Cards::NextOnPitch(arrow, control.transform, others);
  }
};

class PlayfieldMediator : public Base::GameMediator {
  void OnMatchInitialize() override {
    // Each half listens to its own store only, so a change on one side doesn't redraw the other.
    listeners.Register(MyStore->ChangeSignal, [this] { View->MyField->Render(*MyStore, *View->Pool); })
        .Register(OtherStore->ChangeSignal, [this] { View->OtherField->Render(*OtherStore, *View->Pool); });
    ListenTo(GameController->States.Turn, [this] { View->MyField->ResetFieldHighlights(); });
  }

  void OnMatchReady() override {
    // The cards are told first, and then the focus goes to the first card of the own half. For the
    // opponent's card it goes to the other half instead.
    ListenTo(GameController->States.OwnMakeAPickOnYourField, [this] {
      for (const auto& card : View->Pool->AcquiredObjects()) card->OnEnterMakePickOnYourField();
      // While the opponent thinks, keys only find the buttons around the pitch.
      LeadTo(View->MyField->FirstCard());
    });
    ListenTo(GameController->States.OwnPickOpponentCard, [this] { LeadTo(View->OtherField->FirstCard()); });
  }

  // The card is null while a half has no cards, and the focus then stays where it is.
  static void LeadTo(Object* card) {
    if (card) Runtime::Current().System<KeyboardFocus>().Lead(*card);
  }

  Injected<PlayfieldView> View{this};
  // Both stores have the same type, and the key decides which player's state is injected.
  Injected<Stores::GameStore> MyStore{this, Stores::StoreType::Me};
  Injected<Stores::GameStore> OtherStore{this, Stores::StoreType::Other};
};

}  // namespace

// Has to run before a playfield is mounted, so that the new view finds its mediator.
void Perform(Context& context) { context.mediation.Bind<PlayfieldView>().To<PlayfieldMediator>(); }

void Mount(Object& root) { root.Add<PlayfieldView>(); }

void NameTypes() {
  Class::Names<PlayfieldMapping, FieldMapping, MyFieldMapping, CardValueTypeMapping, SlotMapping,
               PickCardZoneMapping, DropCardZoneMapping, PlaceMovingCardHintMapping, HighlightFieldsMapping,
               PickAoDMapping, ChooseMapping, Addons::AddonsMapping, Addons::AvailableSlotMapping,
               Addons::AddonSlotMapping, Cards::MovingCardMapping, Cards::CardMapping, Cards::DetailsMapping,
               Cards::ComboIndicatorMapping, Cards::RevealedMapping, Cards::CardAnimatorController,
               Cards::ColorSaturation>("Match");
  // This mapping is named singly, because its registered name differs from that of the type.
  Class::Name<Addons::TabMapping>("Match.AddonTabMapping");
}

}  // namespace Match::Views::Classic::Playfield
