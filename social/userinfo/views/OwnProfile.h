/*
 * Declares the section with the player's own profile, from the mediator down to the card of one
 * season. Data goes down: the mediator takes the hub's info from its controller and gives it to
 * the view's Render, and the view spreads it over the details block and the season cards. Requests
 * go up as signals: a card names a kind of item and its season, and the section's own signal
 * carries the season's uid in place of the season. A second mediator adapts the start of the
 * onboarding tour to this section.
 */
#pragma once

#include "core/controllers/BootConfigController.h"
#include "core/views/brivantortoken/BrivantorTokenView.h"
#include "engine/mediation/Mapped.h"
#include "framework/sections/viewbased/DialogSectionView.h"
#include "framework/sections/viewbased/SectionRealtimeMediator.h"
#include "meta/onboarding/Tour.h"
#include "social/userinfo/views/DetailsPopup.h"
#include "social/userinfo/views/UserDetailsView.h"

// The own profile: the player's details, and a card for each of his seasons.
namespace UserInfo::Views::OwnProfile {

struct SeasonMapping : Qel::Mediation::ViewMapping {
  Field<Object> CrownClassic{this, "CrownClassic"}, CrownEvolution{this, "CrownEvolution"};
  Field<Object> CrownHeadToHead{this, "CrownHeadToHead"}, CrownReality{this, "CrownReality"};
  Field<Core::Views::Users::UserLevelMapping> LevelClassic{this, "LevelClassic"};
  Field<Core::Views::Users::UserLevelMapping> LevelSecondMode{this, "LevelSecondMode"};
  Field<Label> TitleText{this, "TitleText"}, SubtitleText{this, "SubtitleText"};
  Field<Label> AchievementsText{this, "AchievementsText"}, MatchesText{this, "MatchesText"};
  Field<Label> EnteredCodesText{this, "EnteredCodesText"}, DailyTasksText{this, "DailyTasksText"};
  Fields<Label> Captions{this, "Captions"};  // below the four texts
  Field<Button> AchievementsButton{this, "AchievementsButton"}, MatchesButton{this, "MatchesButton"};
  Field<Button> EnteredCodesButton{this, "EnteredCodesButton"}, DailyTasksButton{this, "DailyTasksButton"};
};

class SeasonView : public Qel::Mediation::Mapped<SeasonMapping> {
 public:
  // Hands on the season itself, whereas OpenDetailsSignal of the section names it by uid. The
  // private OpenList of OwnProfileView takes the same arguments as this signal.
  Signal<Models::DetailItemType, std::shared_ptr<Models::SeasonInfo>> OpenListSignal;

  void PostConstruct() override;
  void Render(std::shared_ptr<Models::SeasonInfo> info);  // none hides the card

 private:
  // Ties together what one of the four buttons needs. The count is a pointer to a member function,
  // so it can only be read with a SeasonInfo at hand.
  struct ListButton {
    Models::DetailItemType kind;
    Button& button;
    Label& text;
    const char* caption;  // the start of two text keys, which end in "one" and "count"
    int (Models::SeasonInfo::*count)() const;
  };
  // The entries hold references to a button and a label, so a returned array must not be kept
  // longer than those two exist.
  std::array<ListButton, 4> ListButtons() const;
  void RenderBadges();

  // Shared ownership keeps the season alive for as long as the card refers to it.
  std::shared_ptr<Models::SeasonInfo> seasonInfo;
  Ref<Core::Views::Users::UserLevelView> classicLevelView, secondModeLevelView;
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
  Injected<Qel::I18n::IBabel> Babel{this};
};

struct OwnProfileMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Button> EditEmblemButton{this, "EditEmblemButton"};
  Field<Core::Views::BrivantorToken::BrivantorTokenMapping> BrivantorToken{this, "BrivantorToken"};
  Field<Template> SeasonPrefab{this, "SeasonPrefab"};
  Field<Transform> SeasonHolder{this, "SeasonHolder"};
  Field<Object> NoPastSeasons{this, "NoPastSeasons"};
  Field<UserDetailsMapping> UserDetails{this, "UserDetails"};
  Field<DetailsPopupMapping> DetailItemsPopup{this, "DetailItemsPopup"};
  Field<::Onboarding::Views::OnboardingMapping> Onboarding{this, "Onboarding"};
};

// The mediator injects this interface and not the concrete view, so it depends on neither the
// mapping nor the cards.
class IOwnProfileView {
 public:
  virtual ~IOwnProfileView() = default;
  Signal<> EditEmblemSignal;
  Signal<Models::DetailItemType, std::string> OpenDetailsSignal;  // with the season's uid
  Signal<> CompleteProfileSignal;
  virtual void Render(const Models::UserProfileHubInfo& info) = 0;
};

class OwnProfileView : public Qel::Sections::ViewBased::DialogSectionView<OwnProfileMapping>,
                       public IOwnProfileView {
 public:
  void Init() override;
  void Render(const Models::UserProfileHubInfo& info) override;
  void Update() override;
  // Also true without seasons, and when there are more cards than seasons. With 5 seasons and 3
  // cards it is false.
  bool HasAllCards() const { return std::ssize(seasonViews) >= seasons.Count(); }

 private:
  void RenderSeason(int card);
  void OpenList(Models::DetailItemType kind, const std::shared_ptr<Models::SeasonInfo>& season);

  Ref<UserDetailsView> detailsView;
  // Kept beyond Render, because HasAllCards compares the number of cards with it later.
  Models::UserProfileHubInfo::Seasons seasons;  // the oldest first
  // As the two lists run in opposite orders, an index in one is not an index in the other: with 5
  // seasons, the card at 0 belongs to the season at 4.
  std::vector<Ref<SeasonView>> seasonViews;     // the newest first
  Ref<DetailsPopupView> popupView;
  Injected<Core::Controllers::IBootConfigController> BootConfigController{this};
};

class OwnProfileMediator : public Qel::Sections::ViewBased::SectionRealtimeMediator {
  void Init(const Value&) override;
  void Prepare() override { Controller->FetchHub(); }
  void Activate() override { Redraw(); }
  // Prepare only asks for the hub, and this draws whatever the controller holds at the moment. An
  // answer that comes after Activate therefore needs another call.
  void Redraw() { View->Render(Controller->HubInfo()); }
  // The arguments match those of the view's OpenDetailsSignal.
  void OpenList(Models::DetailItemType kind, const std::string& seasonUid);
  void EditEmblem();

  Injected<Controllers::IOwnProfileController> Controller{this};
  Injected<Controllers::SeasonLists> Lists{this};
  Injected<::Onboarding::Controllers::IOnboardingController> OnboardingController{this};
  Injected<IOwnProfileView> View{this};
};

// A new player's tour leads on to his emblem.
class OnboardingView : public Onboarding::Views::TourView {};

// Replaces the tour's way of waiting for its start, and uses the same controller interface as the
// profile's own mediator.
class OnboardingMediator : public Onboarding::Views::TourMediator {
  void ListenForStart() override;
  Routine StartWhenComplete();

  Injected<Controllers::IOwnProfileController> Controller{this};
  bool isAnswered = false;
};

}  // namespace UserInfo::Views::OwnProfile
