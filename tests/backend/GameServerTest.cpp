/*
 * Starts and stops whole servers on one data directory and looks at the files they leave. One test
 * follows players, ports and keys across restarts; the others spoil the database file on purpose
 * and compare the message with which the server refuses to start. Refusal does such a start and
 * stop in one call, so the file can be changed between two calls.
 */
#include "backend/GameServer.h"

#include <gmock/gmock.h>

#include "base/Json.h"
#include "engine/device/Files.h"
#include "tests/support/EngineTest.h"

namespace {

using GameServerTest = EngineTest;
using namespace Backend;

ValueDictionary Parsed(const std::string& file) {
  return Json::Parse(*Files::Read(file)).As<ValueDictionary>();
}

TEST_F(GameServerTest, ARestartKeepsPlayersPortsAndKeys) {
  const GameServerOptions options{data.string(), (data / "settings.json").string()};
  Files::Write(options.settings, R"({"dots_per_inch": 96.0})");
  std::string uid;
  {
    // The block ends the first server, so the next one can have the same ports.
    GameServer server(runtime, options);
    const Player player = server.players.Create();
    player.Rename("Änn");
    uid = player.uid;
  }
  const ValueDictionary settings = Parsed(options.settings);
  EXPECT_EQ(settings.Get("dots_per_inch"), Value(96.0))
      << "the server has removed a setting that isn't its own";
  // The server has added a passphrase of its own to the file, which is why only the owner may read
  // it.
  EXPECT_EQ(settings.At("assets_passphrase").As<std::string>().size(), 40u);
  EXPECT_EQ(std::filesystem::status(options.settings).permissions(),
            std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);

  GameServer again(runtime, options);
  // Equal settings mean that the second start has made up neither new ports nor new keys.
  EXPECT_EQ(Parsed(options.settings), settings);
  ASSERT_TRUE(again.players.Find(uid));
  EXPECT_EQ(again.players.Find(uid)->Name(), "Änn");
  // The quote has to be taken as part of the uid; read as SQL, this would match every player.
  EXPECT_FALSE(again.players.Find("' OR 1=1 --"));

  // The second server still uses the ports, so a third one takes others.
  GameServer third(runtime, options);
  EXPECT_NE(third.Address(), again.Address());
  // The settings name the server that started last.
  EXPECT_EQ(Parsed(options.settings).Get("boot_server"), Value(third.Address()));
}

// Returns an empty text if the server starts, or else the message of its exception. The server is
// gone again before the caller goes on.
std::string Refusal(Runtime& runtime, const GameServerOptions& options) try {
  GameServer server(runtime, options);
  return "";
} catch (const std::exception& error) {
  return error.what();
}

TEST_F(GameServerTest, ACopyReplacesADamagedFile) {
  const GameServerOptions options{data.string()};
  const std::string file = data / "players.sqlite", copy = file + ".copy";
  const std::string uid = GameServer(runtime, options).players.Create().uid;
  ASSERT_EQ(Refusal(runtime, options), "");

  // The empty file needs its own round, because SQLite takes one for a new database and would
  // begin without any players.
  for (const char* bytes : {"damaged", ""}) {
    Files::Write(file, bytes);
    EXPECT_THAT(Refusal(runtime, options), testing::HasSubstr("rename " + copy));
  }
  // The copy has to come through both failed starts unharmed, since the player is found in it
  // here.
  Files::Move(copy, file);
  EXPECT_TRUE(GameServer(runtime, options).players.Find(uid));
}

TEST_F(GameServerTest, ADamagedOrReadOnlyFileIsNamedAndLeftAsItIs) {
  const GameServerOptions options{data.string()};
  const std::string file = data / "players.sqlite";
  ASSERT_EQ(Refusal(runtime, options), "");
  const std::string whole = *Files::Read(file);
  // Overwrites bytes without changing the length. The cases below hit the 16 bytes with which an
  // SQLite file begins, then the middle, and the last one cuts off the end.
  const auto broken = [&](std::size_t from, std::size_t size) {
    return std::string(whole).replace(from, size, size, 'x');
  };
  for (const std::string& bytes :
       {broken(0, 16), broken(whole.size() / 2, 5000), whole.substr(0, whole.size() - 5000)}) {
    Files::Write(file, bytes);
    EXPECT_THAT(Refusal(runtime, options),
                testing::AllOf(testing::HasSubstr("damaged"), testing::HasSubstr(file)));
    EXPECT_TRUE(Files::Read(file) == bytes);
  }

  // Removed beforehand, so the last check can tell whether the refused start created it.
  std::filesystem::remove(file + "-shm");
  Files::Write(file, whole);
  std::filesystem::permissions(file, std::filesystem::perms::owner_read);
  constexpr uid_t Nobody = 65534;
  const uid_t self = getuid();
  // Changes only the real user id, which access() goes by. The effective one stays root, so the id
  // can be set back below.
  if (self == 0) ASSERT_EQ(setreuid(Nobody, -1), 0);  // nothing is read-only for root
  const std::string refusal = Refusal(runtime, options);
  if (self == 0) ASSERT_EQ(setreuid(self, -1), 0);
  EXPECT_THAT(refusal, testing::HasSubstr(file + " is read-only"));
  EXPECT_FALSE(Files::Exists(file + "-shm")) << "SQLite has created a file that would stay read-only";
}

}  // namespace
