/*
 * Plays the opening of one pack, from the wrapped pack to the row of cards and out again.
 * `ReceivePack` loads the artwork, lays out the cards and then either runs `Opening` or waits for
 * a tap that leads to `OpenByClick`. `Opening` raises signals at timed moments, and the mediator
 * turns them back into calls on the view, which let the cards out and unlock the controls. `End`
 * sends the cards back, clears the view and raises `FinishedSignal`. The row's geometry all
 * derives from the window's width and the number of cards, and `scrolled` keeps the place when the
 * window changes.
 */
#include "shop/packopening/PackOpeningView.h"

#include "base/Maths.h"
#include "core/models/CardRenderInfo.h"
#include "engine/render/Screen.h"
#include "engine/runtime/Runtime.h"
#include "engine/ui/KeyboardFocus.h"
#include "framework/animation/AnimatorCrossFade.h"
#include "framework/queues/Q.h"
#include "framework/ui/UIHelper.h"
#include "framework/ui/ViewHelper.h"
#include "framework/vibration/StandartVibration.h"

namespace PackOpening::Views {

using Qel::Queues::Q;
using Qel::Queues::Step;

namespace {

constexpr int AnimateOutOfPackCardCount = 10, CardsOutOfScreenForCleanup = 10, WobbleLayer = 1,
              ClickLayer = 2;
constexpr float WaitForCardJumpOutDuration = 0.05f, WobbleTransition = 0.2f, ScrollRectangleHeight = 1150;
constexpr float ScrollDecelrationRate = 0.01f;

// The card renderer's frames 1 to 3 are silver, gold and prism.
bool IsFoil(const Core::Models::CardRenderInfo& card) {
  return card.ComposedSetup >= 1 && card.ComposedSetup <= 3;
}

// Restarts the clip, because the last pack may have left the animator in this state.
Step Clip(Animator& animator, const char* state, int layer = 0, float fade = 0) {
  return std::make_shared<Qel::Animation::AnimatorCrossFade>(&animator, state, fade, layer, true);
}

// Leaves x alone, because `PlaceRow` moves the holder along x as the row scrolls.
void SetHeight(Transform& transform, float y) {
  transform.SetAnchoredPosition({transform.AnchoredPosition().x, y});
}

void ShowArrow(Button& arrow, bool isShown) {
  if (isShown) arrow.GetObject().SetActive(true);  // its animator switches it off
  arrow.Get<Animator>()->SetBool("active", isShown);
}

}  // namespace

void PackCardView::Init(IPackCard card, int index, int count, bool jumpsOut) {
  packCard = card;
  cardView = ui->ClassicCard->AddView<::Shared::Views::DialogCard::Classic::ClassicCardView>();
  ui->Foil->SetActive(IsFoil(Core::Models::CardRenderInfo(CardRepository->Get(card.CardId))));
  ui->AmountLabel->SetText(TypeLocalizer->HumanNumber(card.Amount));
  ui->AmountHolder->SetActive(card.Amount > 1);
  ui->BurnForLabel->SetText(TypeLocalizer->HumanNumber(card.BurnedFor));
  ui->BurnForHolder->SetActive(card.BurnedFor > 0);
  // The clip reports its moments by name: "turns" plays the sound, and any other one ends the
  // flight, after which `Update` holds the card at its place in the row.
  ui->CardAnimator->Called.AddListener(lifetime, [this, index](const std::string& moment) {
    constexpr int FlipSounds = 5;  // a long row begins again with the first, which has ended by then
    if (moment == "turns")
      Sound->Effect().Play(Utils::Sound::Effect::CardFlipOver, index % FlipSounds);
    else
      isAnimating = false;
  });
  // The first and the last card get an empty callback on their outer side, so paging stops there.
  const auto turnTo = [&](int other) {
    if (other < 0 || other >= count) return Callback<>();
    return Callback<>(lifetime,
                      [this, other, index] { Signals->SwitchLightbox.Dispatch(other, other > index); });
  };
  ui->ClassicCard->CardOverlay->WithPagination(turnTo(index - 1), turnTo(index + 1));
  isAnimating = jumpsOut;
  // Switched off first because `SetShown` does nothing when the state already matches. A jumping
  // card then loads its picture, while the others stay hidden without one and ignore the trigger
  // below.
  GetObject().SetActive(false);
  SetShown(jumpsOut);
  Trigger("startJumpOut");
}

void PackCardView::Stand(float inPack, float inRow, float scale) {
  GetTransform().SetLocalScale({scale, scale, 1});
  start = inPack;
  final = inRow;
  // Puts the card in place at once instead of a frame later.
  Update();
}

void PackCardView::SetShown(bool isShown) {
  // `OnScrolled` calls this for each card on each move, so an unchanged state must not load or
  // clear the picture again.
  if (isShown == GetObject().ActiveSelf()) return;
  GetObject().SetActive(isShown);
  isShown ? cardView->Show(CardRepository->Get(packCard.CardId)) : cardView->Clear();
}

void PackCardView::Trigger(const char* name) {
  if (GetObject().ActiveSelf()) ui->CardAnimator->SetTrigger(name);
}

// The row may have scrolled since the cards came out, so the pack's place on the holder is given
// anew. The index starts at 1 to keep the card in the row until the clip takes it down to 0.
void PackCardView::JumpBack(float toPack) {
  start = toPack;
  ui->animationIndex = 1;
  isAnimating = true;
  Trigger("jumpBack");
}

// Quick paging may be ahead of the row.
void PackCardView::OpenLightbox() {
  SetShown(true);
  Trigger("outOfPack");
  ui->ClassicCard->CardOverlay->Open();
}

void PackCardView::Update() {
  // With `start` 0, `final` 588 and an index of 0.25 the card stands at 147. The clamp keeps a
  // clip that overshoots from carrying it past either end.
  const float x = isAnimating ? std::lerp(start, final, std::clamp<float>(ui->animationIndex, 0, 1)) : final;
  if (GetTransform().AnchoredPosition().x != x) GetTransform().SetAnchoredPosition({x, 0});
}

void PackOpeningView::PostConstruct() {
  UIHelper::DetectClick(*ui->PackButton, {lifetime, Signals->OpenPackSignal});
  UIHelper::DetectClick(*ui->ContinueButton, {lifetime, Signals->ContinueSignal});
  UIHelper::DetectClick(*ui->PaginationButtonLeft, {lifetime, [this] { TurnRow(-PageSize()); }});
  UIHelper::DetectClick(*ui->PaginationButtonRight, {lifetime, [this] { TurnRow(PageSize()); }});
  ui->CardsScrollRectangle->decelerationRate = ScrollDecelrationRate;
  ui->CardsScrollRectangle->Moved.AddListener(lifetime, [this](Vector2 place) { OnScrolled(place.x); });
  Runtime::Current().System<Screen>().OnResize(lifetime, [this] { PlaceRow(); });
  ui->PackButtonBackdrop->SetActive(false);
  AllowInteraction(false);
  GetObject().SetActive(false);
}

void PackOpeningView::SetPosition(VerticalPositions::Positions position) {
  const bool isCentred = position == VerticalPositions::Positions::Center;
  SetHeight(*ui->Pack, isCentred ? -16 : -24);
  SetHeight(ui->PackButton->GetTransform(), isCentred ? -26 : -130);
  SetHeight(*ui->CardsHolder, isCentred ? 30 : -60);
}

// The object is activated before any clip plays on it. The backdrop fades in at once, while the
// pack itself waits for its artwork.
void PackOpeningView::ReceivePack(IPackOpening info) {
  pack = std::move(info);
  GetObject().SetActive(true);
  Runtime::Current().System<KeyboardFocus>().Lead(ui->ContinueButton->GetObject());
  Clip(*ui->CanvasAnimation, "Backdrop_In")->Play();
  // Runs while the pack animator is still in "In", which is how `AllowInteraction` knows that
  // there is no row to move yet. The wobble has its own layer and goes on until `OpenByClick`
  // stops it.
  const auto awaitTap = [this] {
    AllowInteraction(true);
    ui->PackButtonBackdrop->SetActive(true);
    ui->PackHint->CrossFade("Later", 0, 0, true);
    ui->PackAnimation->CrossFade("Wobble", 0, WobbleLayer);
  };
  Q::Script(LoadArtwork(),
            Q::Parallel(Q::Script(Q::Yielding(EndOfFrame()), Q::Delegation(lifetime, [this] { LayOut(); })),
                        Clip(*ui->PackAnimation, "In"),
                        Q::Script(Clip(*ui->DecorAnimation, "Default"), ui->ShineDecor->Build())),
            pack.ClickToOpen ? Step(Q::Delegation(lifetime, awaitTap)) : Opening(ui->NoClick))
      ->Play();
}

Step PackOpeningView::LoadArtwork() {
  const auto show = [this](const std::shared_ptr<Texture>& artwork) {
    for (const Ref<Poster>& face : ui->PackRenderers) {
      face->SetTexture(artwork);
      face->SetEnabled(artwork != nullptr);
    }
  };
  // Both outcomes call `done`, otherwise the script in `ReceivePack` would never go on. The faces
  // are switched off while loading, so the last pack's artwork cannot show, and a failed request
  // falls back to `PackDefault`.
  return Q::Task(lifetime, [this, show](auto done) {
    show(nullptr);
    AssetManager->Request<Texture>("virtual_packs/" + pack.PackType)
        .Then(
            lifetime,
            [show, done](const std::shared_ptr<Texture>& artwork) {
              show(artwork);
              done();
            },
            [this, show, done](const std::exception& error) {
              Log::Error(error.what());
              show(ui->PackDefault);
              done();
            });
  });
}

void PackOpeningView::LayOut() {
  const int count = static_cast<int>(pack.Cards.size());
  const float width = CanvasWidth();
  // Counts the cards that fly out visibly; the rest appear by scrolling. With cards 560 wide, ten
  // of them take 224 + 560 + 9 * 588 = 6076, so a narrower window lets ten jump. A window of 7000
  // lets 13 jump, which is 12.5 rounded up.
  const int jumping = width < RowWidth(AnimateOutOfPackCardCount)
                          ? AnimateOutOfPackCardCount
                          : static_cast<int>(std::ceil(width / ui->CardWidth));
  ui->CardsScrollRectangle->velocity = {};
  // The next scroll starts a new measure for the memory cleanup.
  memCleanPoint.reset();
  DestroyCards();
  PackCards.resize(count);
  for (int i = count - 1; i >= 0; --i) {  // the first lies on top
    PackCards[i] = Template::Copy(ui->CardPrefab, &ui->CardsHolder->GetObject()).Add<PackCardView>();
    PackCards[i]->Init(pack.Cards[i], i, count, i < jumping);
  }
  // Set before `PlaceRow`, which reads it to place the holder. That call also needs every card to
  // exist.
  scrolled = 0;
  PlaceRow();
}

int PackOpeningView::PageSize() const {
  // A row of n cards is 0.35 + 1.05 * n card widths wide, and this solves it for n. A window of
  // 1920 gives (3.43 - 0.35) / 1.05 = 2.93, so three cards. Taking off 0.05 before rounding up
  // keeps a tiny excess from adding a card.
  const float cards = (CanvasWidth() / ui->CardWidth - 0.35f) / 1.05f;  // as `RowWidth` counts
  return std::max(1, static_cast<int>(std::ceil(cards - 0.05f)));
}

float PackOpeningView::CardWidth() const {
  constexpr float LeastScale = 0.57f;  // at which a whole pack is still shown at once
  const auto toShow = [this](std::size_t cards) {
    return std::min(ui->CardWidth.Get(), CanvasWidth() / (0.35f + 1.05f * static_cast<float>(cards)));
  };
  // Tries to fit the whole pack first. In a window of 1920, five cards come out 343 wide, above
  // the least width of 319, and are all shown. Six would be 289 wide, so the cards are sized for a
  // page of three instead, 549 each, and the row scrolls.
  const float all = toShow(PackCards.size());
  return all >= LeastScale * ui->CardWidth ? all : toShow(PageSize());
}

float PackOpeningView::RowWidth(int cards) const {
  // A border at each end, one card, and a pitch for each further card. An empty pack has no width.
  return cards ? 2 * Border() + CardWidth() + Pitch() * (cards - 1.0f) : 0;
}

// In the window as it is now: its shape may change while a pack is open.
void PackOpeningView::PlaceRow() {
  const float width = CanvasWidth();
  layoutWidth = RowWidth(static_cast<int>(PackCards.size()));
  Transform& holder = *ui->CardsHolder;
  holder.SetSizeDelta({std::max(layoutWidth, width), ScrollRectangleHeight});
  // The holder's x counts from the window's centre, so -width / 2 puts its left edge on the
  // window's. Must come before the loop, because `InPack` reads this position.
  holder.SetAnchoredPosition(
      {-width / 2 - scrolled * std::max(layoutWidth - width, 0.0f), holder.AnchoredPosition().y});
  // Centres a row that is narrower than the window. One card of 560 in a window of 1920 has a row
  // of 784, so it stands at 568 + 112 + 280 = 960, the middle.
  float place = std::max(width - layoutWidth, 0.0f) / 2 + Border() + CardWidth() / 2;
  for (const Ref<PackCardView>& card : PackCards) {
    card->Stand(InPack(), place, CardWidth() / ui->CardWidth);
    place += Pitch();
  }
}

Step PackOpeningView::Opening(Vector3 timeouts) {
  const auto raise = [this](Signal<> PackOpeningSignals::* signal) {
    return Q::Delegation(lifetime, [this, signal] { ((*Signals).*signal).Dispatch(); });
  };
  const auto tear = [this] {
    Qel::Vibration::StandartVibration::Vibrate();
    Sound->Effect().Play(Utils::Sound::Effect::HandCardDestroyBasic);
  };
  // The three timeouts run side by side from the same start. `PackOpenedSignal` waits for the
  // longest branch and then for `CardsOutDuration`, so the controls unlock after the cards have
  // been let out. `CardsVisibleSignal` precedes the "Open" clip, so that the cards are already
  // behind the pack when it tears.
  return Q::Script(
      Q::Parallel(Q::Script(Q::Timeout(timeouts.x), Q::Delegation(lifetime, tear),
                            raise(&PackOpeningSignals::CardsVisibleSignal), Clip(*ui->PackAnimation, "Open")),
                  Q::Script(Q::Timeout(timeouts.y), raise(&PackOpeningSignals::CardsOutSignal)),
                  Q::Script(Q::Timeout(timeouts.z), Clip(*ui->DecorAnimation, "Shine_Out"))),
      Q::Timeout(ui->CardsOutDuration), raise(&PackOpeningSignals::PackOpenedSignal),
      Clip(*ui->CanvasAnimation, "Action_Bar_In"));
}

void PackOpeningView::OpenByClick() {
  Q::Parallel(Clip(*ui->PackAnimation, "Click", ClickLayer), Opening(ui->ByClick),
              Clip(*ui->PackAnimation, "Wobble_Stop", WobbleLayer, WobbleTransition))
      ->Play();
  // Locks the controls again until `PackOpenedSignal`.
  AllowInteraction(false);
  ui->PackButtonBackdrop->SetActive(false);
}

void PackOpeningView::ShowCardsBehindPack() {
  for (const Ref<PackCardView>& card : PackCards) card->Trigger("visibleBehindPack");
}

Routine PackOpeningView::JumpOut() {
  for (std::size_t i = 0; i < PackCards.size(); ++i) {
    PackCards[i]->Trigger("jumpOut");
    // The first ten cards leave 0.05 seconds apart, half a second in all. Those after them are
    // triggered together, and hidden ones ignore it.
    if (i < AnimateOutOfPackCardCount) co_await Seconds(WaitForCardJumpOutDuration);
  }
}

// A pack that waits for its tap has no row to move yet.
void PackOpeningView::AllowInteraction(bool isAllowed) {
  const bool hasRow = isAllowed && !ui->PackAnimation->IsCurrent("In");
  ui->Backdrop->SetActive(!isAllowed);
  ui->CardsScrollRectangle->SetEnabled(hasRow);
  ui->ContinueButton->SetInteractable(isAllowed);
  // The row opens at its left end, so this arrow stays off until `OnScrolled` finds something to
  // the left.
  ShowArrow(*ui->PaginationButtonLeft, false);
  ShowArrow(*ui->PaginationButtonRight, hasRow && Scrolls());
}

void PackOpeningView::OnScrolled(float share) {
  // The share can run past the ends while the row springs back, and `PlaceRow` needs 0 to 1.
  scrolled = Clamp01(share);
  // The window's left edge, measured on the holder.
  const float left = -ui->CardsHolder->AnchoredPosition().x - CanvasWidth() / 2;
  for (const Ref<PackCardView>& card : PackCards) {
    const float x = card->GetTransform().AnchoredPosition().x - left;
    // One pitch of margin on each side, so that a picture is there before its card slides in. With
    // a pitch of 576 and a window of 1920, centres from -576 to 2496 are shown.
    card->SetShown(x > -Pitch() && x < CanvasWidth() + Pitch());
    // A card that was hidden took no earlier trigger, so it is sent straight to its state in the
    // row.
    card->Trigger("outOfPack");
  }
  ShowArrow(*ui->PaginationButtonLeft, Scrolls() && share > 0.001f);
  ShowArrow(*ui->PaginationButtonRight, Scrolls() && share < 0.999f);
  if (!Scrolls()) return;
  // Asks for a cleanup after ten pitches in either direction, then measures afresh from here. With
  // no point set yet the distance is 0.
  if (std::abs(left - memCleanPoint.value_or(left)) >= Pitch() * CardsOutOfScreenForCleanup) {
    memCleanPoint.reset();
    Signals->CleanMemory.Dispatch();
  }
  if (!memCleanPoint) memCleanPoint = left;
}

// Adds to the way that the last turn still has to go, so that quick turns lead as far as slow ones. The row begins just
// off its ends, where the spring would cancel the velocity.
void PackOpeningView::TurnRow(int cards) {
  ScrollView& scroll = *ui->CardsScrollRectangle;
  scroll.SetPosition({std::clamp(scroll.Position().x, 0.0001f, 0.9999f), scroll.Position().y});
  // Speed decays by the rate each second, so a velocity v coasts -v / ln(rate) in all. For one
  // card at a pitch of 588 that takes 588 * -4.6, about -2700 a second. It is negative because the
  // holder moves left to show cards on the right.
  scroll.velocity.x += Pitch() * static_cast<float>(cards) * std::log(ScrollDecelrationRate);
}

void PackOpeningView::SwitchLightbox(int index, bool towardsRight) {
  PackCards.at(index)->OpenLightbox();
  // Keeps the row in step with the lightbox. A row that fits the window stays where it is.
  if (Scrolls()) TurnRow(towardsRight ? 1 : -1);
}

void PackOpeningView::End() {
  for (const Ref<PackCardView>& card : PackCards) card->JumpBack(InPack());
  AllowInteraction(false);
  // `FinishedSignal` comes last because its listeners may start the next pack at once. Clearing or
  // switching off the view after that would undo the new pack.
  Q::Script(Q::Timeout(ui->OutTimeout), Clip(*ui->CanvasAnimation, "Canvas_Out"))->Play(lifetime, [this] {
    DestroyCards();
    for (const Ref<Poster>& face : ui->PackRenderers) face->SetTexture(nullptr);
    GetObject().SetActive(false);
    Signals->FinishedSignal.Dispatch();
  });
}

void PackOpeningView::DestroyCards() {
  PackCards.clear();
  Qel::UI::ViewHelper::EmptyTransform(*ui->CardsHolder);
}

void PackOpeningMediator::OnRegister() {
  Signals->CardsVisibleSignal.AddListener(lifetime, [this] { View->ShowCardsBehindPack(); });
  Signals->CardsOutSignal.AddListener(lifetime, [this] { View->LetCardsOut(); });
  Signals->OpenPackSignal.AddListener(lifetime, [this] { View->OpenByClick(); });
  Signals->PackOpenedSignal.AddListener(lifetime, [this] { View->AllowInteraction(true); });
  Signals->SwitchLightbox.AddListener(lifetime,
                                      [this](int index, bool right) { View->SwitchLightbox(index, right); });
  Signals->ContinueSignal.AddListener(lifetime, [this] { View->End(); });
  Signals->CleanMemory.AddListener(lifetime, [this] { Plugin->MemoryCleanUp(); });
}

}  // namespace PackOpening::Views
