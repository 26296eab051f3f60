/*
 * Declares the popup as a tree of mappings, with views for the parts that need logic. The mediator
 * passes the controller's match to MatchEventView, which splits it among the rewards, the two
 * teams and the countdown; a press travels back by signal. The views keep no copy of the match, so
 * after Init the screen can be drawn again whenever the data changes.
 */
#pragma once

#include "cards/composedcardrenderer/behaviours/EngineUICardImage.h"
#include "core/services/ICardRepository.h"
#include "core/views/countdown/Countdowns.h"
#include "core/views/emblem/EmblemView.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/Button.h"
#include "framework/sections/viewbased/DialogSectionView.h"
#include "framework/sections/viewbased/SectionMediator.h"
#include "tournament/matchevent/IEntry.h"
#include "tournament/matchevent/MatchEventController.h"
#include "tournament/matchevent/MatchEventLocalizer.h"

// The offer's own screen: both teams with their cards face down, the prize, and the time that is left.
namespace MatchEvent::Views::MatchEventPopup {

using ComposedCardRenderer::Behaviours::EngineUICardImage;
using Qel::Mediation::ViewMapping;

struct FormationMapping : ViewMapping {
  Fields<EngineUICardImage> Slots{this, "Slots"};  // by their numbers
};
struct TeamMapping : ViewMapping {
  Field<Core::Views::Emblem::EmblemMapping> UserEmblem{this, "UserEmblem"};
  Field<FormationMapping> Formation{this, "Formation"};
  Field<Label> Username{this, "Username"};
};

// Serves both teams, one instance for each. PostConstruct makes the emblem view and only then
// draws an empty team, because Render already uses the emblem.
class TeamView : public Qel::Mediation::Mapped<TeamMapping> {
 public:
  void PostConstruct() override;
  void Render(const Models::MatchEventTeam& team);

 private:
  Ref<Core::Views::Emblem::EmblemView> emblem;
};

struct RewardCardMapping : ViewMapping {
  Field<EngineUICardImage> CardImage{this, "CardImage"};
  // Switched apart from the label, so that a single card can go without its amount while the text
  // is still set.
  Field<Object> Amount{this, "Amount"};
  Field<Label> AmountLabel{this, "AmountLabel"};
};
struct CardsRewardMapping : ViewMapping {
  // The number of places in the scene is the limit for the cards shown; a longer reward is cut off
  // there.
  Fields<RewardCardMapping> RewardCards{this, "RewardCards"};
};
struct CoinsRewardMapping : ViewMapping {
  Field<Label> CoinsText{this, "CoinsText"};
};
struct RewardsMapping : ViewMapping {
  // Coins and cards are switched on and off separately, so a reward of one kind doesn't show an
  // empty other half.
  Field<CoinsRewardMapping> Coins{this, "Coins"};
  Field<CardsRewardMapping> Cards{this, "Cards"};
};

class RewardsView : public Qel::Mediation::Mapped<RewardsMapping> {
 public:
  // A fresh Reward has -1 coins, so the coins start hidden until the real reward comes.
  void PostConstruct() override { Render({}); }
  void Render(const Models::Reward& reward);

 private:
  Injected<Localizers::MatchEventLocalizer> Localizer{this};
  // A reward card carries only an id and an amount; the picture's card is looked up here by that
  // id.
  Injected<Core::Services::ICardRepository> CardRepository{this};
};

struct MatchEventMapping : ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<TeamMapping> Own{this, "Own"};
  Field<TeamMapping> Opponent{this, "Opponent"};
  Field<RewardsMapping> Rewards{this, "Rewards"};
  Field<Core::Views::Countdown::CountdownMapping> ExpiresInSec{this, "ExpiresInSec"};
  Field<Button> ParticipateButton{this, "ParticipateButton"};
};

class MatchEventView
    : public Qel::Sections::ViewBased::DialogSectionView<MatchEventMapping,
                                                         Transition{.from = {1, 0}, .to = {-1, 0}}> {
 public:
  Signal<> ParticipateSignal;
  void Init() override;
  void Render(const Models::Match& match);

 private:
  Ref<RewardsView> rewardsView;
  Ref<TeamView> ownView, opponentView;
  Ref<Core::Views::Countdown::CountdownView> expirationCountdownView;
};

// Draws before the screen slides in, again once it is active, and when Info changes. Each time it
// reads the controller's current match, so a new offer replaces the old one on an open screen.
class MatchEventMediator : public Qel::Sections::ViewBased::SectionMediator {
  void Init(const Value& data) override;
  void Prepare() override { Render(); }  // or it would slide in empty
  // The seconds left are worked out anew at each drawing, so this sets the countdown right after
  // the time that the slide took.
  void Activate() override { Render(); }
  void Render() { View->Render(Controller->Info.match); }

  Injected<MatchEventView> View{this};
  Injected<Controllers::MatchEventController> Controller{this};
  // Brings the header's back button, which Init ties to the switcher for as long as this mediator
  // lives.
  Injected<Services::IPlugin> Plugin{this};
};

}  // namespace MatchEvent::Views::MatchEventPopup
