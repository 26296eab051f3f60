/*
 * Checks that pictures from the network are copied to the disk, served from there and removed
 * again when they are old. Width asks for a picture and gives its width, and Asked tells whether
 * the server was needed for it.
 */
#include "assets/services/TextureManagers.h"

#include "tests/assets/AssetTest.h"

using namespace Assets::Services;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class TextureManagerTest : public AssetTest {
 protected:
  const std::string copy = (data / "cachedTextures").string() + "/";

  // Its width, 0 when nothing came.
  int Width(const std::string& url) {
    int width = 0;
    // The copy has to be on the disk already when the texture is handed over, which is checked
    // inside the callback.
    Get<ITextureManager>()->GetRemoteTexture(url, lifetime, [&](const auto& texture) {
      EXPECT_TRUE(Files::Exists(copy + CachedTextureManager::FileName(url)))
          << "whoever asks next downloads it, too";
      width = texture->Width();
    });
    Advance(1);
    return width;
  }
};

TEST_F(TextureManagerTest, KeepsCopiesOfPicturesOnly) {
  const std::string url = server.Address() + "/files/square";
  const std::string picture = R"(<svg xmlns="http://www.w3.org/2000/svg" width="30" height="20"/>)";
  // Pins the naming of the copies, since with another scheme the existing copies would no longer
  // be found.
  EXPECT_EQ(CachedTextureManager::FileName("abc"), "418632AA");

  // Neither a web page with status 200 nor a picture with status 404 may be kept. So the first
  // three calls reach the server, and only the fourth is served from the copy.
  hosted["square"] = R"(<html xmlns="http://www.w3.org/1999/xhtml"><body>Please log in</body></html>)";
  EXPECT_EQ(Width(url), 0);
  hosted["square"] = picture;
  server.interventions.Next("/files/square", {.status = 404});
  EXPECT_EQ(Width(url), 0);
  EXPECT_EQ(Width(url), 30);
  EXPECT_EQ(Asked().size(), 3u);
  EXPECT_EQ(Width(url), 30);
  EXPECT_THAT(Asked(), IsEmpty());

  // A copy that breaks off after 40 characters is no picture. It has to be downloaded again and
  // replaced by the whole one.
  Files::Write(copy + CachedTextureManager::FileName(url), picture.substr(0, 40));
  EXPECT_EQ(Width(url), 30);
  EXPECT_THAT(Asked(), ElementsAre("square"));
  EXPECT_EQ(Files::Read(copy + CachedTextureManager::FileName(url)), picture);

  Get<ITextureManager>()->Clear();
  EXPECT_EQ(Width(url), 30);
  EXPECT_THAT(Asked(), ElementsAre("square"));
  EXPECT_EQ(Width(""), 0);
}

TEST_F(TextureManagerTest, OldCopiesGo) {
  Files::Write(copy + "00000001", "picture");
  // The file carries the time of the real clock, the runtime has its own. Passing the difference
  // first makes the copy 11 hours old, and two more hours make it 13, so the limit lies in
  // between.
  const double age =
      std::difftime(std::time(nullptr), std::chrono::system_clock::to_time_t(runtime.clock.Wall()));
  time->Pass(age + 11 * 3600);
  Get<ITextureManager>()->CleanUpCache();
  EXPECT_TRUE(Files::Exists(copy + "00000001"));
  time->Pass(2 * 3600);
  Get<ITextureManager>()->CleanUpCache();
  EXPECT_FALSE(Files::Exists(copy + "00000001"));
}

}  // namespace
