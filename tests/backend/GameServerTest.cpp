#include "backend/GameServer.h"

#include <gtest/gtest.h>

#include "base/Json.h"
#include "engine/device/Files.h"
#include "tests/support/EngineTest.h"

namespace {

using GameServerTest = EngineTest;

ValueDictionary Parsed(const std::string& file) {
  return Json::Parse(*Files::Read(file)).As<ValueDictionary>();
}

TEST_F(GameServerTest, ARestartKeepsPlayersPortsAndKeys) {
  const GameServerOptions options{data.string(), (data / "settings.json").string()};
  Files::Write(options.settings, R"({"dots_per_inch": 96.0})");
  std::string uid;
  {
    GameServer server(runtime, options);
    const Player player = server.players.Create();
    player.Rename("Änn");
    uid = player.uid;
  }
  const ValueDictionary settings = Parsed(options.settings);
  EXPECT_EQ(settings.Get("dots_per_inch"), Value(96.0)) << "what somebody else has written";
  EXPECT_EQ(settings.At("assets_passphrase").As<std::string>().size(), 40u);
  EXPECT_EQ(std::filesystem::status(options.settings).permissions(),
            std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);

  GameServer again(runtime, options);
  EXPECT_EQ(Parsed(options.settings), settings);
  ASSERT_TRUE(again.players.Find(uid));
  EXPECT_EQ(again.players.Find(uid)->Name(), "Änn");
  EXPECT_FALSE(again.players.Find("' OR 1=1 --"));

  // Somebody else has the ports now.
  GameServer third(runtime, options);
  EXPECT_NE(third.Address(), again.Address());
  EXPECT_EQ(Parsed(options.settings).Get("boot_server"), Value(third.Address()));
}

}  // namespace
