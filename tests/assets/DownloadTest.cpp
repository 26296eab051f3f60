/*
 * Checks downloads by what the server is asked for, which states are signalled and which files lie
 * on the disk. HostSome sets up one manifest with files of each way of loading, and the tests then
 * disturb the run: with missing files, cut connections, a blocked path, copies of the folder taken
 * in mid-download and a change of scene.
 */
#include <set>

#include "assets/services/IFileDownloader.h"
#include "tests/assets/AssetTest.h"

using namespace Assets::Services;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class DownloadTest : public AssetTest {
 protected:
  // Megabytes, so that a download takes several frames and can be observed half done.
  const std::string a = std::string(2'500'000, 'a'), b = std::string(1'500'000, 'b');

  // A prefetch of statics has to bring "a" and "b" but not the lazy "later". The bundle "c" comes
  // only when bundles are asked for as well.
  void HostSome() {
    Host(R"({"a": {"url": "@/a-1.txt", "loading": "prefetch"},
             "later": {"url": "@/later-1.txt", "loading": "lazy"},
             "b": {"url": "@/b-1.txt", "loading": "embed"}})",
         {{"a-1.txt", a}, {"b-1.txt", b}, {"c-1.bundle", "c"}, {"later-1.txt", "later"}},
         R"({"c": {"url": "@/c-1.bundle", "loading": "prefetch"}})");
  }
  DownloadInfo& Info() { return Get<IAssetPrefetcher>()->Info(); }
};

TEST_F(DownloadTest, FetchesWhatIsWantedAndMissingInOrder) {
  std::vector<std::string> steps;
  float latest = 0;
  Info().ChangeSignal.AddListener(lifetime, [&] { steps.push_back(ToText(Info().State)); });
  HostSome();
  // The manifest doesn't name old-1.txt, so the run has to delete it. It does name later-1.txt,
  // which stays although a prefetch wouldn't fetch it.
  Files::Write(folder + "/old-1.txt", "of an earlier manifest");
  Files::Write(folder + "/later-1.txt", "asked for some time");
  Get<IAssetPrefetcher>()->Prefetch(SourceType::Bundle | SourceType::Static);
  for (int frame = 0; frame < 60; ++frame) {
    Frames();
    // Progress may never fall from one frame to the next. It is a fraction that ends at 1, not at
    // 100.
    EXPECT_GE(Info().Percentage, latest);
    latest = Info().Percentage;
  }
  // The manifest comes first, then bundles, then statics in the order of the manifest.
  EXPECT_THAT(Asked(), ElementsAre("manifest", "c-1.bundle", "a-1.txt", "b-1.txt"));
  EXPECT_THAT(FilesOnDevice(), ElementsAre("a-1.txt", "b-1.txt", "c-1.bundle", "later-1.txt"));
  EXPECT_THAT(steps, ElementsAre("0", "1", "3"));
  EXPECT_EQ(latest, 1);

  // With everything in place only the manifest is requested again, and state 1 is skipped.
  steps.clear();
  Prefetch();
  EXPECT_THAT(Asked(), ElementsAre("manifest"));
  EXPECT_THAT(steps, ElementsAre("0", "3"));
}

TEST_F(DownloadTest, AFailureEndsTheRunAndKeepsWhatIsThere) {
  HostSome();
  // "a" comes before "b" in the manifest, so it is complete when the run fails and has to be kept.
  hosted.Remove("b-1.txt");
  Prefetch();
  EXPECT_EQ(Info().State, DownloadState::Error);
  EXPECT_THAT(FilesOnDevice(), ElementsAre("a-1.txt"));

  hosted["b-1.txt"] = b;
  // The connection breaks off in mid-answer. The list below shows that no part of the file may
  // remain under any name.
  server.interventions.Next("/files/b-1.txt", {.cut = true});
  Prefetch();
  EXPECT_EQ(Info().State, DownloadState::Error);
  EXPECT_THAT(FilesOnDevice(), ElementsAre("a-1.txt"));

  // Downloads are written to the name with ".download" first. A directory of that name makes the
  // writing fail although the server answers properly.
  std::filesystem::create_directory(folder + "/b-1.txt.download");  // the file can't be written
  Prefetch();
  EXPECT_EQ(Info().State, DownloadState::Error);
}

// What lies on the disk after each frame is what a killed program would leave behind.
TEST_F(DownloadTest, KilledAtAnyMomentItGoesOnWithTheHalfLoadedFile) {
  namespace fs = std::filesystem;
  HostSome();
  std::vector<fs::path> moments;
  std::set<std::string> seen;
  Get<IAssetPrefetcher>()->Prefetch(SourceType::Static);
  // A download can rename its file while the folder is being copied, which makes the copy throw.
  // The half-made copy is then removed and the copying starts over until it succeeds.
  const auto keep = [&](const fs::path& moment) {
    for (;;) {
      fs::remove_all(moment);
      try {
        return fs::copy(folder, moment);
      } catch (const fs::filesystem_error&) {  // a file got its final name just then
      }
    }
  };
  for (int frame = 0; frame < 60; ++frame) {
    Frames();
    if (!fs::exists(folder)) continue;
    const fs::path moment = data / ("moment" + ToText(frame));
    keep(moment);
    // A state is made of the names and sizes of the files, such as "a-1.txt.download65536 ". The
    // set sorts them, so equal folders give equal texts and only new states are kept as moments.
    std::set<std::string> files;
    for (const auto& file : fs::directory_iterator(moment))
      files.insert(file.path().filename().string() + ToText(file.file_size()));
    std::string state;
    for (const std::string& file : files) state += file + " ";
    if (!state.empty() && seen.insert(state).second) moments.push_back(moment);
  }
  // With fewer moments the loop below would hardly meet a half-loaded file.
  EXPECT_GT(moments.size(), 4u);

  for (const fs::path& moment : moments) {
    fs::remove_all(folder);
    fs::copy(moment, folder);
    std::vector<std::string> missing{"manifest"};
    // A file under its final name counts as complete and must not be requested again. The others
    // are expected after the manifest, in its order.
    for (const char* name : {"a-1.txt", "b-1.txt"})
      if (!fs::exists(moment / name)) missing.push_back(name);
    // Drops the requests of the run before, so that the comparison sees only those of this one.
    Asked();
    Prefetch();
    EXPECT_EQ(Asked(), missing) << moment;
    EXPECT_THAT(FilesOnDevice(), ElementsAre("a-1.txt", "b-1.txt"));
    // Compared within EXPECT_TRUE, so a failure doesn't print megabytes of text.
    EXPECT_TRUE(Files::Read(folder + "/a-1.txt") == a && Files::Read(folder + "/b-1.txt") == b) << moment;
  }
}

TEST_F(DownloadTest, OneFileIsFetchedOnceAtATime) {
  HostSome();
  const std::string url = server.Address() + "/files/a-1.txt", path = folder + "/a-1.txt";
  int done = 0;
  const auto fetch = [&] { Get<IFileDownloader>()->Download(url, path).Then(lifetime, [&] { ++done; }); };
  // The answer takes a second, so the second fetch, made in the next scene, finds the first still
  // on its way. Both have to be fulfilled by a single request.
  server.interventions.Next("/files/a-1.txt", {.delay = 1});
  fetch();
  NextScene();
  fetch();
  Advance(0.5);
  Get<IAssetManager>()->Reset();  // spares what is on its way
  EXPECT_THAT(FilesOnDevice(), ElementsAre("a-1.txt.download"));
  Advance(1);
  EXPECT_EQ(done, 2);
  EXPECT_THAT(Asked(), ElementsAre("a-1.txt"));
  EXPECT_TRUE(Files::Read(path) == a);
  // Nothing is on its way any more, so this time the finished file goes, too.
  Get<IAssetManager>()->Reset();
  EXPECT_THAT(FilesOnDevice(), IsEmpty());
}

}  // namespace
