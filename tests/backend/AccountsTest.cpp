/*
 * Registers a player and a guest on a server that stores its data in the test's folder, then
 * checks which names, passwords and keys are accepted and searches the stored files for the
 * secrets.
 */
#include "backend/Accounts.h"

#include <gtest/gtest.h>

#include "backend/GameServer.h"
#include "engine/device/Files.h"
#include "tests/support/EngineTest.h"

using AccountsTest = EngineTest;
using namespace Backend;

TEST_F(AccountsTest, PasswordsAndKeysOpenOnlyTheirPlayerAndAreStoredAsHashes) {
  GameServer server(runtime, {.data = data.string()});
  Accounts& accounts = server.accounts;
  EXPECT_TRUE(accounts.Register("Ann", "kick-off!"));
  // Names differ in more than case or they are taken. The refused attempt must not change the
  // password either, as "another" is tried below.
  EXPECT_FALSE(accounts.Register("ann", "another"));
  EXPECT_TRUE(accounts.CheckPassword("ANN", "kick-off!"));
  for (const char* wrong : {"", "kick-off", "Kick-off!", "another"})
    EXPECT_FALSE(accounts.CheckPassword("Ann", wrong));
  EXPECT_FALSE(accounts.CheckPassword("Bea", "kick-off!"));

  const Player guest = accounts.CreateGuest("device-4711");
  accounts.Give(guest, Accounts::Key::Token, "token-4712");
  EXPECT_EQ(accounts.Find(Accounts::Key::Token, "token-4712")->uid, guest.uid);
  // A key counts only for its own kind, so the one the guest was created with is no token.
  EXPECT_FALSE(accounts.Find(Accounts::Key::Token, "device-4711"));
  // Looks through the raw contents of every file in the folder, whatever its format.
  for (const auto& file : std::filesystem::directory_iterator(data)) {
    for (const char* secret : {"kick-off!", "device-4711", "token-4712"}) {
      EXPECT_EQ(Files::Read(file.path())->find(secret), std::string::npos) << file.path();
    }
  }
}
