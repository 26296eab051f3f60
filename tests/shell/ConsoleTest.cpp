/*
 * Follows the admin tools from both sides: the menu entries and screens as the player sees them,
 * and the Server.Command message as the server judges it. The server has one admin name, and an
 * account matches it by the name it is linked to, not by its display name.
 */
#include "assets/IEntry.h"
#include "assets/views/AssetExplorer.h"
#include "shell/serverconsole/IEntry.h"
#include "shell/serverconsole/ServerConsole.h"
#include "tests/game/JourneyTest.h"

using Backend::Accounts;
using testing::HasSubstr;

class ConsoleTest : public JourneyTest {
 protected:
  ConsoleTest() {
    Start();
    // Set after Start, because a restart loses the option. The account is later called "Mira", so
    // the comparison has to ignore case.
    Server().admin = "mira";
    Do("click Guest");
  }
  std::string Output() { return Find<ServerConsole::Views::ServerConsoleMapping>()->ConsoleOutput->Text(); }
  bool OffersAdminTools() {
    EXPECT_EQ(Shows("main_menu.more.console"), Shows("main_menu.more.assets"));
    return Shows("main_menu.more.console");
  }
};

TEST_F(ConsoleTest, AnAdminSendsCommandsReadsTheAnswersAndLooksIntoABundle) {
  Do("click Connect", "click WithSignup");
  EnterAccount("Mira");
  CompleteNewAccount();
  Do("click More");
  EXPECT_TRUE(OffersAdminTools());
  Do("click ServerConsole");
  EXPECT_THAT(Output(), HasSubstr("xp N"));

  // Backspace leaves "xp 1" and typing 20 makes it "xp 120"; the 30 that follow add up to 150.
  Do("type xp 11", "key Backspace", "type 20", "click Send");
  EXPECT_EQ(Me().Xp(Backend::Mode::Classic), 120);
  Do("type xp 30", "key Return", "key Return");  // the second one finds the field empty
  EXPECT_THAT(Output(), HasSubstr("150 XP"));

  Do("type xp -5", "key Return");
  EXPECT_TRUE(Shows(Me().Text("console.needs_amount")));
  EXPECT_THAT(Output(), HasSubstr("150 XP"));

  Do("click Ok", "click Back", "click More", "click AssetExplorer");
  program->journey.DoAll("click players\nclick players");
  Do("wait 0");
  namespace Explorer = Assets::Views::AssetExplorer;
  Do("click " + Scene::Current().FindAll<Explorer::Browser::ItemMapping>().at(1)->Label->Text());
  const auto& details = *Find<Explorer::Details::DetailsMapping>();
  EXPECT_TRUE(details.PreviewRawImage->GetTexture() || details.PreviewImage->GetSprite());

  Start();  // without the option
  Do("click More");
  EXPECT_FALSE(OffersAdminTools());
}

TEST_F(ConsoleTest, NobodyElseGetsInOrIsObeyed) {
  Me().Rename("mira");
  Do("click More");
  EXPECT_FALSE(OffersAdminTools());
  Get<ServerConsole::IEntry>()->EnterAdminConsole();
  Get<Assets::IEntry>()->EnterAssetsExplorer();
  Do("wait 0");
  EXPECT_EQ(Place(), Home);

  Person& bob = NewPerson();
  bob.player.Rename("mira");
  // An `admin` flag in the message doesn't help either. Once the identity is linked below, the
  // refusals concern the command itself.
  EXPECT_TRUE(bob.IsRefused("Server.Command", {{"command", "xp 5"}, {"admin", true}}, "console.no_admin"));
  Server().accounts.Link(bob.player, Accounts::Key::Identity, "Mira");
  for (const char* wrong : {"xp", "xp 0", "xp 1 2", "xp 5x", "xp 99999999999"})
    EXPECT_TRUE(bob.IsRefused("Server.Command", {{"command", wrong}}, "console.needs_amount")) << wrong;
  EXPECT_TRUE(bob.IsRefused("Server.Command", {{"command", "ls /"}}, "console.unknown"));
  EXPECT_EQ(bob.player.Xp(Backend::Mode::Classic), 0);

  // In an older file two accounts may have the name.
  Server().accounts.Link(NewPerson().player, Accounts::Key::Login, "Mira");
  // A name that fits two accounts makes nobody admin, so bob loses his rights. The sender is
  // checked before the command, which is absent here.
  EXPECT_TRUE(bob.IsRefused("Server.Command", {}, "console.no_admin"));
}
