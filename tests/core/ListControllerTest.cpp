/*
 * Checks that a ListController applies the server's messages to its list until it is disabled.
 * TestApi sends nothing; the test plays the server by calling Receive.
 */
#include "core/controllers/base/ListController.h"

#include <gmock/gmock.h>

#include "core/models/User.h"
#include "framework/remote/smartfox/ConnectConfig.h"

using namespace Qel::Remote;

namespace {

struct TestApi : IRealtimeApi {
  bool Ready() const override { return true; }
  bool Connected() const override { return true; }
  void Init(const Smartfox::ConnectConfig&) override {}
  void Connect() override {}
  void Send(const std::string&, const ApiObject&) override {}
  void Join(const std::string&) override {}
  void Leave(const std::string&) override {}
};

ApiObject User(const char* uid, const char* label) { return {{"uid", uid}, {"label", label}}; }

std::string Labels(const Core::Controllers::Base::ListController<Core::Models::User>& list) {
  return list.Items->ConvertAll([](const auto& user) { return user->label(); }).Join(" ");
}

}  // namespace

TEST(ListController, FollowsTheServer) {
  const auto api = std::make_shared<TestApi>();
  Core::Controllers::Base::ListController<Core::Models::User> list("Lobby.Users", api);
  int changes = 0;
  Lifetime lifetime;
  list.Items->ChangeSignal.AddListener(lifetime, [&] { ++changes; });

  // The parts apply in the order init, update, remove. Bo becomes Bob, the second entry for 3
  // replaces the first, and the entry without a uid and the unknown "9" are ignored.
  api->Receive("Lobby.Users", {{"init", ApiCollection{User("1", "Ann"), User("2", "Bo")}},
                               {"update", ApiCollection{User("2", "Bob"), User("3", "Cy"), User("3", "Cyd"),
                                                        ApiObject{{"label", "nobody"}}}},
                               {"remove", std::vector<std::string>{"1", "9"}}});
  EXPECT_EQ(Labels(list), "Bob Cyd");
  // One change for each part of the message, however many users it touches.
  EXPECT_EQ(changes, 3);

  // From here on messages are ignored, but the list keeps what it had.
  list.Disable();
  api->Receive("Lobby.Users", {{"remove", std::vector<std::string>{"2"}}});
  EXPECT_EQ(Labels(list), "Bob Cyd");
}
