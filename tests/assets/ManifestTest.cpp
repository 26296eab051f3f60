#include <gtest/gtest.h>

#include "assets/models/AssetManifest.h"

using Assets::Models::AssetManifest;

namespace {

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

}  // namespace
