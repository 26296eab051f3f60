/*
 * Declares the coin flip, the card reveal and two short notices, each as a view that drives a
 * mapped panel and a mediator that has the view injected. The views build on DialogView: its Open
 * pops the panel in and, when given a routine, stops the one before it. NoticeView is that pattern
 * at its smallest, as its routine plays a sound, waits and hides the panel again.
 */
#pragma once

#include "cards/composedcardrenderer/behaviours/EngineUICardImage.h"
#include "cards/shared/behaviours/OverlayHolders.h"
#include "cards/shared/views/CardValues.h"
#include "core/localizers/UserLocalizer.h"
#include "core/services/ICardRepository.h"
#include "core/views/emblem/EmblemView.h"
#include "match/stores/GameStore.h"
#include "match/views/classic/base/GameMediator.h"
#include "match/views/classic/dialogs/DialogView.h"

// The small dialogs of a match. They tell the player something and send nothing.
namespace Match::Views::Classic::Dialogs {

struct CoinFlipMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Panel{this, "Panel"};
  Field<Label> TitleLabel{this, "TitleLabel"};
  Field<Transform> Coin{this, "Coin"};
  Field<Core::Views::Emblem::EmblemMapping> Emblem{this, "Emblem"};
  Field<Label> WinnerLabel{this, "WinnerLabel"};
};

class CoinFlipView : public DialogView<CoinFlipMapping> {
 public:
  using User = std::shared_ptr<Core::Models::User>;

  void PostConstruct() override;
  // A coin that is still in the air goes on as it was thrown.
  void Show(const std::string& type, User winner, User loser);

 private:
  // The users come by value because a coroutine keeps copies of such parameters in its frame;
  // references could dangle once it has been suspended.
  Routine Flip(User winner, User loser);
  void ShowSide(const User& user);

  Ref<Core::Views::Emblem::EmblemView> emblem;
  // A handle of its own. The one in DialogView is private and is stopped by Hide and by Open with
  // a routine, and neither of them touches this one.
  RoutineHandle flip;
  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Core::Localizers::IUserLocalizer> UserLocalizer{this};
};

class CoinFlipMediator : public Base::GameMediator {
  void OnMatchReady() override;
  void Show();
  Injected<CoinFlipView> View{this};
};

struct RevealCardMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Panel{this, "Panel"};
  Field<Label> TitleLabel{this, "TitleLabel"};
  Field<Transform> Card{this, "Card"};  // what turns
  Field<ComposedCardRenderer::Behaviours::EngineUICardImage> Texture{this, "Texture"};
  Field<Shared::Behaviours::EngineUICardOverlayHolder> CardOverlay{this, "CardOverlay"};
  Field<Shared::Views::CardValuesMapping> CardValues{this, "CardValues"};
  Field<CanvasGroup> CardValuesWidget{this, "CardValuesWidget"};
  Field<Object> TypeScout{this, "TypeScout"};
  Field<Core::Views::Emblem::EmblemMapping> Owner{this, "Owner"};
  Field<Label> NoteLabel{this, "NoteLabel"};  // how many the stadium helps, or for whom the card plays
};

// A card is turned over for both players, and shows what it brings.
class RevealCardView : public DialogView<RevealCardMapping> {
 public:
  void PostConstruct() override;
  void Show(const Models::RevealCard& model, const std::shared_ptr<Core::Models::User>& owner);

 private:
  using Card = std::shared_ptr<const Core::Models::Card>;
  Routine Reveal(Card card, bool withValues);
  void ShowSide(const Card& card, bool front);

  Ref<Shared::Views::CardValuesView> values;
  Ref<Core::Views::Emblem::EmblemView> emblem;
  // Starts empty, since a Pop is made from a CanvasGroup. It has to be emplaced before it is used.
  std::optional<Qel::UI::Animation::Pop> valuesWidget;
  Tween turn;
  bool hasPicture = true;
  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Core::Services::ICardRepository> CardRepository{this};
};

class RevealCardMediator : public Base::GameMediator {
  void OnMatchReady() override;
  Injected<RevealCardView> View{this};
};

// The least that a DialogView can work with: its PostConstruct builds the pop from Panel.
struct NoticeMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Panel{this, "Panel"};
};

struct TurnIndicatorMapping : NoticeMapping {
  Field<Object> LastRound{this, "LastRound"};
};

// A few words with a sound, which go away by themselves.
template <Utils::Sound::Effect Effect, class Mapping = NoticeMapping>
class NoticeView : public DialogView<Mapping> {
 public:
  static constexpr float SecondsToShow = 2;
  // A call while the notice is still up starts the time again: shown at 0 and at 1.5 seconds, it
  // goes at 3.5.
  void Show() { this->Open(Stay()); }

 private:
  Routine Stay() {
    // The base class depends on Mapping, so its members are found only through `this->`.
    this->Sound->Effect().Play(Effect);
    co_await Seconds(SecondsToShow);
    // Hide stops the very routine it is called from, so it has to stay the last statement.
    this->Hide();
  }
};

class TurnIndicatorView : public NoticeView<Utils::Sound::Effect::Biiing, TurnIndicatorMapping> {
 public:
  // Hides the base's Show without arguments, so callers have to say which round it is. The object
  // is set both ways, because it keeps its state from one call to the next.
  void Show(bool isLastRound) {
    ui->LastRound->SetActive(isLastRound);
    NoticeView::Show();
  }
};
class TurnIndicatorMediator : public Base::GameMediator {
  void OnMatchReady() override;
  Injected<TurnIndicatorView> View{this};
  Injected<Stores::GameStore> Store{this, Stores::StoreType::Me};
};

using TimeoutNotificationView = NoticeView<Utils::Sound::Effect::Timeout>;
class TimeoutNotificationMediator : public Base::GameMediator {
  void OnMatchReady() override;
  Injected<TimeoutNotificationView> View{this};
};

}  // namespace Match::Views::Classic::Dialogs
