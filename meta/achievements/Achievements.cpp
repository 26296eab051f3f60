/*
 * Receives achievements from the server and shows each as a popup in its turn. The controller
 * queues what arrives and dispatches a signal, whereupon the notification service takes the entry
 * and puts a display job into the popup queue. When the job runs, it picks the view by the kind of
 * achievement, plays its step and publishes the achievement as the active one. At the end of the
 * step the active one is cleared and the popup queue is told to go on.
 */
#include "meta/achievements/Achievements.h"

#include "base/collections/Queue.h"
#include "core/ModuleBoot.h"
#include "core/controllers/base/ApiController.h"
#include "core/schemas/SchemaObjects.h"
#include "core/tracking/Signals.h"
#include "engine/inject/Context.h"
#include "framework/notifications/PopupQueue.h"
#include "framework/ui/EngineFactory.h"
#include "meta/achievements/AchievementViews.h"

namespace Achievements {

using namespace Views;
using Models::AchievementType;

namespace {

constexpr const char* Receive = "Achievement.Receive";

struct AchievementSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  // Card and Option are described first because Effect is built from them, and Effect in turn is
  // part of the response.
  AchievementSchemas() {
    using namespace Core::Schemas::SchemaObjects;
    const BasicSchema Card{{"card_id", Integer}, {"amount", Integer}, {"burned_for", Integer}};
    const BasicSchema Option{{"layer", String}, {"option", EmblemOption}};
    const BasicSchema Effect{{"coins", Integer},       {"level", Integer},        {"score", Integer},
                             {"cards", ArrayOf(Card)}, {"emblem_option", Option}, {"pack_type", String}};
    DescriptionFor(Receive).Response(
        {{"type", String}, {"args", StringArray}, {"effect", Effect}, {"obtrusive", Boolean}});
  }
};

class AchievementController : public Core::Controllers::Base::ApiController {
 public:
  // Carries no achievement, so a listener has to take it from the queue below.
  Signal<> AchievementReceiveSignal;
  Queue<std::shared_ptr<Achievement>> Achievements;  // that nobody has taken yet

 private:
  void PostConstruct() override { Listen(Receive, &AchievementController::OnReceive); }
  void OnReceive(const ServerEvent& event) {
    // The entry must be in the queue before the signal goes out, because the listener dequeues as
    // soon as it is called.
    Achievements.Add(Make<Achievement>(event.o));
    AchievementReceiveSignal.Dispatch();
  }
};

// The order of the tests is the order of precedence: a level or division type wins over
// IsPackOpening, and that wins over IsObtrusive. A level achievement that is also obtrusive
// therefore gets the level popup. What passes no test becomes the transient banner.
IAchievementView& CreateView(const Achievement& achievement) {
  using Qel::UI::EngineFactory;
  if (achievement.type() == AchievementType::Level)
    return EngineFactory::Create<LevelUpAchievementView>("Achievements/LevelUpAchievement");
  if (std::ranges::count(AchievementType::Divisions, achievement.type()))
    return EngineFactory::Create<DivisionAchievementView>("Achievements/DivisionAchievement");
  if (achievement.IsPackOpening())
    return EngineFactory::Create<PackOpeningAchievementView>("Achievements/PackOpeningAchievement");
  if (achievement.IsObtrusive())
    return EngineFactory::Create<ObtrusiveAchievementView>("Achievements/ObtrusiveAchievement");
  return EngineFactory::Create<TransientAchievementView>("Achievements/TransientAchievement");
}

class AchievementNotification : public Service, public IAchievementNotification {
  void PostConstruct() override {
    Controller->AchievementReceiveSignal.AddListener(lifetime, [this] {
      // The capture dequeues when the signal comes, not when the job runs. Each job so carries its
      // own achievement, and signals and queue entries stay matched one to one, however long a
      // popup has to wait.
      PopupQueue->Enqueue({lifetime, [this, next = Controller->Achievements.Dequeue()] { Display(next); }},
                          true);
    });
  }
  std::shared_ptr<Achievement> ActiveAchievement() const override { return active; }

  // Set only after the view exists: if that fails, the tour would wait for ever for the popup to close.
  void Display(const std::shared_ptr<Achievement>& achievement) {
    const Step popup = CreateView(*achievement).Present(*achievement);
    SetActive(achievement);
    // Clears the active achievement before the queue moves on. In the other order, a popup shown
    // from within Next() would have its own achievement wiped straight away.
    popup->Play(lifetime, [this] {
      SetActive(nullptr);
      PopupQueue->Next();
    });
    // Reported when the popup has been started, so an achievement that still waits in the popup
    // queue has not been counted yet.
    EventSignals->AchievementReceived.Dispatch({achievement->type(), achievement->effect()->coins()});
  }
  // Stores the value before dispatching, so a listener that asks ActiveAchievement() gets the new
  // state, including null.
  void SetActive(std::shared_ptr<Achievement> achievement) {
    active = std::move(achievement);
    ActiveAchievementChangeSignal.Dispatch();
  }

  Injected<AchievementController> Controller{this};
  Injected<Tracking::Signals::EventSignals> EventSignals{this};
  Injected<Qel::Notifications::IPopupQueue> PopupQueue{this};
  std::shared_ptr<Achievement> active;
};

using BootCommand = Core::ModuleBoot<AchievementSchemas, IAchievementNotification>;

}  // namespace

void Bindings::Perform(::Context& context) {
  context.injector.Bind<IAchievementNotification>().To<AchievementNotification>().AsSingleton();
  // A singleton, since each instance would listen to the same message and keep a queue of its own.
  context.injector.Bind<AchievementController>().AsSingleton();
  context.injector.Bind<IAchievementLocalizer>().To<AchievementLocalizer>().AsSingleton();
  context.commands.Bind(ContextEvent::Start).To<BootCommand>();
}

// Names the mappings of the finished popups and widgets. Those that serve only as bases here, such
// as ConfirmedAchievementMapping, are not listed.
void Bindings::NameTypes() {
  Class::Names<AchievementTypeMapping, AchievementCardMapping, RewardedCardsMapping,
               LevelUpAchievementMapping, DivisionAchievementMapping, ObtrusiveAchievementMapping,
               PackOpeningAchievementMapping, TransientAchievementMapping>();
  Class::Names<EffectMapping, EmblemOptionMapping>("Achievements");
}

}  // namespace Achievements
