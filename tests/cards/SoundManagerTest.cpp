/*
 * Checks the sound manager by advancing the engine's clock and reading the audio sources it plays
 * on. Music runs on the first two sources, which the fixture keeps as tracks; effects are counted
 * over whatever sources exist at that moment.
 */
#include "cards/sound/SoundManager.h"

#include "tests/support/EngineTest.h"

using namespace Utils::Sound;

namespace {

class SoundManagerTest : public EngineTest {
 protected:
  SoundManagerTest() { RegisterEngineTypes(); }
  std::shared_ptr<ISoundManager> sound = ISoundManager::For(true, true);
  // Declared after sound because members are initialised in order, and the sources are looked up
  // once the manager has been fetched.
  std::vector<AudioSource*> tracks = {Sources()[0], Sources()[1]};

  std::vector<AudioSource*> Sources() {
    std::vector<AudioSource*> all;
    for (const auto& component : scene.Find("Sounds/SoundCollection")->Components()) {
      if (auto* source = dynamic_cast<AudioSource*>(component.get())) all.push_back(source);
    }
    return all;
  }
  std::string Heard() const {
    std::string heard;
    for (AudioSource* track : tracks) {
      if (track->IsPlaying()) heard += std::to_string(static_cast<int>(track->Volume() * 100 + 0.5f)) + " ";
    }
    return heard;
  }
};

}  // namespace

TEST_F(SoundManagerTest, TracksCrossfadeAndTurnRound) {
  sound->Ambient().Play(Track::Menu);
  Advance(3.1);
  EXPECT_EQ(Heard(), "30 ");
  sound->Ambient().Play(Track::Game);
  // Partway through, both tracks stand at 8, so together they are quieter than the 30 of one.
  Advance(1.5);
  EXPECT_EQ(Heard(), "8 8 ");  // it dips
  sound->Ambient().Play(Track::Menu);
  Advance(3.1);
  EXPECT_EQ(Heard(), "30 ");
  EXPECT_TRUE(tracks[0]->IsPlaying());
}

TEST_F(SoundManagerTest, MutedMusicComesBack) {
  sound->Ambient().Play(Track::Menu);
  Advance(3.1);
  sound->Ambient().Mute();
  Advance(0.1);
  sound->Ambient().Unmute();  // before it has faded away
  Advance(0.5);
  EXPECT_EQ(Heard(), "30 ");

  sound->Ambient().Play(Track::Game);
  Advance(0.1);
  sound->Ambient().Mute();  // while both can be heard
  sound->Ambient().Play(Track::Menu);
  Advance(1);
  EXPECT_EQ(Heard(), "");
  // Fetching the manager again applies the two flags: music comes back, while effects go off and
  // the click below stays silent.
  EXPECT_EQ(ISoundManager::For(true, false), sound);
  Advance(1);
  EXPECT_TRUE(tracks[0]->IsPlaying());

  const auto playing = [&] {
    const auto all = Sources();
    return std::count_if(all.begin(), all.end(), [](AudioSource* source) { return source->IsPlaying(); });
  };
  sound->Effect().Play(Effect::Click);
  EXPECT_EQ(playing(), 1);
  sound->Effect().Unmute();
  sound->Effect().Play(Effect::CardFlipOver, 99);
  EXPECT_EQ(playing(), 2);
}
