/*
 * Binds the level dialog's layout, fills it and reacts to its buttons. The mappings tie fields to
 * named parts of the layout, LevelDetailView writes a Models::LevelDetail into them one block at a
 * time, and LevelDetailMediator stands between that view and the controllers. View and mediator
 * share the injected LevelDetailSignals, so the view can report a press without knowing who
 * handles it. The mediator keeps the detail and its neighbours for as long as it needs them to
 * answer those signals.
 */
#pragma once

#include "cards/composedcardrenderer/behaviours/EngineUICardImage.h"
#include "cards/shared/behaviours/OverlayHolders.h"
#include "core/localizers/PlayerRestrictionLocalizer.h"
#include "core/services/ICardRepository.h"
#include "framework/sections/ISwitcher.h"
#include "social/friends/Controllers.h"
#include "tournament/saga/Controllers.h"
#include "tournament/saga/IEntry.h"
#include "tournament/saga/SagaLocalizer.h"
#include "tournament/saga/views/Dialog.h"
#include "tournament/saga/views/Level.h"

// One level: whom it is played against, what it pays, what it asks for, and its start.
namespace Saga::Views {

struct LevelDetailSignals {
  // None of these carries an argument, so a handler has to take the level from its own state, such
  // as the mediator's `detail`, `previous` and `next`.
  Signal<> Close, StartLevel, EditOwnActive, ShowFriendResults, PrevLevel, NextLevel;
};

struct OpponentMapping : ViewMapping {
  Field<RawImage> LevelBackground{this, "LevelBackground"};
  // The one field in these mappings marked Optional: a layout may leave the emblem out, so code
  // that uses it must check first.
  Field<EmblemMapping> Emblem{this, "Emblem", Optional};
};
struct StartLevelMapping : ViewMapping {
  Field<Button> StartButton{this, "StartButton"};
  Field<Object> LevelLockedIcon{this, "LevelLockedIcon"};
};
struct CoinsMapping : ViewMapping {
  Field<Label> CoinsLabel{this, "CoinsLabel"};
};
struct CardMapping : ViewMapping {
  Field<ComposedCardRenderer::Behaviours::EngineUICardImage> CardImage{this, "CardImage"};
  Field<Shared::Behaviours::EngineUICardOverlayHolder> CardOverlay{this, "CardOverlay"};
  Field<Label> AmountLabel{this, "AmountLabel"};
  Field<Object> AmountBubble{this, "AmountBubble"};
};
struct CardsMapping : ViewMapping {
  Fields<CardMapping> Cards{this, "Cards"};
};
struct RewardTierMapping : ViewMapping {
  Field<CoinsMapping> Coins{this, "Coins"};
  Field<CardsMapping> Cards{this, "Cards"};
  Field<CanvasGroup> Prize{this, "Prize"};  // all of it; fades once it's paid
  Field<Object> PaidMark{this, "PaidMark"};
};
struct RewardTiersMapping : ViewMapping {
  Fields<RewardTierMapping> RewardTiers{this, "RewardTiers"};
  // A list beside the tiers, not a part of RewardTierMapping, so RenderReward isn't handed the
  // stars along with its tier.
  Fields<LevelStarsMapping> StarsOfAllTiers{this, "StarsOfAllTiers"};
};
struct RestrictionsMapping : ViewMapping {
  Field<Label> RestrictionsText{this, "RestrictionsText"};
  Field<Label> ViolationText{this, "ViolationText"};
  Field<Object> ViolationHolder{this, "ViolationHolder"};
  Field<Object> RestrictionsHolder{this, "RestrictionsHolder"};
};
struct OwnActiveMapping : ViewMapping {
  Field<Label> InfoText{this, "InfoText"};
  Field<Label> EditText{this, "EditText"};
  Field<Button> EditButton{this, "EditButton"};
};
struct FriendResultsInfoMapping : ViewMapping {
  Field<FriendsMapping> Friends{this, "Friends"};
  Field<Button> ShowAllButton{this, "ShowAllButton"};
  // One holder for each case: results to show, friends without results, no friends. The mapping
  // doesn't make them exclude each other, so code that switches one on must switch the other two
  // off.
  Field<Object> FriendResultsHolder{this, "FriendResultsHolder"};
  Field<Object> NoFriendResultsHolder{this, "NoFriendResultsHolder"};
  Field<Object> NoFriendsHolder{this, "NoFriendsHolder"};
};
struct FullSagaUserMapping : ViewMapping {
  Field<Label> GeneralReasonText{this, "GeneralReasonText"};
  Field<Button> BonusInfoButton{this, "BonusInfoButton"};
  Field<Object> BonusInfoHolder{this, "BonusInfoHolder"};
};
struct LevelDetailMapping : DialogMapping {
  Field<Button> PrevLevelButton{this, "PrevLevelButton"};
  Field<Button> NextLevelButton{this, "NextLevelButton"};
  Field<Label> TitleLabel{this, "TitleLabel"};
  Field<Label> LevelLabel{this, "LevelLabel"};
  Field<OpponentMapping> Opponent{this, "Opponent"};
  Field<StartLevelMapping> StartLevel{this, "StartLevel"};
  Field<OwnActiveMapping> OwnLineup{this, "OwnLineup"};
  Field<RestrictionsMapping> Restrictions{this, "Restrictions"};
  Field<RewardTiersMapping> RewardTiers{this, "RewardTiers"};
  Field<FriendResultsInfoMapping> FriendResults{this, "FriendResults"};
  Field<FullSagaUserMapping> FullSagaUser{this, "FullSagaUser"};
};

class LevelDetailView : public DialogView<LevelDetailMapping> {
 public:
  void Init() override;
  // The view learns only whether there are neighbours; the levels themselves stay with the
  // mediator.
  void Render(const Models::LevelDetail& detail, bool hasPrevious, bool hasNext);

 private:
  void RenderOpponent(const Models::Level& level);
  void RenderStart(const Models::LevelDetail& detail);
  void RenderTiers(const Models::LevelDetail::StarTiers& tiers);
  // Takes its mapping as a parameter, unlike the other Render methods, because RewardTiers holds a
  // list of them and the same code must serve each tier.
  void RenderReward(const RewardTierMapping& ui, const Models::StarTier& tier);
  void RenderRestrictions(const Models::LevelDetail& detail);
  void RenderOwnActive(const Models::LevelDetail& detail);
  void RenderFriends(const Models::Level& level);
  void RenderRequirement(const Models::FullSagaUserRequirement& requirement);

  Injected<LevelDetailSignals> Signals{this};
  Injected<Localizers::SagaLocalizer> Localizer{this};
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
  Injected<Core::Localizers::IPlayerRestrictionLocalizer> RestrictionLocalizer{this};
  Injected<Core::Services::ICardRepository> CardRepository{this};
  // The leading :: starts the lookup at the global namespace. Without it, a Friends namespace
  // inside Saga would be found first.
  Injected<::Friends::Controllers::IFriendsController> FriendsController{this};
  Injected<Services::IPlugin> Plugin{this};
  // Shared ownership keeps the texture alive while the view holds it, whatever picture is on
  // display.
  std::shared_ptr<Texture> defaultPicture;
  Ref<EmblemView> emblem;
};

class LevelDetailMediator : public Qel::Sections::ViewBased::SubSectionMediator {
  void Init() override;
  // Hide rather than Close, so that the last level survives: WorldmapMediator::Activate falls back
  // on it and can ask for the same level again when the player returns.
  void Deactivate() override { Hide(); }
  void Show(Models::DetailPtr received);
  void Close();
  void Hide();  // `LastLevel` keeps the level
  void EditOwnActive();

  Injected<LevelDetailView> View{this};
  Injected<LevelDetailSignals> Signals{this};
  Injected<Controllers::ILevelController> LevelController{this};
  Injected<Controllers::IWorldmapController> Worldmap{this};
  Injected<Controllers::LastLevelController> LastLevel{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
  // Separate from the inherited `listeners`, so these can be dropped without losing the ones that
  // last as long as the mediator.
  Listeners whileShown;
  Models::DetailPtr detail;
  // Either may be null, since the first level has nothing before it and the last nothing after it.
  Models::LevelPtr previous, next;
};

}  // namespace Saga::Views
