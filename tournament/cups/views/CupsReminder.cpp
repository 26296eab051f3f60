/*
 * Reminds the player of cups he has marked, with a small box for the first one and a menu that
 * lists them all. Both mediators listen to the same reminder info: the box's follows the first cup
 * second by second and decides when to play a highlight, the menu's rebuilds its rows on every
 * change. A click on the box goes through the presenter, which creates the menu. The menu then
 * asks for a fresh summary and appears once the info arrives, and its rows send signals that its
 * mediator turns into removals or a switch to the cup.
 */
#include "tournament/cups/views/CupsReminder.h"

#include "core/views/popups/PopupMotion.h"
#include "engine/inject/Context.h"
#include "engine/mediation/Mapped.h"
#include "engine/runtime/EngineBeat.h"
#include "framework/queues/Q.h"
#include "framework/sections/ISwitcher.h"
#include "framework/ui/EngineFactory.h"
#include "framework/ui/UIHelper.h"
#include "framework/ui/ViewHelper.h"
#include "tournament/cups/TournamentSignals.h"
#include "tournament/cups/controllers/ComingCups.h"
#include "tournament/cups/views/CupsReminderBox.h"

namespace Tournament::Views::CupsReminder {

using Models::Cup;
using Qel::Queues::Q;

// Has to run before Render, which uses brand unchecked. The highlight starts invisible, as only
// ShowHighlight fades it in.
void CupsReminderBoxView::Init() {
  ui->HighlightAnimationTarget->SetAlpha(0);
  brand = ui->CupBrand->AddView<CupBrandView>();
  UIHelper::DetectClick(*ui->OpenMenuButton, {lifetime, OpenMenuSignal});
}

// Null hides the box and empties it, so no old countdown or brand is left for the next cup.
void CupsReminderBoxView::Render(const Cup* cup) {
  GetObject().SetActive(cup != nullptr);
  const std::string text =
      cup ? Localizer->ShortCountdownText(Models::WholeSeconds(cup->TimeUntilStart()), false) : "";
  ui->CountdownText->SetText(text);
  ui->CountdownInvertedText->SetText(text);
  cup ? brand->Render(cup->config()->cup_brand()) : brand->Clear();
}

void CupsReminderBoxView::ShowHighlight() {
  constexpr int Rings = 5;
  // Static, because the lambda for fading out still uses it after this method has returned.
  static constexpr Transition Fading{.fades = true, .in = 0.5f, .out = 1};
  List<Qel::Queues::Step> steps{Fading.In(*ui->HighlightAnimationTarget)};
  for (int ring = 0; ring < Rings; ++ring) {
    // No wait before the first ring: five rings have four waits between them. With fading in at
    // 0.5 and out at 1, that makes 0.5 + 4 + 1 = 5.5 in all.
    if (ring > 0) steps.Add(Q::Timeout(1));
    steps.Add(Q::Delegation(lifetime, [this] { Ring(); }));
  }
  // Built lazily, so the fade out is created only when the script gets there and not while the
  // fade in is still to come.
  steps.Add(Q::Lazy(lifetime, [this] { return Fading.Out(*ui->HighlightAnimationTarget); }));
  std::make_shared<Qel::Queues::Script>(std::move(steps))->Play();
}

void CupsReminderBoxView::Ring() {
  // The animator is optional, and a box that has been hidden since the script began doesn't ring.
  if (ui->SfxCountdownAnimator && GetObject().ActiveInHierarchy())
    ui->SfxCountdownAnimator->CrossFade("Play", 0, 0, true);
}

namespace {

// Calls attention to the first cup when it opens, and again shortly before its start.
class CupsReminderBoxMediator : public Qel::Mediation::Mediator {
  static constexpr int RemindSecondsBeforeStart = 120, MinSecondsBetweenHighlights = 30;

  void OnRegister() override {
    // Only prepared here; Render switches the beat on when there is a cup.
    beat.Register(SecondsBeat->BeatSignal(), this, &CupsReminderBoxMediator::Render);
    listeners.Register(Reminders->Info, this, &CupsReminderBoxMediator::Render)
        .Register(View->OpenMenuSignal, [this] { Presenter->Show(); })
        .AddAll();
    View->Init();
    // Shows what the reminders already hold, without waiting for the next change.
    Render();
  }
  void OnRemove() override {
    listeners.Clear();
    beat.Clear();
  }

  void Render() {
    const auto cup = Reminders->Info.FirstCup();
    const bool isOpen = cup && cup->open();
    View->Render(cup.get());
    if (isOpen) {
      const int seconds = Models::WholeSeconds(cup->TimeUntilStart());
      // Two values, because the beat may skip a second.
      const bool isDue = seconds == RemindSecondsBeforeStart || seconds == RemindSecondsBeforeStart - 1;
      // A cup that opens with 300 seconds left plays the highlight and stores 300. At 120 the
      // difference is 180, so it plays again and stores 120; at 119 the difference is 1, so the
      // second value doesn't repeat it. If the cup opens at 130, the difference at 120 is just 10
      // and the highlight isn't repeated.
      if (!previousOpenState || (isDue && lastHighlightsSeconds - seconds >= MinSecondsBetweenHighlights)) {
        View->ShowHighlight();
        lastHighlightsSeconds = seconds;
      }
    }
    // Updated after the test, which needs the state of the last call. Without a cup it becomes
    // false, so the next open one plays the highlight at once.
    previousOpenState = isOpen;
    // Without a cup nothing counts down, so the beat rests. A change of the reminders still calls
    // Render and starts it again.
    cup ? beat.AddAll() : beat.RemoveAll();
  }

  Injected<Qel::Timing::IBeat> SecondsBeat{this, Qel::Timing::BeatType::BySecond};
  Injected<ICupsReminderMenuPresenter> Presenter{this};
  Injected<Controllers::CupsReminderController> Reminders{this};
  Injected<CupsReminderBoxView> View{this};
  // Two groups, so that the beat can be switched off while the other listeners stay.
  Listeners listeners, beat;
  bool previousOpenState = false;
  // Never compared at this value: the first open cup plays the highlight because of
  // previousOpenState and stores its own seconds.
  int lastHighlightsSeconds = std::numeric_limits<int>::max();
};

struct RemindCupMapping : Qel::Mediation::ViewMapping {
  Field<Button> JoinButton{this, "JoinButton"}, RemoveButton{this, "RemoveButton"};
  Field<Label> CupTitleText{this, "CupTitleText"}, CountdownText{this, "CountdownText"};
  Field<Label> JoinTimeInfoText{this, "JoinTimeInfoText"};
  Field<CupBrandMapping> CupBrand{this, "CupBrand"};
  Field<CupRestrictionMapping> Restriction{this, "Restriction"};
  Field<Object> StartingSoonInfo{this, "StartingSoonInfo"};  // in place of the button while he can't leave
};

// One cup of the menu. Every new list creates these views again.
class RemindCupView : public Qel::Mediation::Mapped<RemindCupMapping> {
 public:
  // Call it once for each view, with a cup that isn't null: it adds child views, click handlers
  // and a beat listener, and a second call would add them again.
  void Render(std::shared_ptr<Cup> value, bool joinBlocked) {
    cup = std::move(value);
    ui->CupTitleText->SetText(cup->config()->label());
    ui->JoinTimeInfoText->SetText(Localizer->JoinInfoMedium());
    ui->CupBrand->AddView<CupBrandView>()->Render(cup->config()->cup_brand());
    ui->Restriction->AddView<CupRestrictionView>()->Render(*cup);
    ui->StartingSoonInfo->SetActive(joinBlocked);
    ui->JoinButton->GetObject().SetActive(!joinBlocked);
    UIHelper::DetectClick(*ui->JoinButton, {this, &RemindCupView::Join});
    UIHelper::DetectClick(*ui->RemoveButton, {this, &RemindCupView::Remove});
    SecondsBeat->BeatSignal().AddListener(lifetime, this, &RemindCupView::RenderCountdown);
    RenderCountdown();
  }

 private:
  void RenderCountdown() {
    // Checked every second, so the button goes dead when the cup starts. It matters only while
    // joining isn't blocked, since the button is hidden otherwise.
    ui->JoinButton->SetInteractable(!cup->HasStarted() && JoinValidator->CanJoinCup(*cup));
    ui->CountdownText->SetText(
        Localizer->ShortCountdownText(Models::WholeSeconds(cup->TimeUntilStart()), true));
  }
  void Join() { Signals->JoinCupFromReminderSignal.Dispatch(cup->uid()); }
  void Remove() {
    Signals->RemoveCupFromReminderSignal.Dispatch(cup->uid());
    // Hides the row at once, without waiting for a new list.
    GetObject().SetActive(false);
  }

  Injected<Qel::Timing::IBeat> SecondsBeat{this, Qel::Timing::BeatType::BySecond};
  Injected<Localizers::ICupLocalizer> Localizer{this};
  Injected<Services::CupJoinValidator> JoinValidator{this};
  Injected<TournamentSignals> Signals{this};
  std::shared_ptr<Cup> cup;
};

struct CupsReminderMenuMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"}, Backdrop{this, "Backdrop"};
  Field<Button> BackdropButton{this, "BackdropButton"}, CloseButton{this, "CloseButton"};
  Field<Object> CupsHolder{this, "CupsHolder"};
  // The panel grows with the number of cups up to `MostHeight`. Beyond that they scroll.
  Field<Transform> Panel{this, "Panel"};
  // The panel's height is the part around the cups plus one share for each cup.
  Field<float> HeightAround{this, "HeightAround"}, HeightOfCup{this, "HeightOfCup"},
      MostHeight{this, "MostHeight"};
  Field<Template> CupPrefab{this, "CupPrefab"};
  Field<Label> InfoText{this, "InfoText"}, QuickText{this, "QuickText"};
  Field<Object> InfoHolder{this, "InfoHolder"}, QuickHolder{this, "QuickHolder"};
};

class CupsReminderMenuView : public Qel::Mediation::Mapped<CupsReminderMenuMapping> {
 public:
  Signal<> CloseSignal;

  void Init() {
    for (const auto* button : {&ui->CloseButton, &ui->BackdropButton})
      UIHelper::DetectClick(**button, {lifetime, CloseSignal});
    ui->InfoText->SetText(Localizer->JoinInfoLong());
    ui->InfoHolder->SetActive(false);
    ui->QuickHolder->SetActive(false);
    // Both stay invisible until the first summary arrives and Show starts the motion.
    ui->Dialog->SetAlpha(0);
    ui->Backdrop->SetAlpha(0);
    motion.Init(*ui->Dialog, *ui->Backdrop);
  }

  void Render(const Models::CupsReminderSummary::Cups& cups, const std::string& currentSection,
              bool joinBlocked) {
    // The rows are made anew each time, so the old ones have to go first, also when the new list
    // is empty.
    Qel::UI::ViewHelper::EmptyTransform(ui->CupsHolder->transform);
    // With no cups left the menu closes itself, through the same signal as the close button.
    if (cups.IsEmpty()) return CloseSignal.Dispatch();
    // Only the first cup is looked at. The quick text needs both conditions: joining blocked in
    // the current section and that cup already open.
    const bool quick = joinBlocked && cups[0]->open();
    ui->QuickText->SetText(Localizer->JoinBlockedStateBySection(currentSection));
    ui->QuickHolder->SetActive(quick);
    ui->InfoHolder->SetActive(!quick);
    const float height = ui->HeightAround + ui->HeightOfCup * static_cast<float>(cups.Count());
    // If 100 lies around, each cup takes 80 and the most is 400, three cups give 340, while five
    // would give 500 and are held at 400.
    ui->Panel->SetHeight(std::min<float>(height, ui->MostHeight));
    for (const auto& cup : cups) {
      Object& item = Qel::UI::ViewHelper::AddChild(&ui->CupsHolder->transform, ui->CupPrefab.Get());
      item.Add<RemindCupView>()->Render(cup, joinBlocked);
    }
  }

  void Show() {
    // Called after every rendering, but the motion may start only once, or each change of the
    // reminders would play it again.
    if (!std::exchange(hasShown, true)) motion.Show();
  }
  void Hide() {
    // Comes first, so that the dialog takes no more clicks while it moves out.
    ui->Dialog->SetBlocksHits(false);
    motion.Dismiss();
  }

 private:
  Injected<Localizers::ICupLocalizer> Localizer{this};
  Core::Views::Popups::PopupMotion motion{*this, Transition::FromLeft};
  bool hasShown = false;
};

class CupsReminderMenuMediator : public Qel::Mediation::Mediator {
  void OnRegister() override {
    const auto hide = [this] { View->Hide(); };
    // Registered before the summary is requested at the end, since its arrival is what fills and
    // shows the menu.
    listeners.Register(Reminders->Info, this, &CupsReminderMenuMediator::Render)
        .Register(View->CloseSignal, hide)
        .Register(Switcher->Signals.FromStart, hide)
        .Register(Signals->RemoveCupFromReminderSignal,
                  [this](const std::string& uid) { Reminders->RemoveCupReminder(uid); })
        .Register(Signals->JoinCupFromReminderSignal,
                  [this](const std::string& uid) { Switcher->To("Cup", uid); })
        .AddAll();
    View->Init();
    Reminders->RequestSummary();
  }
  void OnRemove() override { listeners.Clear(); }

  void Render() {
    const std::string section = Switcher->Current()->Name;
    // The section is read at each rendering, so whether joining is blocked is as recent as the
    // last change of the reminders.
    View->Render(Reminders->Info.cups(), section, Localizers::BlocksJoining(section));
    View->Show();
  }

  Injected<Qel::Sections::ISwitcher> Switcher{this};
  Injected<Controllers::CupsReminderController> Reminders{this};
  Injected<CupsReminderMenuView> View{this};
  Injected<TournamentSignals> Signals{this};
  Listeners listeners;
};

class CupsReminderMenuPresenter : public ICupsReminderMenuPresenter {
  void Show() override {
    // Sent before the menu is created, so a listener can't expect to find it yet.
    OpenSignal.Dispatch();
    Qel::UI::EngineFactory::Create<CupsReminderMenuView>("Tournament/CupsReminderMenu");
  }
};

}  // namespace

void Bind(Context& context) {
  // A single instance, so that whoever listens to OpenSignal hears the presenter that the box
  // calls.
  context.injector.Bind<ICupsReminderMenuPresenter>().To<CupsReminderMenuPresenter>().AsSingleton();
  context.mediation.Bind<CupsReminderBoxView>().To<CupsReminderBoxMediator>();
  context.mediation.Bind<CupsReminderMenuView>().To<CupsReminderMenuMediator>();
}

void NameTypes() { Class::Names<CupsReminderBoxMapping, CupsReminderMenuMapping, RemindCupMapping>(); }

}  // namespace Tournament::Views::CupsReminder
