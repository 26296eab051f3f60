/*
 * Draws the hub, with header, table and page buttons, from the standings and turns what the player
 * does into new requests. The views dispatch on the shared HubSignals, HubMediator translates
 * these into calls of the controller, and a changed Overview or Standings model leads back to
 * HubView::Render. Nothing is changed locally on a tap: the hub keeps the old table until the
 * reply is in. Page, division and season of the next request are taken from the standings on
 * display.
 */
#include "social/divisions/HubView.h"

#include "core/controllers/IUserController.h"
#include "engine/animation/Tweens.h"
#include "framework/ui/UIHelper.h"
#include "framework/ui/ViewHelper.h"

namespace Divisions::Views {

using Models::StandingType;
using Qel::UI::ViewHelper;

namespace {

class DivisionStandingView : public Qel::Mediation::Mapped<DivisionStandingMapping> {
 public:
  void Render(const Models::DivisionStanding& entry, bool isShaded) {
    const auto details = entry.user_details();
    const auto user = details ? details->user() : nullptr;
    ui->UserItem->AddView<Core::Views::Users::UserItemView>()->SetUser(user);
    ui->CountryFlagHolder->SetActive(true);
    // A rank of 0 or less means there is none, and a dash stands in for it.
    ui->RankLabel->SetText(entry.rank() > 0 ? TypeLocalizer->HumanNumber(entry.rank()) : "-");
    // Without details or classic stats the four labels aren't touched and keep the text of the
    // prefab.
    if (const auto stats = details ? details->stats_classic() : nullptr) {
      ui->WonLabel->SetText(TypeLocalizer->HumanNumber(stats->challenges_won()));
      ui->DrawLabel->SetText(TypeLocalizer->HumanNumber(stats->challenges_draw()));
      ui->LostLabel->SetText(TypeLocalizer->HumanNumber(stats->challenges_lost()));
      ui->XpLabel->SetText(TypeLocalizer->HumanNumber(stats->xp_progress()->current_xp()));
    }

    ui->Shade->SetActive(isShaded);
    // A row without a user gets the default background, as the null check comes before IsMe.
    for (const auto& background : ui->RowBackgrounds)
      background->SetPicture(user && UserController->IsMe(user) ? ui->RowBgOwn : ui->RowBgDefault);
    // A type that is neither of the two falls through to the default background and keeps the
    // rank's colour.
    const bool rises = entry.type() == StandingType::Promotion,
               drops = entry.type() == StandingType::Relegation;
    ui->StandingTypeBackground->SetPicture(rises   ? ui->StandingTypeBgAscending
                                           : drops ? ui->StandingTypeBgDescending
                                                   : ui->StandingTypeBgDefault);
    if (rises) ui->RankLabel->SetColor(ui->AscendingRankColor);
  }

 private:
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
  Injected<Core::Controllers::IUserController> UserController{this};
};

}  // namespace

void StandingsView::Render(const Models::StandingsInfo& standings) {
  ui->EmptyHolder->SetActive(standings.entries().IsEmpty());
  ViewHelper::EmptyTransform(*ui->Holder);
  // The counter starts at 0, so the rows alternate as plain, shaded, plain, and the first is
  // always plain.
  for (int row = 0; const auto& entry : standings.entries())
    ViewHelper::AddChild(ui->Holder.Get(), ui->Prefab).Add<DivisionStandingView>()->Render(*entry, row++ % 2);
}

void HeaderView::PostConstruct() {
  badge = ui->UserDivision->AddView<Core::Views::Users::UserDivisionView>();
  UIHelper::DetectClick(*ui->RulesButton, {lifetime, Signals->OpenRules});
  UIHelper::DetectClick(*ui->BackToLeagueButton, {lifetime, Signals->Reset});
  // The box hands over a generic value. One that isn't a string, or is empty, names no season and
  // is ignored.
  ui->SeasonDropdown->ChangeSignal.AddListener(lifetime, [this](const Value& season) {
    if (const auto* uid = season.If<std::string>(); uid && !uid->empty())
      Signals->SelectSeason.Dispatch(*uid);
  });
  ui->XpAndBackToLeagueHolder->SetActive(false);
}

void HeaderView::Render(const Models::StandingsInfo& standings) {
  RenderSeasons(standings);
  const auto division = standings.division();
  badge->Render(division->icon());
  ui->DivisionLabel->SetText(division->name());

  const auto own = standings.own();
  const std::string reason = standings.own_missing_reason();
  // Three cases. With an own standing, the rank and the XP reset show. Without one but with a
  // reason, the reason alone shows. With neither, the label is hidden and the button back to the
  // own league appears.
  ui->OwnRankLabel->SetText(own ? Babel->Get("divisions.hub.own", "division", division->name(), "rank",
                                             TypeLocalizer->Rank(own->rank()))
                                : reason);
  ui->OwnRankLabel->GetObject().SetActive(own || !reason.empty());
  ui->XpAndBackToLeagueHolder->SetActive(own || reason.empty());
  ui->XpResetHolder->SetActive(own != nullptr);
  ui->XpResetLabel->SetText(Babel->Get("divisions.hub.xp_reset", "at", standings.season()->ends_at()));
  ui->BackToLeagueHolder->SetActive(!own);
}

void HeaderView::RenderSeasons(const Models::StandingsInfo& standings) {
  auto& box = *ui->SeasonDropdown;
  box.GetObject().SetActive(!standings.available_seasons().IsEmpty());
  if (standings.available_seasons().IsEmpty()) return;
  // Keyed by uid, because the box reports the key of the chosen entry and SelectSeason carries a
  // uid.
  Dictionary<std::string, std::string> names;
  for (const auto& season : standings.available_seasons()) names[season->uid()] = season->name();
  box.Init(Qel::UI::SelectBox::EntriesOf(names), standings.season()->uid(), "");
}

void HubView::Init() {
  // The parts are created here, before any Render, which uses header, table and pages without a
  // check.
  header = ui->Header->AddView<HeaderView>();
  table = ui->Standings->AddView<StandingsView>();
  ui->DivisionSelection->AddView<DivisionSelectionView>();
  pages = ui->PaginationHolder->AddView<Core::Views::Paging::PageButtonsView>();
  UIHelper::DetectClick(*ui->OpenSelectionButton, {lifetime, Signals->OpenSelection});
  pages->FirstPageSignal.AddListener(lifetime, Signals->FirstPage);
  pages->PreviousPageSignal.AddListener(lifetime, Signals->PrevPage);
  pages->NextPageSignal.AddListener(lifetime, Signals->NextPage);
}

void HubView::Render(const Models::StandingsInfo& standings) {
  header->Render(standings);
  table->Render(standings);
  const auto page = standings.page();
  // Turns 0 and below into the value the page buttons take as missing. On page 1 with prev 0 and
  // next 2, the previous page becomes PageNotAvailable and the others pass unchanged.
  const auto known = [](int number) { return number > 0 ? number : Models::Page::PageNotAvailable; };
  pages->Render(known(page->current()), known(page->prev()), known(page->next()));
  // Compares with the table before this one: the first filled table doesn't scroll, the one after
  // it does. The flag must be updated after the check, or the first would scroll too.
  if (hadStandings) TweenScrollToTop();
  hadStandings = !standings.entries().IsEmpty();
}

void HubView::TweenScrollToTop() {
  ScrollView& scroll = *ui->Scroll;
  // Ends a scroll still running from a quick page change, so that two tweens don't pull at the
  // same position.
  Tweens::Stop(scroll);
  Tweens::To(scroll, &ScrollView::Position, &ScrollView::SetPosition, Vector2{0, 1}, 0.5f)
      .SetEase(Ease::OutQuint);
}

// Either model triggers a full render from Standings. The numbers of the previous and next page
// are read at the tap, not at registration, so they belong to the table then on display.
void HubMediator::Init(const Value&) {
  const auto render = [this] { View->Render(Controller->Standings); };
  earlyListeners.Register(Controller->Overview, render).Register(Controller->Standings, render);
  listeners.Register(Signals->FirstPage, [this] { TurnTo(1); })
      .Register(Signals->PrevPage, [this] { TurnTo(Controller->Standings.page()->prev()); })
      .Register(Signals->NextPage, [this] { TurnTo(Controller->Standings.page()->next()); })
      .Register(Signals->SelectDivision,
                [this](const std::string& uid) { Controller->RequestStandings({.division = uid}); })
      .Register(Signals->SelectSeason, this, &HubMediator::OnSelectSeason)
      .Register(Signals->Reset, [this] { Controller->RequestStandings({}); })
      .Register(Signals->OpenRules, [this] { RulesService->OpenRules(); });
}

// Sends both requests without waiting for the first. The standings request names no division,
// season or page, just like Reset.
void HubMediator::Prepare() {
  Controller->RequestOverview();
  Controller->RequestStandings({});
}

// Repeats the division and season on display, so that paging stays within one table. A page of 0
// or less, as at either end of the table, sends nothing.
void HubMediator::TurnTo(int page) {
  const auto& shown = Controller->Standings;
  if (page > 0) Controller->RequestStandings({page, shown.division()->uid(), shown.season()->uid()});
}

// Keeps the division but drops the page, since a page number of one season says nothing about
// another. Choosing the season already on display sends no request.
void HubMediator::OnSelectSeason(const std::string& uid) {
  const auto& shown = Controller->Standings;
  if (uid != shown.season()->uid())
    Controller->RequestStandings({.division = shown.division()->uid(), .season = uid});
}

}  // namespace Divisions::Views
