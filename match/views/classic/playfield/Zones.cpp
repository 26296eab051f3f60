/*
 * Shows the player where a card may go: the zones for picking and for dropping, the slots of the
 * line-up, the highlights, and the footballs that run from a held card to its zone. Each view
 * works out what to show from the state it is given. The pick zone and the hint share the
 * conditions at the top, so they agree on which card may be picked. Only the footballs move
 * between renders, in LateUpdate.
 */
#include "match/views/classic/playfield/Zones.h"

#include "base/Maths.h"
#include "core/config/AppConfig.h"
#include "engine/runtime/Runtime.h"
#include "framework/ui/UIHelper.h"
#include "match/views/classic/helpers/CardsState.h"
#include "match/views/classic/helpers/ParticlesHelper.h"

namespace Match::Views::Classic::Playfield {

using namespace Helpers::CardsState;
using Stores::CardState;
using Stores::GameState;
using Stores::SlotInfo;

namespace {

constexpr float ZoneFade = 0.2f, HighlightFade = 0.3f;

// A pending substitution suspends the pick, although the state still reports one.
bool IsPickingCard(const GameState& state) {
  return state.PickCard.IsPicking && !state.Substitute.IsPending();
}
bool IsPickZoneOpen(const GameState& state) {
  return IsPickingCard(state) || state.PickPenaltyShooter.IsPicking;
}

// While a card is to be picked, active slots count. Penalty shooters count only if no such pick is
// open.
bool MayBePicked(const GameState& state, const SlotInfo* slot) {
  return IsPickingCard(state) ? IsActiveSlot(slot)
                              : state.PickPenaltyShooter.IsPicking && IsPenaltyShooterSlot(slot);
}

const SlotInfo* SlotWith(const GameState& state, CardState wanted) {
  // A slot may be empty, so its card is tested before the card's state is read.
  return state.FindSlot([wanted](const SlotInfo& slot) { return slot.Card && slot.Card->State == wanted; });
}

void Show(const Fields<ParticleSystem>& particles, bool shows) {
  using namespace Helpers::ParticlesHelper;
  shows ? ShowAndPrewarmParticles(particles) : HideParticles(particles);
}

}  // namespace

// Brings collider, highlight and particles into line with a default state, whatever the template
// has set.
void PickCardZoneView::PostConstruct() { Render({}); }

void PickCardZoneView::Render(const GameState& state) {
  const SlotInfo* held = FocusedOrFollowingSlot(state);
  // With no card in hand the zone shows whenever a pick is open. With one in hand it shows only if
  // this card may be picked, and only then do the particles run.
  const bool shows = held ? MayBePicked(state, held) : IsPickZoneOpen(state);
  ui->Collider->SetEnabled(shows);
  ui->Highlight->SetActive(shows);
  Show(ui->Particles, shows && held);
}

void DropCardZoneView::PostConstruct() {
  images.emplace(*ui->Images, ZoneFade, ZoneFade);
  // The click only raises the signal. The own half listens to it and dispatches the action.
  UIHelper::DetectClick(*ui->AbortSubstitution, {lifetime, AbortSignal});
  Render({});
}

void DropCardZoneView::Render(const GameState& state) {
  // The zone stays visible while the card is over the other zone, because by keys it is always over one.
  const bool shows = state.Substitute.IsPickingOut() && IsPickingCard(state) && IsActiveSlot(HeldSlot(state));
  ui->Collider->SetEnabled(shows);
  images->Set(shows);
  Show(ui->Particles, shows);
  // The button belongs to the second step, in which a substitute comes on. By then the zone
  // itself, which serves the first step, is closed.
  ui->AbortSubstitution->GetObject().SetActive(state.Substitute.IsPickingIn());
}

bool DropCardZoneView::IsFreeFor(int slot) const {
  // The test gets a slot that carries just the number, so it can judge by nothing else.
  const SlotInfo info{slot};
  return IsActiveSlot(&info);
}

void PickableSlotView::PostConstruct() {
  image.emplace(*ui->Image, ZoneFade, ZoneFade);
  ui->Collider->SetEnabled(false);
}

void PickableSlotView::Render(const GameState& state) {
  const Stores::SlotState now = state.GetSlot(ui->Index()).State;
  // The collider is on in every state but Passive, while the image is reserved for Active. A slot
  // in a state between them can be hit without being highlighted.
  ui->Collider->SetEnabled(now != Stores::SlotState::Passive);
  image->Set(now == Stores::SlotState::Active);
}

void PlaceMovingCardHintView::PostConstruct() { GetObject().SetActive(false); }

void PlaceMovingCardHintView::Render(const GameState& state, const Cards::CardViewPool& pool) {
  const SlotInfo* slot = SlotWith(state, CardState::Following);
  const bool isForPick = IsPickZoneOpen(state);
  // An open pick decides alone. Otherwise the hint leads to the drop zone, while a player is to be
  // taken off.
  const bool hasWay = isForPick ? MayBePicked(state, slot) : slot && state.Substitute.IsPickingOut();
  // The slot's card is read only if there is a way, which in the substitution case includes the
  // test for a slot.
  const Ref<Cards::CardView> view = hasWay ? pool.Find(state.Player, *slot->Card) : nullptr;
  // Cleared when no view is found, so that LateUpdate doesn't go on from the position of an
  // earlier card.
  origin = view ? &view->HintOrigin() : nullptr;
  target = isForPick ? ui->PickCardTarget.Get() : ui->DropCardTarget.Get();
  GetObject().SetActive(static_cast<bool>(view));
}

// They grow out of the card, hop highest half-way, and shrink into the zone.
void PlaceMovingCardHintView::LateUpdate() {
  constexpr float WaysPerSecond = 0.3f, DegreesPerSecond = 35, Growth = 6, MinSize = 0.5f, Hop = 0.06f;
  if (!origin) return;
  const double time = Runtime::Current().clock.Time();
  const Vector3 way = target->Position() - origin->Position();
  const float total = way.Length();
  const Quaternion spin =
      Quaternion::About(Vector3::Forward, -DegreesPerSecond * Runtime::Current().clock.Delta());
  const int count = ui->Footballs.Count();
  for (int i = 0; i < count; ++i) {
    // Spreads the footballs evenly over the way: four of them start at 0.25, 0.5, 0.75 and 0. At
    // 0.3 ways per second one needs a little over three seconds, and then begins again at the
    // card.
    const auto phase = static_cast<float>(std::fmod((i + 1.0) / count + WaysPerSecond * time, 1));
    // The distance to the nearer end, less a margin in which the football has no size. For a total
    // of 1 and a phase of 0.5 it is min(0.45, 0.4) = 0.4, which gives the full size, as 6 * 0.4 is
    // clamped to 1, and a hop of 0.8 * 0.06 = 0.048.
    const float edge = std::min((1 - phase) * total - 0.05f, phase * total - 0.1f);
    // A way of length 0 makes the edge negative, and so never gets to the division.
    const float share = edge > 0 ? edge / total : 0;
    const float size = std::max(total, MinSize) * Clamp01(Growth * share);
    Object& football = *ui->Footballs[i];
    football.transform.SetPosition(origin->Position() + way * phase);
    football.transform.SetLocalScale({size, size, size});
    // Hop and spin are applied to the child, because the football's own position is set anew from
    // the way in each frame.
    Transform& picture = football.Children().front()->transform;
    picture.SetLocalPosition({0, Clamp01(2 * share) * Hop, 0});
    picture.SetLocalRotation(picture.LocalRotation() * spin);
  }
}

void HighlightFieldsView::PostConstruct() {
  playfield.emplace(*ui->PlayfieldHighlight, HighlightFade, HighlightFade);
  bench.emplace(*ui->SubstitutionFieldHighlight, HighlightFade, HighlightFade);
}

void HighlightFieldsView::Render(const GameState& state) {
  constexpr float TimeOffset = 1;
  const bool isPickingIn = state.Substitute.IsPickingIn();
  bench->Set(isPickingIn);
  // The highlights follow the bench in order: the first belongs to the slot Minimum, the third to
  // Minimum + 2.
  for (int i = 0; i < ui->SingleHighlights.Count(); ++i)
    ui->SingleHighlights[i]->SetActive(isPickingIn &&
                                       state.MayComeOn(AppConfig::Lineup::SubstituteSlots.Minimum + i));

  // A start that is still waiting belongs to an earlier state, and would switch the highlight on
  // even if it is no longer wanted.
  if (pending) pending->Abort();
  const bool isWanted =
      (state.PickCard.IsPicking || state.PickPenaltyShooter.IsPicking) && !isPickingIn && !HeldSlot(state);
  // The flag is tested last, so the one delay is used up only when the highlight is really about
  // to appear. Without it, the highlight is set at once.
  if (isWanted && !playfield->IsIn() && std::exchange(useTimeOffset, false))
    pending = Timing->After(lifetime, TimeOffset, [this] { playfield->Set(true); });
  else
    playfield->Set(isWanted);
}

}  // namespace Match::Views::Classic::Playfield
