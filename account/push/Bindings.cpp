#include "account/push/Bindings.h"

#include "account/Message.h"
#include "account/push/PushService.h"
#include "core/config/AppConfig.h"
#include "core/controllers/base/ApiController.h"
#include "core/hooks/HookMoment.h"
#include "engine/inject/Context.h"
#include "framework/hooks/Hook.h"
#include "framework/remote/HttpActionApi.h"

namespace Push {

namespace {

using Controllers::INotificationController;
constexpr const char* Upload = Account::Message::Mobile::Push::RegisterDeviceToken;

class NotificationController : public Core::Controllers::Base::ServerController<Qel::Remote::HttpActionApi>,
                               public INotificationController {
 public:
  void RegisterDeviceToken() override {
    Suspender->Delay(this, false);
    if (!Succeeds([this] { PushManager->RegisterForRemoteNotifications(Uploader()); }))
      Suspender->Finish(this);
  }
  void ClearAll() override {
    Succeeds([this] { PushManager->ClearAllNotifications(); });
  }

 private:
  void PostConstruct() override { ListenForAnswer(Upload); }

  // The sign-in doesn't wait for the token, so it often comes when this scene has gone.
  Services::IPushManager::Registered Uploader() {
    return [this, scene = lifetime.Watched(), sendLate = Api->Detach(Upload)](const std::string& type,
                                                                              const std::string& token) {
      if (scene.Alive()) Suspender->Finish(this);
      if (type.empty() || token.empty()) return;
      const ApiObject payload{
          {"bundle_id", AppConfig::BundleIdentifier}, {"token_type", type}, {"device_token", token}};
      if (!scene.Alive()) return sendLate(payload);
      Ask(Upload, payload);
    };
  }

  static bool Succeeds(const std::function<void()>& call) {
    try {
      call();
      return true;
    } catch (const std::exception& failure) {
      Qel::Logging::Logger("Push").Warn("The notification service has failed:", failure.what());
      return false;
    }
  }

  Injected<Services::IPushManager> PushManager{this};
};

class LoginObserver : public Service {
  void PostConstruct() override {
    PostLoginHook->Add(lifetime, [this](const std::function<void()>& done) {
      Controller->RegisterDeviceToken();
      done();
    });
  }
  Injected<Qel::Hooks::IHook> PostLoginHook{this, Core::Hooks::HookMoment::PostLogin};
  Injected<INotificationController> Controller{this};
};

class BootCommand : public Command {
  void Execute() override {
    Qel::Logging::Logger("Push").Log("Booting Push, clearing all notifications");
    Controller->ClearAll();
  }
  Injected<INotificationController> Controller{this};
  Injected<LoginObserver> Login{this};  // created by the injector for this field, and listens from then on
};

}  // namespace

void Bindings::Perform(::Context& context) {
  Runtime::Current().System<StandIn::PushService>();
  context.injector.Bind<Services::IPushManager>().To(Services::AndroidPushManager::Instance());
  context.injector.Bind<INotificationController>().To<NotificationController>().AsSingleton();
  context.injector.Bind<LoginObserver>().AsSingleton();
  context.commands.Bind(ContextEvent::Start).To<BootCommand>();
}

}  // namespace Push
