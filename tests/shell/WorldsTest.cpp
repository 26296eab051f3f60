/*
 * Checks how the world controller tells an answer to its own request from a move that the server
 * makes unasked. TestApi replaces the connection and records what is sent, while the tests feed in
 * the replies by hand and so decide their order.
 */
#include "shell/mainmenu/controllers/Worlds.h"

#include <gtest/gtest.h>

#include "engine/inject/Context.h"
#include "framework/suspending/Suspender.h"
#include "tests/support/EngineTest.h"

using MainMenu::Controllers::IWorldController;
using MainMenu::Controllers::WorldController;

namespace {

struct TestApi : Service, Qel::Remote::IRealtimeApi {
  bool Ready() const override { return true; }
  bool Connected() const override { return true; }
  void Init(const Qel::Remote::Smartfox::ConnectConfig&) override {}
  void Connect() override {}
  void Send(const std::string&, const ApiObject& data) override {
    sent += data.Get("world").As<std::string>() + " ";
  }
  void Join(const std::string&) override {}
  void Leave(const std::string&) override {}
  std::string sent;
};

struct TestContext : Context {
  void MapBindings() override {
    injector.Bind<Qel::Remote::IRealtimeApi>().To<TestApi>().AsSingleton();
    injector.Bind<Qel::Suspending::ISuspender>().To<Qel::Suspending::Suspender>().AsSingleton();
    injector.Bind<IWorldController>().To<WorldController>().AsSingleton();
  }
};

class WorldsTest : public EngineTest {
 protected:
  // Stands before the references because members are initialised in order and these need a current
  // context. Its singletons keep the referenced objects alive after the returned pointers are
  // gone.
  struct Start {
    explicit Start(Scene& scene) { scene.Create("Root").Add<ContextRoot<TestContext>>(); }
  } start{scene};
  IWorldController& worlds = *Context::Current()->injector.Get<IWorldController>();
  Qel::Remote::IRealtimeApi& api = *Context::Current()->injector.Get<Qel::Remote::IRealtimeApi>();
  void Receive(const char* world) { api.Receive("Worlds.Enter", {{"world", world}}); }
};

}  // namespace

TEST_F(WorldsTest, AnswersConfirmAndPushesMove) {
  worlds.ToNone();
  Receive("classic");
  EXPECT_EQ(worlds.CurrentWorld(), "none") << "the answer to the home screen's first message opens no menu";

  worlds.ToReality();
  EXPECT_FALSE(worlds.States().RealityWorld->ServerConfirmed);
  Receive("reality");
  EXPECT_TRUE(worlds.States().RealityWorld->ServerConfirmed);

  Receive("head_to_head");  // nobody has asked
  EXPECT_EQ(worlds.CurrentWorld(), "head_to_head");
  // ToNone has sent "classic" and ToReality "reality"; the server's own move is followed without a
  // message back.
  EXPECT_EQ(static_cast<TestApi&>(api).sent, "classic reality ");
}

TEST_F(WorldsTest, LateAnswersOpenNoMenuAgain) {
  worlds.ToNone();
  Receive("classic");
  worlds.ToHeadToHead();
  worlds.ToNone();  // closed before the first answer
  // Two requests are open here, so this reply belongs to the abandoned one and the next to ToNone.
  // Neither may change the world.
  Receive("head_to_head");
  EXPECT_EQ(worlds.CurrentWorld(), "none");
  Receive("classic");
  EXPECT_EQ(worlds.CurrentWorld(), "none");
}

TEST_F(WorldsTest, ARefusalCountsAsAnAnswer) {
  worlds.ToNone();
  Receive("classic");
  worlds.ToReality();
  // If the refusal didn't count, a request would stay open and the head_to_head reply below would
  // be ignored as outdated.
  api.Receive("Worlds.Enter", {{"error", "closed"}});
  EXPECT_EQ(worlds.CurrentWorld(), "reality");
  worlds.ToClassic();
  Receive("head_to_head");
  EXPECT_EQ(worlds.CurrentWorld(), "head_to_head");
}
