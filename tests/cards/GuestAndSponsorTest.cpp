/*
 * Checks two small views, the overlay for guests and the sponsor logo, mostly by hanging them
 * under the credits screen that the fixture opens as a guest. Data reaches them as messages pushed
 * to the player, and a wait of 0 lets them react before anything is read. For the logos a
 * recording texture loader is bound first, so the choice of picture is read from the address asked
 * for and nothing is downloaded.
 */
#include "cards/shared/views/GuestOverlay.h"
#include "cards/shared/views/SponsorLogo.h"
#include "engine/resources/Resources.h"
#include "engine/ui/RawImage.h"
#include "shell/credits/Credits.h"
#include "tests/game/JourneyTest.h"

// Both are parts of a screen; any screen will do.
class GuestAndSponsorTest : public JourneyTest {
 protected:
  GuestAndSponsorTest() {
    Start();
    Do("click Guest", "click More", "click Credits");
  }
  Object& Host() { return Find<Credits::Views::CreditsView>()->GetObject(); }

  struct Loader : Core::Services::ITextureLoader {
    // Keeps just the latest address and leaves the callback uncalled, so no texture reaches the
    // view.
    void GetRemoteTexture(const std::string& url, Lifetime&,
                          std::function<void(std::shared_ptr<Texture>)>) override {
      asked = url;
    }
    std::string asked;
  };
  std::shared_ptr<Loader> WatchPictures() {
    const auto loader = std::make_shared<Loader>();
    Context::Current()->injector.Bind<Core::Services::ITextureLoader>().To(loader);
    return loader;
  }
};

TEST_F(GuestAndSponsorTest, TheOverlayCoversForAsLongAsThePlayerIsAGuest) {
  Template::Copy(Resources::Current().Load<Template>("Cards/GuestOverlay"), &Host())
      .Add<Shared::Views::GuestOverlay::GuestOverlayView>();
  Do("wait 0");
  EXPECT_TRUE(Shows("guest_overlay.info"));
  // False comes first, so the overlay that is already up has to go and then come back.
  for (const bool isGuest : {false, true}) {
    Me().Push("Me.User", {{"guest", isGuest}});
    Do("wait 0");
    EXPECT_EQ(Shows("guest_overlay.info"), isGuest);
  }
  Do("click ConnectGuest");
  EXPECT_NE(Place().find("Connect"), std::string::npos) << Place();
}

TEST_F(GuestAndSponsorTest, TheLogoShowsThePictureOfItsPlace) {
  const auto loader = WatchPictures();
  Me().Push("GameConfig",
            {{"sponsoring", ValueDictionary{{"world_main", "main.png"}, {"world_evolution", "evo.png"}}}});
  Get<Core::Services::IWorldResolver>()->ToEvolution();
  Do("wait 0");

  using enum Core::Models::Config::SponsorConfig::SponsorSection;
  // The world is in evolution throughout. With differs false the second section is ignored, giving
  // main.png; with it true NONE and RankingEvolution ask for nothing instead of falling back to
  // WorldMain. Youtuber asks for nothing although WorldEvolution has a picture, so Section counts
  // there too.
  const struct {
    Core::Models::Config::SponsorConfig::SponsorSection section, forEvolution;
    bool differs;
    const char* shown;
  } cases[] = {{WorldMain, WorldEvolution, false, "main.png"},
               {WorldMain, WorldEvolution, true, "evo.png"},
               {WorldMain, NONE, true, ""},
               {WorldMain, RankingEvolution, true, ""},
               {Youtuber, WorldEvolution, true, ""}};
  for (const auto& [section, forEvolution, differs, shown] : cases) {
    // A logo without a picture asks for nothing, so the address of the case before would still
    // stand here.
    loader->asked.clear();
    Object& object = Scene::Current().Create("Sponsor", &Host());
    object.Add<RawImage>();
    auto* image = object.Add<Core::Views::RemoteImage::EngineUIRemoteImage>();
    auto& logo = *object.Add<Shared::Views::SponsorLogo>();
    logo.SponsorImage = image;
    logo.Section = section;
    logo.SectionForEvolution = forEvolution;
    logo.UseDifferentSectionsPerWorldState = differs;
    Do("wait 0");
    EXPECT_EQ(loader->asked, shown);
  }
}

TEST_F(GuestAndSponsorTest, HomeTheClassicMenuAndTheRankingShowTheirSponsors) {
  const auto loader = WatchPictures();
  Me().Push("GameConfig", {{"sponsoring", ValueDictionary{{"world_main", "main.png"},
                                                          {"world_classic", "classic.png"},
                                                          {"ranking_classic", "ranking.png"}}}});
  Do("click Back");
  EXPECT_EQ(loader->asked, "main.png");
  Do("click Classic");
  EXPECT_EQ(loader->asked, "classic.png");
  Do("click CloseClassic", "click Ranking");
  EXPECT_EQ(loader->asked, "ranking.png");
}
