/*
 * Declares the screens that present a code's effect: a shared base view, one view for a single
 * item and one for several, and the mediator that serves both. The base draws the entries and owns
 * the signals, while the derived views decide which area and buttons are usable. The mediator
 * knows only the base, so the same listeners work for either screen. View and mediator both keep
 * the effect, and both are refreshed together whenever a good answer comes.
 */
#pragma once

#include "cards/shared/views/FlatCards.h"
#include "cards/sound/SoundManager.h"
#include "core/localizers/ITypeLocalizer.h"
#include "core/services/ICardRepository.h"
#include "core/tracking/Signals.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/Button.h"
#include "framework/sections/viewbased/DialogSectionView.h"
#include "framework/sections/viewbased/SectionRealtimeMediator.h"
#include "shop/codes/Codes.h"

// The two screens that show what a code gives. Their own buttons are the only way out.
namespace Codes::Views {

struct CoinsMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Widget{this, "Widget"};
  Field<Label> CoinsLabel{this, "CoinsLabel"};
};

// One card among the entries. AddCard switches the holders on and off, and ShowSoon animates those
// that are on.
struct CardMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Widget{this, "Widget"};
  Field<::Shared::Views::DialogCard::Classic::ClassicCardMapping> ClassicCard{this, "ClassicCard"};
  Field<CanvasGroup> ZoomHolder{this, "ZoomHolder"}, CardInfoLabelHolder{this, "CardInfoLabelHolder"};
  Field<CanvasGroup> AmountHolder{this, "AmountHolder"}, BurnForHolder{this, "BurnForHolder"};
  Field<Label> CardInfoLabel{this, "CardInfoLabel"}, AmountLabel{this, "AmountLabel"},
      BurnForLabel{this, "BurnForLabel"};
};

struct CodeObjectiveMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Label> Title{this, "Title"};
  Field<Object> EffectsHolder{this, "EffectsHolder"};
  Field<Object> ConfirmationArea{this, "ConfirmationArea"}, ExecutionArea{this, "ExecutionArea"};
  // Used by MultipleItemsView alone, hence optional for other templates.
  Field<Button> ConfirmButton{this, "ConfirmButton", Optional},
      DeclineButton{this, "DeclineButton", Optional};
  Field<Button> ExecutedButton{this, "ExecutedButton"};
  // How long RevealEffect waits before it calls SetRevealed(true).
  Field<float> RevealCodeTimeout{this, "RevealCodeTimeout", 1};
};

// Adds the choice between keeping the card and burning it for coins. BurnWrapper is hidden when
// the card has no burn value.
struct SingleItemMapping : CodeObjectiveMapping {
  Field<Button> GetButton{this, "GetButton"}, BurnButton{this, "BurnButton"};
  Field<Label> BurnButtonLabel{this, "BurnButtonLabel"};
  Field<Object> BurnWrapper{this, "BurnWrapper"};
};

// Call InitView before RevealEffect, and again for every new answer. Overrides of either must call
// the base version, which sets the effect and builds the entries.
class ICodeObjectiveView
    : public Qel::Sections::ViewBased::DialogSectionView<CodeObjectiveMapping, Transition::Popping> {
 public:
  // Neither view raises all of these; they are declared together so that the mediator can listen
  // without knowing which view it has.
  Signal<> ConfirmSignal, DeclineSignal, GetSingleCardSignal, GetMultipleItemsSignal;
  Signal<int, int> BurnCardSignal;  // the card's id, and the coins for it
  virtual void InitView(const Models::CodeControllerInfo& info);
  virtual void RevealEffect();

 protected:
  // Called with false from InitView, when the effect is already set, and with true after the
  // reveal pause.
  virtual void SetRevealed(bool isRevealed) = 0;
  Injected<Qel::I18n::IBabel> Babel{this};
  // Null until InitView has run, and never null after it, though it may be empty.
  Models::Effect effect;

 private:
  void AddCard(const Models::CodeEffectCard& card);
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
  Injected<Core::Services::ICardRepository> CardRepository{this};
};

// Swaps in the larger mapping, so that ui also offers the buttons for getting and burning, while
// the base goes on using the shared fields.
class SingleItemView : public Qel::Mediation::Mapped<SingleItemMapping, ICodeObjectiveView> {
  void Init() override;
  void InitView(const Models::CodeControllerInfo& info) override;
  void RevealEffect() override;
  void SetRevealed(bool isRevealed) override;
  Injected<Utils::Sound::ISoundManager> SoundManager{this};
};

// Shows several items and, if the server asks for it, has the player confirm before they are
// granted. The shared mapping is enough for it.
class MultipleItemsView : public ICodeObjectiveView {
  void Init() override;
  void InitView(const Models::CodeControllerInfo& info) override;
  void SetRevealed(bool isRevealed) override;
};

class CodeObjectiveMediator : public Qel::Sections::ViewBased::SectionRealtimeMediator {
  void Init(const Value&) override;
  // The view was already laid out at the end of Init, so only the entries remain to be shown.
  void Activate() override { View().RevealEffect(); }
  ICodeObjectiveView& View() const { return *Get<ICodeObjectiveView>(); }
  void TrackAndClose(const char* typeForCard);  // without a type it is tracked as a plain code

  Injected<Controllers::ICodeController> Controller{this};
  Injected<Services::IPlugin> Plugin{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Core::Services::ICardRepository> CardRepository{this};
  Injected<Tracking::Signals::EventSignals> Events{this};
  // The effect of the latest good answer. It is kept here because a refused confirmation empties the controller's.
  Models::Effect effect;
  // Taken along with the effect; it goes into generic tracking events and into a confirmation that
  // has no earlier request.
  std::string code;
};

}  // namespace Codes::Views
