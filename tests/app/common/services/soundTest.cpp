/*
 * Checks which path each sound function asks for and when the sound stops, with FakeAudio noting
 * what would be heard. The fixture starts the game's flow, on which playing depends, and stops it
 * again after each test. Other cases cover lengths and file names that change with edition,
 * language and platform.
 */
#include <gtest/gtest.h>

#include "app/common/device/sdkHooks.h"
#include "app/common/device/settings.h"
#include "app/common/services/gameFlow.h"
#include "app/common/services/sound.h"
#include "app/common/services/soundMgr.h"
#include "app/constdef/edition.h"
#include "engine/scene/stage.h"
#include "engine/system/files.h"
#include "fakeAudio.h"
#include "fakeNative.h"
#include "scratchFolder.h"

namespace {

class SoundTest : public testing::Test {
 protected:
  void SetUp() override {
    // The volume is set before the flow starts, so that the start can hand it to the audio.
    VornDConfigSet("System:GameOptionsView:soundVolume~float", 0.5);
    g_gameFlow::start();
  }
  void TearDown() override {
    g_gameFlow::stop();
    setEdition("");
  }
  // Needs at least one sound to have been played, since back() of an empty list is undefined.
  const std::string& last() { return audio_.heard.back(); }

  ScratchFolder folder_;
  FakeAudio audio_;
};

TEST_F(SoundTest, NamesBecomePaths) {
  EXPECT_EQ(audio_.effectsVolume, 0.5);
  EXPECT_EQ(audio_.musicVolume, 1);
  EXPECT_EQ(VornDPlaySound(), "music/Sound/city_click.mp3");
  EXPECT_EQ(last(), "music/Sound/city_click.mp3");
  VornDPlaySound("uicontrol", 39);
  EXPECT_EQ(last(), "music/Sound/uicontrol.mp3");
  EXPECT_EQ(VornDPlaySound("hero", {}, 3), "music/Sound/hero_3.mp3");
  EXPECT_EQ(VornDPlayLongSound("words"), "music/LongSound/words.mp3");
  // A name that isn't text gives an empty path, and the channel set below gives nil. Neither plays
  // anything, so four sounds are heard in all.
  EXPECT_EQ(VornDPlayLongSound(3), "");
  sdkConstSaveTable().set("userSDKManager.getChannel", "vantix");
  EXPECT_EQ(VornDPlayLongSound("words"), Value());
  sdkConstSaveTable().clear();
  EXPECT_EQ(audio_.heard.size(), 4u);
}

TEST_F(SoundTest, StopsByPathAndKind) {
  std::string path = VornDPlaySound("drum", {}, {}, true);
  // This stops short effects alone, so a sound started by VornDPlaySound goes on until it is
  // stopped by its path.
  VornDStopShortSfx(path);
  EXPECT_TRUE(audio_.isPlaying(path));
  VornDStopSound(path);
  EXPECT_FALSE(audio_.isPlaying(path));

  VornDPlayMusic("music/BGM/city.mp3", true);
  VornDPlayMusic("music/BGM/city.mp3", true);  // the music goes on, and doesn't start again
  EXPECT_EQ(std::count(audio_.heard.begin(), audio_.heard.end(), "music/BGM/city.mp3"), 1);
  VornDStopMusic();
  EXPECT_EQ(audio_.music(), "");

  VornDPlayLoopSfx(path);
  // The end of the flow silences the loop. TearDown then stops the flow a second time.
  g_gameFlow::stop();
  EXPECT_FALSE(audio_.isPlaying(path));
  EXPECT_EQ(VornDPlayShortSfx(path), path);  // without the game's flow, nothing plays the sound
  EXPECT_FALSE(audio_.isPlaying(path));
}

TEST_F(SoundTest, AFlowWaitsForAShortEffect) {
  Ref<Context> root = g_gameFlow::getObject();
  root->call(VornDGetSoungMgr()->tabPlayShortSfx("a"), "wait");
  // The effect is still playing, so the frame leaves the waiting flow in place. It ends in the
  // first frame after the sound has finished.
  Stage::get().frame(1 / 60.0);
  EXPECT_TRUE(root->hasSub("wait"));
  audio_.finishAll();
  Stage::get().frame(1 / 60.0);
  EXPECT_FALSE(root->hasSub("wait"));
  root->call(VornDGetSoungMgr()->tabPlayShortSfx("b"), "wait");
  // Stopping the flow that waits also stops its effect.
  root->stop("wait");
  EXPECT_FALSE(audio_.isPlaying("b"));
}

TEST_F(SoundTest, EachEditionHasItsOwnLengths) {
  files::write(folder_.path("config/sound_cfg.json"), R"({"a.mp3": {"leng": 2}})");
  files::write(folder_.path("config/zym_sound_cfg.json"), R"({"a.mp3": {"leng": 3}})");
  files::addSearchPath(folder_.path());
  setEdition("kest");
  EXPECT_EQ(VornDGetSoundLeng("a.mp3"), 2);
  setEdition("zym");
  EXPECT_EQ(VornDGetSoundLeng("a.mp3"), 3);
  EXPECT_EQ(VornDGetSoundLeng("b.mp3"), Value());
  // The folder is removed with the fixture, so it mustn't stay among the search paths.
  files::clearSearchPaths();
}

TEST_F(SoundTest, FileNamesFollowEditionLanguageAndPlatform) {
  VornDConfigSet("System:GameLanguageView:language~string", "tr");
  setEdition("kest");
  EXPECT_EQ(getAudioFileNameByPlatform("worldMap", "BGM"), "music/BGM/worldMap_tr.mp3");
  EXPECT_EQ(getAudioFileNameByPlatform("city", "BGM"), "music/BGM/city.mp3");
  setEdition("zym");
  EXPECT_EQ(getAudioFileNameByPlatform("worldMap", "BGM"), "music/BGM/worldMap.mp3");
  EXPECT_EQ(getImageFileNameByPlatform("worldMap/border"), "worldMap/border.png");
  // From here on the platform is Android, where pictures get another ending unless one is given.
  FakeNative phone("android");
  EXPECT_EQ(getImageFileNameByPlatform("a"), "a.pkm");
  EXPECT_EQ(getImageFileNameByPlatform("a", "png"), "a.png");
}

}  // namespace
