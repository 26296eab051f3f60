/*
 * Declares the views and mediators of the training screen, together with the mappings that tie
 * their fields to named parts of the layout. `CardTrainingMediator` asks for the state in
 * `Prepare` and listens for its changes. Each part has a mediator built on `PartMediator`, which
 * passes the same controller's info to its view. Only the open part takes input; its mediator
 * needs the slots that `OpenView::Init` creates, so the view must be initialised first. The
 * history part is a list and a section part at once, and creates its rows itself.
 */
#pragma once

#include "collection/Parts.h"
#include "collection/training/Training.h"
#include "core/views/countdown/Countdowns.h"
#include "engine/mediation/Mapped.h"
#include "framework/sections/viewbased/DialogSectionView.h"
#include "framework/sections/viewbased/SectionMediator.h"
#include "framework/sections/viewbased/SubSectionMediator.h"
#include "framework/timing/CountdownHelper.h"
#include "framework/ui/animation/CanvasGroupAnimations.h"
#include "framework/ui/listview/RectTransformListView.h"

// The training screen has three parts, each shown while the state has something for it: a training to start, the one
// that runs, and those that are done.
namespace CardTraining::Views {

using Models::TrainingInfo;
using Shared::Views::CardPointer;
using Shared::Views::Card2D::Card2DMapping;
using Shared::Views::Card2D::Card2DView;
using Shared::Views::PickableCard::PickableCardMapping;
using Shared::Views::PickableCard::PickableCardView;

// Links one part's view to the training state. `PartView` needs an `UpdateTraining` that accepts a
// `TrainingInfo`. A subclass with its own `Init` must call this one, or its view gets no updates.
template <class PartView>
class PartMediator : public Qel::Sections::ViewBased::SubSectionMediator {
 protected:
  void Init() override {
    // The listener asks the controller for the info when it fires and keeps no copy, so the view
    // is drawn from the state of that moment.
    earlyListeners.Register(Controller->Info(), [this] { View->UpdateTraining(Controller->Info()); });
  }
  Injected<PartView> View{this};
  Injected<Controllers::ITrainingController> Controller{this};
};

struct OpenMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<PickableCardMapping> PlayerCard{this, "PlayerCard"}, TrainingCard{this, "TrainingCard"};
  Field<Button> StartTrainingButton{this, "StartTrainingButton"};
  Field<Label> DurationText{this, "DurationText"};
};

class OpenView : public Qel::Mediation::Mapped<OpenMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  // Public because the mediator listens to their clicks and passes them to `SetCard`. Both are set
  // in `Init`.
  Ref<PickableCardView> PlayerSlot, TrainingSlot;

  void Init() override;
  void UpdateTraining(const TrainingInfo& info);
  // The one way to change a slot, because it also decides whether training can be started. A null
  // card empties the slot.
  void SetCard(PickableCardView& slot, const CardPointer& card);  // or none

 private:
  Injected<Signals::TrainingSignals> Signals{this};
  Injected<Localizers::ICardTrainingLocalizer> Localizer{this};
  // Optional because it needs the mapped dialog, which is first used in `Init`. `UpdateTraining`
  // dereferences it, so `Init` has to come before.
  std::optional<Qel::UI::Animation::Pop> pop;
};

class OpenMediator : public PartMediator<OpenView> {
  void Init() override;
  // Takes the picker away with the part, since its answer would write into this mediator and its
  // view.
  void Deactivate() override { cardPicker.Remove(); }
  // Opens the picker for one slot: true stands for the player card, false for the training card.
  // The flag selects the card list, the notification, the slot and the remembered card together,
  // so the two sides cannot mix.
  void Offer(bool isForPlayer);

  Injected<Core::Services::ICardRepository> CardRepo{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Localizers::ICardTrainingLocalizer> Localizer{this};
  // The cards that were picked last, also when their slots have been emptied since.
  CardPointer selectedPlayerCard, selectedTrainingCard;
  Collection::OwnPicker cardPicker;
};

struct InProgressMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Card2DMapping> PlayerCard{this, "PlayerCard"}, TrainingCard{this, "TrainingCard"};
  Field<Core::Views::Countdown::CountdownMapping> Countdown{this, "Countdown"};
};

class InProgressView
    : public Qel::Mediation::Mapped<InProgressMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  void Init() override;
  void UpdateTraining(const TrainingInfo& info);

 private:
  Injected<Core::Services::ICardRepository> CardRepo{this};
  Ref<Core::Views::Countdown::CountdownView> countdown;
  Ref<Card2DView> playerCardView, trainingCardView;
  std::optional<Qel::UI::Animation::Pop> pop;
};

// Adds nothing to the base: this part only displays, so passing on the info is enough.
class InProgressMediator : public PartMediator<InProgressView> {};

struct HistoryItemMapping : Qel::Mediation::ViewMapping {
  Field<Card2DMapping> PlayerCard{this, "PlayerCard"}, TrainingCard{this, "TrainingCard"};
  Field<Label> Date{this, "Date"};
};

// One row of the history. Its card views are created in `PostConstruct`, before the list can fill
// it, and are then reused for whatever item `Fill` gets.
class HistoryItemView
    : public Qel::Mediation::Mapped<HistoryItemMapping,
                                    Qel::UI::ListView::RectTransformItemView<Models::HistoryItem>> {
 public:
  void PostConstruct() override;
  void Fill(const std::shared_ptr<Models::HistoryItem>& item, int index) override;  // or none
  // Takes the same path as a filled row, with a null item that hides the cards and empties the
  // date.
  void Clear() override { Fill(nullptr, 0); }

 private:
  Injected<Core::Services::ICardRepository> CardRepo{this};
  Ref<Card2DView> playerCardView, trainingCardView;
};

struct HistoryMapping : Qel::UI::ListView::RectTransformListMapping {
  Field<Object> HistoryPlaceholder{this, "HistoryPlaceholder"};  // the list's heading
};

// Being a section part gives it `Init` and `UpdateTraining`, being a list gives it `Collection`.
// The collection is not made in `Init`, where the list is hidden, but at the first update that has
// history.
class HistoryView
    : public Qel::Mediation::Mapped<HistoryMapping,
                                    Qel::UI::ListView::RectTransformListView<Models::HistoryItem>>,
      public Qel::Sections::ViewBased::ISubSectionView {
 public:
  void Init() override { Show(false); }
  void UpdateTraining(const TrainingInfo& info);  // newest first

 private:
  // The row is added to the slot's own object, so no separate object is created for it here.
  HistoryItemView* AddItemView(Qel::UI::ListView::RectTransformSlotView& slot) override {
    return slot.GetObject().Add<HistoryItemView>();
  }
  // Switches the list and its heading together, since the heading is an object of its own.
  void Show(bool isShown);
};

class HistoryMediator : public PartMediator<HistoryView> {};

struct CardTrainingMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<InProgressMapping> InProgressState{this, "InProgressState"};
  Field<OpenMapping> OpenState{this, "OpenState"};
  Field<HistoryMapping> History{this, "History"};
};

class CardTrainingView : public Qel::Sections::ViewBased::DialogSectionView<CardTrainingMapping> {
 public:
  void Init() override;
};

// Runs the screen as a whole: it requests the state, starts trainings, and keeps the card boosts
// and the refresh timer in step with the info. What the parts show is left to their own mediators.
class CardTrainingMediator : public Qel::Sections::ViewBased::SectionMediator {
  void Init(const Value&) override;
  void Prepare() override { Controller->RequestUpdate(); }
  void OnUpdate();

  // Beats by the second because `countdownTraining` is set in seconds and ticked once per beat.
  Injected<Qel::Timing::IBeat> GlobalBeat{this, Qel::Timing::BeatType::BySecond};
  Injected<Signals::TrainingSignals> Signals{this};
  Injected<Controllers::ITrainingController> Controller{this};
  Injected<Core::Services::ICardBoostContextProvider> BoostContextProvider{this};
  Injected<Core::Controllers::IUserController> UserController{this};
  // The pointer is const, the context behind it is not: it is registered with the provider, so it
  // must be refilled and never exchanged.
  const std::shared_ptr<Core::Models::CardBoostContext> boostContext =
      std::make_shared<Core::Models::CardBoostContext>();
  Qel::Timing::CountdownHelper countdownTraining;
};

}  // namespace CardTraining::Views
