/*
 * Loads assets from hosted files, bundles and the local server, and checks what is downloaded,
 * what is shared and which error a failure gives. Host and Prefetch make a manifest known, Text
 * and Load then request single assets, and Asked tells which files were fetched. Before the
 * manifest is there, no asset can be found. The last two tests take the cache and the limit on
 * parallel jobs by themselves, settling their promises by hand.
 */
#include "assets/services/PromisingCache.h"
#include "assets/services/Slots.h"
#include "engine/device/Cipher.h"
#include "engine/render/Sprite.h"
#include "engine/resources/AssetBundle.h"
#include "tests/assets/AssetTest.h"

using namespace Assets::Services;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

constexpr char Square[] = R"(<svg xmlns="http://www.w3.org/2000/svg" width="30" height="20"/>)";

using AssetManagerTest = AssetTest;

TEST_F(AssetManagerTest, LoadsEachFileOnceAndDownloadsWhatIsMissing) {
  const std::string bundle =
      AssetBundle::Pack({{"hello.txt", "Hello"}, {"square.svg", Square}, {"broken.png", "?"}});
  // The file gone-1.txt is listed but not hosted, and c-1.bundle is cut to its first 60 bytes, so
  // it arrives but can't be opened. The entries after them name a content missing from its bundle,
  // a bundle missing from the manifest and a source of an unknown kind.
  Host(
      R"({"a": {"url": "@/a-1.txt", "loading": "lazy"}, "gone": {"url": "@/gone-1.txt", "loading": "lazy"}})",
      {{"a-1.txt", "content"}, {"b-1.bundle", bundle}, {"c-1.bundle", bundle.substr(0, 60)}},
      R"({"b": {"url": "@/b-1.bundle", "loading": "lazy"}, "cut": {"url": "@/c-1.bundle", "loading": "lazy"}})",
      {{"hello", ValueDictionary{{"source", "bundle://b/hello"}}},
       {"square", ValueDictionary{{"source", "bundle://b/square"}}},
       {"broken", ValueDictionary{{"source", "bundle://b/broken"}}},
       {"nowhere", ValueDictionary{{"source", "bundle://b/nowhere"}}},
       {"cut", ValueDictionary{{"source", "bundle://cut/hello"}}},
       {"unlisted", ValueDictionary{{"source", "bundle://d/hello"}}},
       {"strange", ValueDictionary{{"source", "file://b"}}}});
  EXPECT_FALSE(Get<IAssetManager>()->IsAvailable("a"));
  EXPECT_EQ(Text("a"), "Unknown asset: a");
  Prefetch();
  // Drops the requests made so far, so that the check below sees only those for the assets.
  Asked();

  std::string error;
  // Both requests are made before either is waited for, and they must end with the very same
  // texture.
  std::vector<std::shared_ptr<Texture>> squares(2);
  for (auto& square : squares) {
    Get<IAssetManager>()->Request<Texture>("square").Then(lifetime,
                                                          [&](const auto& loaded) { square = loaded; });
  }
  EXPECT_EQ(Load<Sprite>("square", error)->region, (Rect{0, 0, 30, 20}));
  EXPECT_TRUE(squares[0] && squares[0] == squares[1]);
  EXPECT_EQ(Text("hello"), "Hello");
  EXPECT_EQ(Text("a"), "content");
  // Four requests for contents of bundle b have led to one download.
  EXPECT_THAT(Asked(), ElementsAre("b-1.bundle", "a-1.txt"));

  const std::pair<const char*, const char*> failures[] = {
      {"square", "Failed to load asset \"square\""},  // no text
      {"nowhere", "Failed to load asset \"nowhere\""},
      {"cut", "Failed to load AssetBundle"},
      {"unlisted", "The manifest has no file: d"},
      {"strange", "Unknown source: file://b"},
      {"gone", "Download failed"},
  };
  // Text gives the error message when loading fails, so each message shows how far its asset got.
  for (const auto& [asset, failure] : failures) EXPECT_THAT(Text(asset), HasSubstr(failure));
  EXPECT_FALSE(Load<Texture>("broken", error));
  // The content of "a" has been loaded as text already; asking for it as a picture must still fail
  // by itself.
  EXPECT_FALSE(Load<Texture>("a", error));
  EXPECT_EQ(error, "Cannot load texture from bytes");
  EXPECT_FALSE(Load<AssetBundle>("a", error));
  EXPECT_EQ(error, "Unsupported static loading of type: AssetBundle");

  // A failed download isn't remembered: once the file is hosted, the next request gets it.
  hosted["gone-1.txt"] = "back";
  EXPECT_EQ(Text("gone"), "back");

  Get<IAssetManager>()->ClearCache();
  NextScene();
  Asked();
  EXPECT_EQ(Text("hello"), "Hello");
  // With the cache cleared and the scene changed, the bundle is read again without another
  // download.
  EXPECT_THAT(Asked(), ElementsAre());
}

TEST_F(AssetManagerTest, EncryptedAssetsOfTheLocalServer) {
  server.assets.AddFile("secret.txt", "whisper", {.encrypted = true});
  server.assets.AddBundle("pictures", {{"square", Square}}, ".svg", {.encrypted = true});
  config->Update({{"assets", ValueDictionary{{"manifest", "/assets/manifest.json"}}}});
  Prefetch(SourceType::Bundle | SourceType::Static);
  EXPECT_EQ(Text("secret.txt"), "whisper");
  std::string error;
  const auto square = Load<Texture>("square", error);
  ASSERT_TRUE(square) << error;
  EXPECT_EQ(square->Width(), 30);

  // From here on the server encrypts with another key than the game decrypts with. Both assets are
  // added again, to be encrypted with it.
  const std::string key = std::exchange(server.assets.key, std::string(16, 'x'));
  server.assets.AddFile("secret.txt", std::string(100, 'a'), {.encrypted = true});
  server.assets.AddBundle("pictures", {{"square", Square}}, ".svg", {.encrypted = true});
  Prefetch(SourceType::Bundle | SourceType::Static);
  // For the text it is enough that the original doesn't come out; the picture has to fail with the
  // error for decryption.
  EXPECT_NE(Text("secret.txt"), std::string(100, 'a'));
  EXPECT_FALSE(Load<Texture>("square", error));
  EXPECT_EQ(error, "Failed to decrypt asset");
}

TEST_F(AssetManagerTest, TheGamesOwnAssets) {
  config->Update({{"assets", ValueDictionary{{"manifest", "/assets/manifest.json"}}}});
  Prefetch(SourceType::Bundle | SourceType::Static);
  EXPECT_THAT(Text("config/cards.json"), testing::StartsWith(R"({"teams":)"));
  EXPECT_THAT(Text("babel/de.json"), HasSubstr("Abseitsfalle"));
  std::string error;
  EXPECT_TRUE(Load<Texture>("evo/norrhamn/0_0", error)) << error;
}

TEST(PromisingCache, WhatFailedCanBeAskedForAgainAtOnce) {
  std::vector<Promise<int>::Resolver> loads;
  PromisingCache<int, int> cache(
      [&](int) { return Promise<int>([&](auto load) { loads.push_back(load); }); });
  Lifetime lifetime;
  std::vector<int> answers;
  const auto note = [&](int answer) { answers.push_back(answer); };
  // Asks again from within the rejection. The failed entry must be gone by then, or this would get
  // the old failure and no second load would begin.
  cache.Get(1).Then(lifetime, note, [&](const std::exception&) { cache.Get(1).Then(lifetime, note); });
  cache.Get(1).Then(lifetime, note, [&](const std::exception&) { answers.push_back(-1); });
  // Two requests for the same key share one load.
  ASSERT_EQ(loads.size(), 1u);
  loads[0].Reject(std::runtime_error("no"));
  ASSERT_EQ(loads.size(), 2u);
  EXPECT_TRUE(cache.IsPending());
  // Clearing while the second load is pending must not cut off the one who waits for it.
  cache.Clear();
  loads[1].Resolve(7);
  cache.Get(1).Then(lifetime, note);
  // The second listener notes -1 at the failure and the first gets 7 from the second load. The
  // last request gets the other 7 although no third load was ever resolved, so the result was kept
  // in spite of Clear.
  EXPECT_THAT(answers, ElementsAre(-1, 7, 7));
}

// With two slots and four jobs, two start at once. A job that fails frees its slot just as one
// that succeeds: the rejection starts the third and the resolution the fourth.
TEST(Slots, OthersWaitTheirTurn) {
  Slots slots(2);
  std::vector<Promise<>::Resolver> jobs;
  const auto job = [&] { return Promise<>([&](auto resolver) { jobs.push_back(resolver); }); };
  for (int i = 0; i < 4; ++i) slots.Run(job);
  EXPECT_EQ(jobs.size(), 2u);
  jobs[1].Reject(std::runtime_error("no"));
  EXPECT_EQ(jobs.size(), 3u);
  jobs[0].Resolve();
  EXPECT_EQ(jobs.size(), 4u);
}

}  // namespace
