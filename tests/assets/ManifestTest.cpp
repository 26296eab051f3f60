/*
 * Checks how a manifest is read from JSON, how the source of an asset is taken apart, and how the
 * manifest is loaded from the server. The first two need plain text only. The loading tests use
 * the fixture with its local server and show that the address is joined properly and that a failed
 * load leaves the manifest in use untouched.
 */
#include "assets/models/AssetManifest.h"

#include "assets/services/AssetSourceHelper.h"
#include "core/config/AppConfig.h"
#include "tests/assets/AssetTest.h"

using Assets::Models::AssetManifest;
using Assets::Services::AssetSourceHelper;
using Assets::Services::IManifestManager;

namespace {

// Values of the wrong type don't spoil the manifest: the number 7 leaves the version unset and
// "loading": 3 reads as empty. An "encrypted" of null means false, and an asset that is null is
// left out. Bundles keep the order of the text, "b" before "a".
TEST(AssetManifest, ReadsWhatIsThereInItsOrder) {
  const auto manifest = AssetManifest::Parse(R"({
    "version": 7,
    "bundles": {"b": {"url": "http://x/b-1.bundle", "loading": "prefetch"},
                "a": {"url": "http://x/a-1.bundle?x=1", "loading": 3}},
    "statics": {},
    "assets": {"one": {"type": "text", "source": "static://b", "encrypted": true},
               "two": {"source": "bundle://b/two", "encrypted": null}, "none": null}})");
  EXPECT_FALSE(manifest->Version);
  EXPECT_EQ(manifest->Bundles.Keys(), (List<std::string>{"b", "a"}));
  EXPECT_EQ(manifest->Bundles.Get("a")->Loading, "");
  EXPECT_TRUE(manifest->Assets.Get("one")->IsEncrypted);
  EXPECT_FALSE(manifest->Assets.Get("two")->IsEncrypted);
  EXPECT_FALSE(manifest->Assets.ContainsKey("none"));
}

TEST(AssetManifest, RefusesTextThatIsNoManifest) {
  // Puts one bundle entry into an otherwise complete manifest. The check with a proper address
  // shows that the frame itself is accepted, so refusals below are due to the entry.
  const auto withFile = [](const std::string& entry) {
    return R"({"version": "1", "bundles": {"a": )" + entry + R"(}, "statics": {}, "assets": {}})";
  };
  EXPECT_TRUE(AssetManifest::Parse(withFile(R"({"url": "http://x/a"})")));
  // A missing part is refused, unlike a version of the wrong type, which the test above lets pass.
  // So are addresses whose last part can't serve as a file name: an empty one, ".." and one with a
  // null character.
  const std::string broken[] = {
      "<html>",
      "[]",
      R"({"version": "1", "bundles": {}, "statics": {}})",
      R"({"bundles": {}, "statics": {}, "assets": {}})",
      R"({"version": "1", "bundles": [], "statics": {}, "assets": {}})",
      withFile("null"),
      withFile(R"({"url": 1})"),
      withFile(R"({"url": "http://x/"})"),
      withFile(R"({"url": "http://x/.."})"),
      withFile(R"({"url": "http://x/a\u0000"})"),
  };
  for (const std::string& text : broken) EXPECT_ANY_THROW(AssetManifest::Parse(text)) << text;
}

TEST(AssetSourceHelper, ReadsPlaces) {
  // Joins the three answers with bars, so "||" means that the source fits neither form.
  const auto read = [](const char* source) {
    const AssetManifest::Asset asset{"", source, "", false};
    return AssetSourceHelper::StaticName(asset) + "|" + AssetSourceHelper::BundleName(asset) + "|" +
           AssetSourceHelper::NameInBundle(asset);
  };
  EXPECT_EQ(read("static://a/b"), "a/b||");
  EXPECT_EQ(read("bundle://a/b"), "|a|b");
  // A bundle source needs exactly two parts, neither of them empty. The name of a static file may
  // contain slashes, as "a/b" above shows.
  for (const char* neither : {"bundle://a", "bundle://a/b/c", "bundle:///b", "bundle://a/", "file://a", ""})
    EXPECT_EQ(read(neither), "||") << neither;
}

using ManifestTest = AssetTest;
using Backend::WebCall;
using Backend::WebReply;

TEST_F(ManifestTest, OneSlashStandsBetweenTheServerAndItsName) {
  Host("{}", {});
  // Tries all four combinations of a slash at the end of the server and at the beginning of the
  // path. Both or none must lead to the same request as one.
  for (const std::string end : {"", "/"}) {
    AppConfig::Build().CurrentConfig->BootServer = server.Address() + end;
    for (const std::string begin : {"", "/"}) {
      config->Update({{"assets", ValueDictionary{{"manifest", begin + "files/manifest"}}}});
      Get<IManifestManager>()->Load();
      Advance(1);
      EXPECT_THAT(Asked(), testing::ElementsAre("manifest")) << server.Address() + end << " + " << begin;
    }
  }
}

TEST_F(ManifestTest, AFailedLoadLeavesTheOneBefore) {
  std::string heard;
  // Returns "loaded", the error message, or an empty text when no answer came within the second.
  const auto load = [&] {
    heard.clear();
    Get<IManifestManager>()->Load().Then(
        lifetime, [&] { heard = "loaded"; }, [&](const std::exception& error) { heard = error.what(); });
    Advance(1);
    return heard;
  };
  Host("{}", {});
  EXPECT_EQ(load(), "loaded");
  const auto first = Get<IManifestManager>()->Manifest();

  NextScene();
  session->region = "eu";
  std::string region;
  // Answers with status 200, so the load below can fail only because the text is no manifest. The
  // region is noted to show that it was sent along.
  server.web.On("/elsewhere", [&](const WebCall& call) {
    region = call.query.Get("region");
    return WebReply{200, "<html>"};
  });
  EXPECT_EQ(load(), "loaded");
  // Pointers are compared, so a new load has to bring a new object even though the text is the
  // same.
  EXPECT_NE(Get<IManifestManager>()->Manifest(), first);

  const auto latest = Get<IManifestManager>()->Manifest();
  // Three ways to fail follow: an error status, a broken connection and an unreadable text. After
  // all of them the manager must still hold the very same object.
  server.interventions.Next("/files/manifest", {.status = 503});
  EXPECT_EQ(load(), "HTTP/1.1 503 Service Unavailable");
  server.interventions.Next("/files/manifest", {.cut = true});
  EXPECT_NE(load(), "loaded");
  // The address is complete and already has a query, to which the region has to be added.
  config->Update({{"assets", ValueDictionary{{"manifest", server.Address() + "/elsewhere?x=1"}}}});
  EXPECT_NE(load(), "loaded");
  EXPECT_EQ(region, "eu");
  EXPECT_EQ(Get<IManifestManager>()->Manifest(), latest);
}

}  // namespace
