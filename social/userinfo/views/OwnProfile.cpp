/*
 * Shows the user's own profile: details, a card for each season, and the ways to the emblem editor
 * and the season lists. Render stores the seasons and refreshes the cards that exist, while Update
 * adds the lacking ones one by one. A click on a card's list goes through OwnProfileView to the
 * mediator, which fetches the first page; the popup then opens by itself when that page arrives.
 * The onboarding tour waits until the screen has finished its transition, the answer has come and
 * all cards are there.
 */
#include "social/userinfo/views/OwnProfile.h"

#include "framework/ui/UIHelper.h"
#include "framework/ui/ViewHelper.h"

namespace UserInfo::Views::OwnProfile {

using Models::DetailItemType;
using Models::SeasonInfo;

void SeasonView::PostConstruct() {
  classicLevelView = ui->LevelClassic->AddView<Core::Views::Users::UserLevelView>();
  secondModeLevelView = ui->LevelSecondMode->AddView<Core::Views::Users::UserLevelView>();
  for (const ListButton& list : ListButtons()) {
    // Only the kind is captured, by value, since the array from ListButtons is gone after the
    // loop. The season is read at the click, because a card can be given another one.
    UIHelper::DetectClick(list.button, {lifetime, [this, kind = list.kind] {
                                          if (seasonInfo) OpenListSignal.Dispatch(kind, seasonInfo);
                                        }});
  }
}

// One table for both wiring and drawing: kind, button, number, the start of the caption's key, and
// the getter of the count. The order matters, as Render pairs the entries with the Captions by
// position.
std::array<SeasonView::ListButton, 4> SeasonView::ListButtons() const {
  using enum DetailItemType;
  return {{{Achievement, *ui->AchievementsButton, *ui->AchievementsText, "profile.season.achievements.",
            &SeasonInfo::num_achievements},
           {PlayedMatch, *ui->MatchesButton, *ui->MatchesText, "profile.season.matches.",
            &SeasonInfo::num_played_matches},
           {EnteredCode, *ui->EnteredCodesButton, *ui->EnteredCodesText, "profile.season.codes.",
            &SeasonInfo::num_entered_codes},
           {CompletedDailyTask, *ui->DailyTasksButton, *ui->DailyTasksText, "profile.season.daily_tasks.",
            &SeasonInfo::num_completed_daily_tasks}}};
}

void SeasonView::Render(std::shared_ptr<SeasonInfo> info) {
  seasonInfo = std::move(info);
  // A card without a season hides, and appears again when it gets one.
  GetObject().SetActive(seasonInfo != nullptr);
  if (!seasonInfo) return;
  RenderBadges();
  ui->TitleText->SetText(seasonInfo->label());
  ui->SubtitleText->SetText(seasonInfo->timespan());
  // Moves along with the loop below, so there must be at least as many captions as list buttons.
  auto caption = ui->Captions.begin();
  for (const ListButton& list : ListButtons()) {
    // Calls the getter that the table entry points to.
    const int count = (*seasonInfo.*list.count)();
    list.text.SetText(TypeLocalizer->HumanNumber(count));
    (*caption++)->SetText(Babel->Get(list.caption + std::string(count == 1 ? "one" : "count")));
    // A list without items loses its button, so it can't be opened. The caption key ends in "one"
    // for a count of 1 and in "count" for all others: 1 match gives "profile.season.matches.one",
    // 5 give "profile.season.matches.count".
    list.button.GetObject().SetActive(count > 0);
  }
}

// Expects seasonInfo to be set; Render calls it after its null check.
void SeasonView::RenderBadges() {
  const SeasonInfo& season = *seasonInfo;
  const auto crowns = season.finished_with_crown();
  ui->CrownClassic->SetActive(crowns->classic());
  ui->CrownEvolution->SetActive(crowns->evolution());
  ui->CrownHeadToHead->SetActive(crowns->head_to_head());
  ui->CrownReality->SetActive(crowns->reality());

  // The second mode comes from the current configuration, not from the season, so all cards show
  // the same one. A mode that isn't in the chain gives NotAvailable as its level.
  const std::string second = SecondGameMode(GameConfigController->Config());
  const int secondLevel = second == "evolution"      ? season.reached_level_evo()
                          : second == "reality"      ? season.reached_level_reality()
                          : second == "head_to_head" ? season.reached_level_h2h()
                                                     : Models::NotAvailable;
  classicLevelView->Render(season.reached_level_classic(), ClassicMode,
                           season.reached_division_icon_classic());
  secondModeLevelView->Render(secondLevel, second, {});
}

void OwnProfileView::Init() {
  ui->BrivantorToken->AddView<Core::Views::BrivantorToken::BrivantorTokenView>();
  // The configuration decides whether the token shows; the view is added either way.
  ui->BrivantorToken->SetActiveSelf(BootConfigController->Config().features()->profile_brivantor_token());
  detailsView = ui->UserDetails->AddView<UserDetailsView>();
  popupView = ui->DetailItemsPopup->AddView<DetailsPopupView>();
  ui->Onboarding->AddView<OnboardingView>();
  UIHelper::DetectClick(*ui->EditEmblemButton, {lifetime, EditEmblemSignal});
}

void OwnProfileView::Render(const Models::UserProfileHubInfo& info) {
  detailsView->Render(*info.details());
  seasons = info.seasons();
  // Exactly one season means that there are none before it.
  ui->NoPastSeasons->SetActive(seasons.Count() == 1);
  // Existing cards are drawn again with the new data, and those beyond the number of seasons hide.
  // Update makes the missing ones.
  for (int i = 0; i < std::ssize(seasonViews); ++i) RenderSeason(i);
}

// Adds one card in each frame. All seasons of a long career at once would make the slide-in stutter.
void OwnProfileView::Update() {
  // The number of cards is also the index of the next one, read before the card is added.
  const int index = static_cast<int>(seasonViews.size());
  if (index >= seasons.Count()) return;
  Object& card = Qel::UI::ViewHelper::AddChild(ui->SeasonHolder.Get(), ui->SeasonPrefab);
  seasonViews.push_back(card.Add<SeasonView>());
  seasonViews.back()->OpenListSignal.AddListener(lifetime, this, &OwnProfileView::OpenList);
  // Draws the new card at once, from the seasons that Render stored.
  RenderSeason(index);
}

// The cards run against the order of the seasons: with 5 seasons, card 0 shows index 4 and card 4
// shows index 0. A card with no season left gets null and hides.
void OwnProfileView::RenderSeason(int card) {
  seasonViews[card]->Render(card < seasons.Count() ? seasons[seasons.Count() - 1 - card] : nullptr);
}

// The season can be dereferenced, because SeasonView dispatches only when it has one. The label
// goes straight to the popup, since the request carries just the season's uid.
void OwnProfileView::OpenList(DetailItemType kind, const std::shared_ptr<SeasonInfo>& season) {
  OpenDetailsSignal.Dispatch(kind, season->season_uid());
  popupView->EntitleSignal.Dispatch(kind, season->label());
}

void OwnProfileMediator::Init(const Value&) {
  earlyListeners.Register(Controller->HubInfo(), this, &OwnProfileMediator::Redraw);
  listeners.Register(View->EditEmblemSignal, this, &OwnProfileMediator::EditEmblem)
      .Register(View->OpenDetailsSignal, this, &OwnProfileMediator::OpenList)
      .Register(View->CompleteProfileSignal, [this] { Switcher->To("StartConnect"); });
}

// The popup opens when the page has come.
void OwnProfileMediator::OpenList(DetailItemType kind, const std::string& seasonUid) {
  // The list is found by the kind of its page object, so that kind has to be known before a page
  // is fetched. Nothing is shown here: DetailsPopupMediator listens to the same lists.
  for (Controllers::IGetItemsController* list : Lists->All())
    if (list->ItemsOnPage().ItemType() == kind) list->FetchPage(seasonUid, 1);
}

// The tour goes on at home, so that is where the way back from the editor leads.
void OwnProfileMediator::EditEmblem() {
  OnboardingController->NeedMainMenuOnboarding() ? Switcher->ForgetAndTo("EditEmblem")
                                                 : Switcher->To("EditEmblem");
}

// The answer and the end of the transition can come in either order. The flag remembers an early
// answer, and the coroutine waits for a late one.
void OnboardingMediator::ListenForStart() {
  earlyListeners.Register(Controller->HubInfo(), [this] { isAnswered = true; })
      .Register(Switcher->Signals.ToFinish, [this] { pause = Run(StartWhenComplete()); });
}

// The tour freezes only what is there when it begins, and the seasons' buttons come with the answer.
Routine OnboardingMediator::StartWhenComplete() {
  // The onboarding object has to lie below the profile view, whose cards are checked in each
  // frame.
  const auto& screen = *GetObject().GetInParents<OwnProfileView>();
  while (!isAnswered || !screen.HasAllCards()) co_await NextFrame();
  pause = {};
  // Must follow the wait: cards added later would not be included.
  interactability.DeactivateScrollElements();
  ShowOnce(Onboarding::Phases::PhaseManagerIDs::UserInfo,
           {.Title = Babel->Get("profile.onboarding.edit_emblem.title"),
            .Instruction = Babel->Get("profile.onboarding.edit_emblem.instruction"),
            .Gravity = Onboarding::Views::Gravity::Bottom,
            .WithSkip = true,
            .Target = "edit_emblem_button"},
           "EditEmplem");
}

}  // namespace UserInfo::Views::OwnProfile
