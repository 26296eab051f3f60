#pragma once

#include "core/controllers/base/ApiController.h"
#include "framework/async/ITiming.h"
#include "framework/models/EventModel.h"
#include "framework/sections/ISwitcher.h"

namespace MainMenu::Controllers {

// Decides, once the server is ready, which screen comes first: the home screen, unless a running match or cup has
// announced itself by then.
class IStartupController {
 public:
  virtual ~IStartupController() = default;
  Signal<std::string> WillStart;        // the first screen, empty when somebody else shows one
  List<std::string> CollectedMessages;  // the names of all messages received until then
};

class StartupController : public Core::Controllers::Base::ApiController, public IStartupController {
  void PostConstruct() override;
  void OnMessage(const ServerEvent& event);
  void Start();

  Injected<Qel::Async::ITiming> Timing{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
  Listeners listeners;
  bool isResuming = false;
};

struct StartupMessage : Qel::Models::EventModel {
  struct Message : Qel::Models::EventModel {
    std::string type() const { return Val("type", ""); }
  };
  std::shared_ptr<Message> message() const { return Val<std::shared_ptr<Message>>("message", nullptr); }
  void Update(ApiObject data) override {
    if (!data.Has("message")) data["message"] = nullptr;
    Nest<Message>(data, "message");
    EventModel::Update(std::move(data));
  }
};

class StartupMessageController : public Core::Controllers::Base::ApiController {
 public:
  StartupMessage Info;
  void Fetch() { Api->Send("StartupMessage"); }

 private:
  void PostConstruct() override { Listen("StartupMessage", Info); }
};

}  // namespace MainMenu::Controllers
