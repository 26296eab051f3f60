/*
 * Plays a regular round back step by step. The mediator makes a Side for each team and hands both
 * to RegularRoundEvalView::Show, which chooses the effect and has each TeamView place its cards.
 * Play goes through the reveals, showing a change and then the new sums, until PerformResult shows
 * the outcome and a signal lets the mediator call RoundEvalReady. The sums come ready-made with
 * the reveals; nothing is added up here.
 */
#include "match/views/classic/dialogs/RegularRoundEval.h"

#include "core/services/ColorHelper.h"
#include "framework/logging/Logger.h"
#include "framework/queues/Q.h"
#include "framework/ui/ViewHelper.h"

namespace Match::Views::Classic::Dialogs::RegularRoundEval {

using Core::Models::CardValues;
using Core::Models::CardValueType;
using Qel::Queues::Q;
using Change = Models::RegularEvalReveal::Change;

namespace {

constexpr float SetupTimeout = 0.5f;   // before the first step
constexpr float RevealTimeout = 1.5f;  // of each step, and of the outcome
constexpr float StepTimeout = 1;       // into a step: its change goes, and the sums follow

// Empties the holder first, so callers have to take their refs anew from the object returned.
Object& Replace(Transform& holder, const std::shared_ptr<Template>& content) {
  Qel::UI::ViewHelper::EmptyTransform(holder);
  return Qel::UI::ViewHelper::AddChild(&holder, content);
}

}  // namespace

// A letter that is none of these three switches all the markers off.
void LetterMarkers::Mark(std::string_view letter) const {
  AttackMarker->SetActive(letter == CardValueType::ATTACK);
  GameControlMarker->SetActive(letter == CardValueType::GAME_CONTROL);
  DefenseMarker->SetActive(letter == CardValueType::DEFENSE);
}

void TeamPointsView::Init(std::string letter) {
  usedCardValueType = std::move(letter);
  ui->Mark(usedCardValueType);
  ui->SumLabel->SetColor(Core::Services::UI::ColorHelper::ColorForCardValueType(usedCardValueType));
  // Write rather than UpdatePoints, so that the reset to empty values doesn't make the label jump.
  Write(CardValues::Empty);
}

void TeamPointsView::UpdatePoints(const CardValues& sums) {
  const std::string before = ui->SumLabel->Text();
  Write(sums);
  // Only the sum of the team's own value type makes the label jump. If it stays at 7 while the
  // stars or the total change, they are written without a move.
  if (ui->SumLabel->Text() == before) return;
  Tweens::Scale(ui->SumLabel->GetTransform(), {1, 1, 1}, 0.3f).From({1.35f, 1.35f, 1}).SetEase(Ease::OutBack);
}

void TeamPointsView::Write(const CardValues& sums) {
  ui->SumLabel->SetText(std::to_string(sums.ForType(usedCardValueType)));
  ui->StarsLabel->SetText(std::to_string(sums.StarRating));
  ui->TotalLabel->SetText(std::to_string(sums.TotalSum));
}

void ChangeView::PostConstruct() { widget.emplace(*ui->Widget); }

void ChangeView::Show(Vector3 worldPosition, const Change& change) {
  GetTransform().SetPosition(worldPosition);
  for (const auto& label : ui->DefenseLabel) label->SetText(std::to_string(change.dsa.Defense));
  for (const auto& label : ui->AttackLabel) label->SetText(std::to_string(change.dsa.Attack));
  for (const auto& label : ui->GameControlLabel) label->SetText(std::to_string(change.dsa.GameControl));
  ui->Mark(change.hl);
  ui->Label->SetText(Reason(change));
  const auto changer = change.changer_card_id ? CardRepository->Get(*change.changer_card_id) : nullptr;
  // Also on when an id was given but the repository found no card for it.
  ui->WithoutCard->SetActive(!changer);
  widget->In(false);
  ui->CardImage->SetCard(changer);
}

// Takes the first that exists: a text for the type, the label of the card behind the change, or
// the bare type. A type of "x" is looked up as match.classic.eval.regular.reveal.x.
std::string ChangeView::Reason(const Change& change) const {
  const std::string key = "match.classic.eval.regular.reveal." + change.type;
  if (Babel->Has(key)) return Babel->Get(key);
  const auto changer = change.changer_card_id ? CardRepository->Get(*change.changer_card_id) : nullptr;
  return changer ? CardLocalizer->Label(changer.get()) : change.type;
}

void TeamView::PostConstruct() {
  userItem = ui->UserItem->AddView<Core::Views::Users::UserItemView>();
  points = ui->Points->AddView<TeamPointsView>();
  scored.emplace(*ui->Scored);
}

void TeamView::Init(const Side& side, const EvalSFXComponents& effect) {
  // Comes before Place, which reads it for the card's view.
  userUid = side.userUid;
  userItem->SetUser(side.user);
  points->Init(side.letter);
  scored->Out(true);
  const auto& ids = side.cardIds;
  // Without any cards a view is still placed, with the id -1, because PerformWon and PerformLost
  // use mainCard without a check.
  mainCard = Place(*ui->MainCard, effect, ids.empty() ? -1 : ids[0]);
  ui->ComboCard->GetObject().SetActive(ids.size() > 1);
  // Set to null when there is no second card, so that the last round's combo card isn't played
  // again. Cards after the second are not shown.
  comboCard = ids.size() > 1 ? Place(*ui->ComboCard, effect, ids[1]) : nullptr;
}

Ref<CardSFXView> TeamView::Place(Transform& slot, const EvalSFXComponents& effect, int cardId) {
  auto& placed = *Replace(slot, effect.CardSFX).Get<CardSFXMapping>();
  const Ref<CardSFXView> view = placed.AddView<CardSFXView>();
  placed.Card2D->AddView<Shared::Views::Card2D::Card2DView>()->UpdateView(userUid,
                                                                          CardRepository->Get(cardId));
  return view;
}

void TeamView::UpdatePoints(const std::optional<CardValues>& sums) {
  if (sums) points->UpdatePoints(*sums);
}

// Both cards play their win, but only the main card brings its decor.
void TeamView::PerformWon() {
  scored->In(false);
  mainCard->BuildWin(true)->Play();
  if (comboCard) comboCard->BuildWin(false)->Play();
}

void TeamView::PerformLost(bool flip) {
  mainCard->BuildLoose(flip, 0)->Play();
  // The extra time lets the combo card go after the main one, by as much as the mapping says.
  if (comboCard) comboCard->BuildLoose(flip, ui->comboCardAdditionalLooselTimeout)->Play();
}

// Falls back to the default entry when the type has none. The recursion goes one level deep at
// most, because a missing default throws. The reference points into the mapping's own list.
const EvalSFXComponents& RegularRoundEvalMapping::ResolveSFX(SFXType type) const {
  for (const auto& entry : EvalSFX)
    if (*entry.Name == type) return entry;
  if (type == SFXType::Default) throw std::logic_error("The round's dialog has no default effect");
  return ResolveSFX(SFXType::Default);
}

void RegularRoundEvalView::PostConstruct() {
  DialogView::PostConstruct();
  teamA = ui->TeamA->AddView<TeamView>();
  teamB = ui->TeamB->AddView<TeamView>();
  changeView = ui->Change->AddView<ChangeView>();
  draw.emplace(*ui->DrawWidget);
  tacticalFoul.emplace(*ui->TacticalFoul);
}

void RegularRoundEvalView::Show(std::shared_ptr<const Controllers::Classic::States::EvalRegular> round,
                                const Side& a, const Side& b) {
  // Stops the former playback before its teams are replaced. The new routine waits SetupTimeout
  // before it uses them, which leaves Show the time to fill them.
  Open(Play(round));
  // Kept in a member, because PerformEffects needs it again at the end for the sound.
  effectType = ChooseSFX(round->Result, a.cardIds, b.cardIds, *CardRepository);
  const auto& effect = ui->ResolveSFX(effectType);
  teamA->Init(a, effect);
  teamB->Init(b, effect);
  centerSFX = Replace(*ui->CenterSFXHolder, effect.CenterSFX).Get<Qel::Particles::Decors::Decor>();
  changeView->Hide(true);
  draw->Out(true);
  tacticalFoul->Out(true);
}

// Holds the round by shared pointer, so it lives as long as the routine does. Three reveals take
// 0.5 + 3 * 1.5 + 1.5 = 6.5 seconds until the signal.
Routine RegularRoundEvalView::Play(std::shared_ptr<const Controllers::Classic::States::EvalRegular> round) {
  const Qel::Logging::Logger logger("RoundEvalView");
  co_await Seconds(SetupTimeout);
  for (int index = 0;; ++index) {
    logger.Log("Asking for next reveal with index", index, "of", round->Reveals.Count());
    // The loop has no bound of its own: it ends at the first index that yields no reveal.
    const auto step = round->Reveals[index];
    if (!step) break;
    logger.Log([&] { return "NextReveal: " + step->ToString(); });
    if (step->change()) ShowChange(*step->change());
    co_await Seconds(StepTimeout);
    changeView->Hide(false);
    if (const auto* sums = step->sums_up_to()) {
      teamA->UpdatePoints(sums->team_a);
      teamB->UpdatePoints(sums->team_b);
    }
    co_await Seconds(RevealTimeout - StepTimeout);
  }
  logger.Log([&] { return "No next reveal, show result: " + round->Result.ToString(); });
  PerformResult(round->Result, round->Lead());
  co_await Seconds(RevealTimeout);
  AnimationDoneSignal.Dispatch();
}

void RegularRoundEvalView::ShowChange(const Change& change) {
  // Team B is only a guess when the owner isn't team A; the next line drops a change that belongs
  // to neither.
  const auto& team = change.belongs_to_user_id == teamA->UserUid() ? teamA : teamB;
  if (change.belongs_to_user_id != team->UserUid()) return;
  Sound->Effect().Play(Utils::Sound::Effect::Bing);
  changeView->Show(team->PositionForChangeView(), change);
}

void RegularRoundEvalView::PerformResult(const Models::RegularEvalResult& result, int lead) {
  // Comparing with true makes an unset flag count as no.
  const bool wasDraw = result.was_draw() == true, byStars = result.fallback_used() == true;
  ui->Draw->SetActive(wasDraw);
  ui->Fallback->SetActive(byStars);
  if (wasDraw || byStars) draw->In(false);
  // After a tactical foul the cards neither win nor lose, and the whistle and the text take the
  // place of the effects.
  if (!result.tactical_foul())
    return PerformEffects(result.team_a_won() == true, result.team_b_won() == true);
  Sound->Effect().Play(Utils::Sound::Effect::FieldPlayerCardPfiff);
  ui->TacticalFoulInfo->SetText(Localizer->TacticalFoulInfo(result, lead));
  tacticalFoul->In(false);
}

// Only team A asks for a turned dissolve, so the two sides part in opposite directions where the
// mapping allows it. With no winner both play their loss, and the centre effect and its sound are
// left out.
void RegularRoundEvalView::PerformEffects(bool aWon, bool bWon) {
  aWon ? teamA->PerformWon() : teamA->PerformLost(true);
  bWon ? teamB->PerformWon() : teamB->PerformLost(false);
  if (!aWon && !bWon) return;
  // The centre effect flies to the right as built, so it is mirrored when team B has won.
  centerSFX->HorizontalFlip(!aWon);
  centerSFX->Get<ClipPlayer>()->Play();
  centerSFX->Build()->Play();
  // The sound is looked up now and copied, so a later change of effectType can't alter it during
  // the wait.
  const auto sound = [this, effect = SoundOf(effectType)] { Sound->Effect().Play(effect); };
  Q::Script(Q::Timeout(ui->ResolveSFX(effectType).soundTimeout), Q::Delegation(lifetime, sound))->Play();
}

void RegularRoundEvalMediator::OnMatchReady() {
  ListenTo(GameController->States.RegularEval, [this] { Show(); }, [this] { View->Hide(); });
  listeners.Register(View->AnimationDoneSignal, [this] { GameController->Teller->RoundEvalReady(); });
}

void RegularRoundEvalMediator::Show() {
  const auto& round = GameController->States.RegularEval;
  const auto sideOf = [&](const Models::Team& team, std::string letter) {
    // The first player stands for the whole team: the user, the cards and the owner of a change
    // all go by this uid.
    const std::string uid = team.players().First()->user_uid();
    return Side{uid, GameController->Users.Find(uid), std::move(letter), round->Setup.CardIdsFor(uid)};
  };
  View->Show(round, sideOf(*GameController->Teams.TeamA, round->Setup.team_a_used_aod()),
             sideOf(*GameController->Teams.TeamB, round->Setup.team_b_used_aod()));
}

}  // namespace Match::Views::Classic::Dialogs::RegularRoundEval
