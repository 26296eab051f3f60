/*
 * Declares the mappings, views and mediator of the screen. HubMapping nests the mappings of the
 * header, the table, the division selection and the page buttons, so the whole screen hangs on one
 * object. HubView, HeaderView and StandingsView each take a complete StandingsInfo in Render,
 * which lets one answer be passed down without being split up. HubMediator is the class here that
 * holds the controller; the views know models and, in the case of HubView and HeaderView, the
 * HubSignals through which they can report input.
 */
#pragma once

#include "core/localizers/ITypeLocalizer.h"
#include "core/views/paging/PageButtonsView.h"
#include "core/views/users/UserItemView.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Picture.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/VectorImage.h"
#include "framework/i18n/IBabel.h"
#include "framework/sections/viewbased/SectionRealtimeMediator.h"
#include "framework/ui/SelectBox.h"
#include "social/divisions/DivisionSelectionView.h"
#include "social/divisions/IRulesService.h"

// The screen with one division's table.
namespace Divisions::Views {

// The string given to a field is its key, independent of the C++ member name. Renaming a member
// leaves the key as it was, so a change to one doesn't carry over to the other.
struct HeaderMapping : Qel::Mediation::ViewMapping {
  Field<Core::Views::Users::UserDivisionMapping> UserDivision{this, "UserDivision"};
  Field<Label> DivisionLabel{this, "DivisionLabel"};
  Field<Label> OwnRankLabel{this, "OwnRankLabel"};
  Field<Qel::UI::SelectBox> SeasonDropdown{this, "SeasonDropdown"};
  Field<Button> RulesButton{this, "RulesButton"};
  Field<Object> XpAndBackToLeagueHolder{this, "XpAndBackToLeagueHolder"};
  Field<Object> XpResetHolder{this, "XpResetHolder"};
  Field<Label> XpResetLabel{this, "XpResetLabel"};
  Field<Object> BackToLeagueHolder{this, "BackToLeagueHolder"};
  Field<Button> BackToLeagueButton{this, "BackToLeagueButton"};
};

struct DivisionStandingMapping : Qel::Mediation::ViewMapping {
  Field<Core::Views::Users::UserItemMapping> UserItem{this, "UserItem"};
  Field<Object> CountryFlagHolder{this, "CountryFlagHolder"};
  Field<Object> Shade{this, "Shade"};  // of every other row
  // Declared with Fields, not Field, so one key stands for a group of images instead of a single
  // one.
  Fields<VectorImage> RowBackgrounds{this, "RowBackgrounds"};
  // Optional, so code that uses it must cope with a row that has none. RowBgOwn below isn't marked
  // this way.
  Field<Picture> RowBgDefault{this, "RowBgDefault", Optional};
  Field<Picture> RowBgOwn{this, "RowBgOwn"};
  Field<VectorImage> StandingTypeBackground{this, "StandingTypeBackground"};
  Field<Picture> StandingTypeBgDefault{this, "StandingTypeBgDefault", Optional};
  Field<Picture> StandingTypeBgAscending{this, "StandingTypeBgAscending"};
  Field<Picture> StandingTypeBgDescending{this, "StandingTypeBgDescending"};
  Field<Color> AscendingRankColor{this, "AscendingRankColor"};
  Field<Label> RankLabel{this, "RankLabel"};
  Field<Label> WonLabel{this, "WonLabel"};
  Field<Label> DrawLabel{this, "DrawLabel"};
  Field<Label> LostLabel{this, "LostLabel"};
  Field<Label> XpLabel{this, "XpLabel"};
};

struct StandingsMapping : Qel::Mediation::ViewMapping {
  Field<Transform> Holder{this, "Holder"};
  Field<Template> Prefab{this, "Prefab"};
  Field<Object> EmptyHolder{this, "EmptyHolder"};
};

struct HubMapping : Qel::Mediation::ViewMapping {
  Field<ScrollView> Scroll{this, "Scroll"};
  Field<Button> OpenSelectionButton{this, "OpenSelectionButton"};
  Field<HeaderMapping> Header{this, "Header"};
  Field<StandingsMapping> Standings{this, "Standings"};
  Field<DivisionSelectionMapping> DivisionSelection{this, "DivisionSelection"};
  Field<Core::Views::Paging::PageButtonsMapping> PaginationHolder{this, "PaginationHolder"};
};

// Which table this is, and where the player stands in it.
class HeaderView : public Qel::Mediation::Mapped<HeaderMapping> {
 public:
  void PostConstruct() override;
  void Render(const Models::StandingsInfo& standings);

 private:
  // Takes the whole StandingsInfo because the shown season and the available seasons are separate
  // values in it.
  void RenderSeasons(const Models::StandingsInfo& standings);
  Injected<HubSignals> Signals{this};
  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
  Ref<Core::Views::Users::UserDivisionView> badge;
};

class StandingsView : public Qel::Mediation::Mapped<StandingsMapping> {
 public:
  // Hidden from the start, so that the screen doesn't claim an empty table before Render has been
  // given one.
  void PostConstruct() override { ui->EmptyHolder->SetActive(false); }
  void Render(const Models::StandingsInfo& standings);
};

class HubView : public Qel::Mediation::Mapped<HubMapping, Qel::Sections::ViewBased::SectionView> {
 public:
  void Init() override;
  void Render(const Models::StandingsInfo& standings);

 private:
  void TweenScrollToTop();
  Injected<HubSignals> Signals{this};
  Ref<HeaderView> header;
  Ref<StandingsView> table;
  Ref<Core::Views::Paging::PageButtonsView> pages;
  // Starts false, as a new view hasn't rendered a table yet.
  bool hadStandings = false;
};

// All methods are private: the overrides are reached through the base class, and the other two
// only from inside the mediator.
class HubMediator : public Qel::Sections::ViewBased::SectionRealtimeMediator {
  void Init(const Value&) override;
  void Prepare() override;
  // Real pages begin at 1; in Models::Page 0 or less means that there is no such page.
  void TurnTo(int page);
  // Takes the season's uid, not its name. In a Request, an empty season leaves the choice to the
  // server.
  void OnSelectSeason(const std::string& uid);

  Injected<HubView> View{this};
  Injected<Controllers::IHubController> Controller{this};
  Injected<HubSignals> Signals{this};
  Injected<Services::IRulesService> RulesService{this};
};

}  // namespace Divisions::Views
