/*
 * Checks when sounds start, end and report their end, first on a fake without a device and then on
 * SDL's real mixer. Ends are told from update(), so the tests call play or stop, see that nothing
 * has been told yet, and then run update(). The device tests choose SDL's driver through the
 * environment and share Audio::current(), so they stop their music and unset the variable when
 * done.
 */
#include <SDL_events.h>
#include <SDL_mixer.h>
#include <SDL_timer.h>
#include <gtest/gtest.h>

#include <cmath>
#include <cstdint>

#include "engine/base/log.h"
#include "engine/system/clock.h"
#include "engine/system/files.h"
#include "fakeAudio.h"
#include "scratchFolder.h"

namespace {

// A tone of one channel with 16 bits, as a .wav file.
std::string tone(double seconds) {
  // The header takes 44 bytes: 12 for RIFF and WAVE, 24 for the format, 8 before the samples. The
  // numbers are copied as they lie in memory, which is right on a little-endian machine only. In
  // 0x00010001 the low half says PCM and the high half one channel; 0x00100002 is 2 bytes per
  // frame and 16 bits per sample. A tone of 0.05 seconds has 2205 samples, so size is 4410 and
  // whole 4446.
  constexpr int rate = 44100;
  std::vector<std::int16_t> samples(std::size_t(seconds * rate));
  for (std::size_t i = 0; i < samples.size(); ++i) {
    samples[i] = std::int16_t(1000 * std::sin(double(i) * 0.06));
  }
  std::uint32_t size = std::uint32_t(samples.size() * 2), whole = size + 36;
  std::uint32_t format[] = {16, 0x00010001, rate, rate * 2, 0x00100002};
  std::string file = "RIFF";
  file.append(reinterpret_cast<char*>(&whole), 4).append("WAVEfmt ");
  file.append(reinterpret_cast<char*>(format), sizeof format).append("data");
  file.append(reinterpret_cast<char*>(&size), 4);
  return file.append(reinterpret_cast<char*>(samples.data()), size);
}

TEST(Audio, TellsOfEachEndOnceInALaterFrame) {
  FakeAudio audio;
  std::string ended;
  SoundId first = audio.play("a", {}, [&] { ended += 'a'; });
  audio.play("b", {.isLooped = true}, [&] {
    ended += 'b';
    // A sound begun while ends are being told must not end in that same update, so "c" is still
    // playing below.
    audio.play("c", {}, [&] { ended += 'c'; });
  });
  audio.update();
  EXPECT_EQ(ended, "");
  audio.stop(first);
  EXPECT_EQ(ended, "");
  audio.update();
  EXPECT_EQ(ended, "a");
  // The cast makes the lookup start in Audio, whose isPlaying takes an id; the fake is asked by
  // name below.
  EXPECT_FALSE(static_cast<Audio&>(audio).isPlaying(first));
  audio.finishAll();
  audio.update();
  EXPECT_EQ(ended, "ab");
  EXPECT_TRUE(audio.isPlaying("c"));
  audio.stop(first);  // long gone
  EXPECT_EQ(audio.heard, (std::vector<std::string>{"a", "b", "c"}));
}

TEST(Audio, AnUnsetVolumeIsFull) {
  FakeAudio audio;
  audio.setMusicVolume(0.25);
  // Volumes above 1 are cut to 1, and an empty one counts as 1.
  audio.setEffectsVolume(7);
  EXPECT_EQ(audio.musicVolume, 0.25);
  EXPECT_EQ(audio.effectsVolume, 1);
  audio.setMusicVolume({});
  EXPECT_EQ(audio.musicVolume, 1);
}

// On SDL's device without a loudspeaker, which takes sound at its true pace.
TEST(Audio, TheDevicePlaysFilesAndRulesAndPassesOverMissingSounds) {
  ScratchFolder folder;
  ::setenv("SDL_AUDIODRIVER", "dummy", 1);
  files::write(folder.path("short.wav"), tone(0.3));
  files::write(folder.path("bad.wav"), "no sound");
  files::resourceFolder();
  Audio& audio = Audio::current();
  LogRecorder log;
  int ended = 0;
  // A missing sound still gets an id that plays until the next update, so a caller waiting for its
  // end isn't left hanging. Two plays of the same name write one line to the log.
  SoundId missing = audio.play("music/Sound/none.mp3", {}, [&] { ++ended; });
  audio.play("music/Sound/none.mp3", {}, [&] { ++ended; });
  EXPECT_TRUE(audio.isPlaying(missing));
  EXPECT_EQ(ended, 0);
  audio.update();
  EXPECT_EQ(ended, 2);
  EXPECT_EQ(log.lines().size(), 1u);

  audio.play(folder.path("bad.wav"));
  EXPECT_TRUE(log.has("bad.wav: "));
  SoundId looped = audio.play(folder.path("short.wav"), {.isLooped = true});
  SoundId once = audio.play(folder.path("short.wav"), {}, [&] { ++ended; });
  SoundId made = audio.play("music/Sound/city_click.mp3");  // by the rules for its name
  audio.playMusic(folder.path("short.wav"));
  audio.update();
  EXPECT_TRUE(audio.isPlaying(once));
  EXPECT_TRUE(audio.isPlaying(made));
  // Gives the sound of 0.3 seconds at least 2 seconds (400 times 5 ms) to end, so a failure can't
  // hang the test.
  for (int i = 0; i < 400 && audio.isPlaying(once); ++i) {
    SDL_Delay(5);
    audio.update();
  }
  // Two missing sounds and the one that played through.
  EXPECT_EQ(ended, 3);
  EXPECT_TRUE(audio.isPlaying(looped));
  audio.playMusic("music/BGMGuide/bgm_guide_005.mp3");  // replaced before it is made
  audio.playMusic("music/BGMBeauty/bgm_beauty_001.mp3");
  for (int i = 0; i < 4000 && !Mix_PlayingMusic(); ++i) {
    SDL_Delay(5);
    audio.update();
  }
  EXPECT_TRUE(Mix_PlayingMusic());
  audio.stop(looped);
  audio.stopMusic();
  audio.update();
  EXPECT_FALSE(audio.isPlaying(looped));
  ::unsetenv("SDL_AUDIODRIVER");
}

TEST(Audio, MusicPlaysOnWhenADeviceHasComeBack) {
  ScratchFolder folder;
  SteppedClock clock;
  files::write(folder.path("short.wav"), tone(0.05));
  Audio& audio = Audio::current();
  ::setenv("SDL_AUDIODRIVER", "dummy", 1);
  audio.playMusic(folder.path("short.wav"));
  ::setenv("SDL_AUDIODRIVER", "none", 1);
  SDL_Event gone{.adevice = {.type = SDL_AUDIODEVICEREMOVED, .which = 2}};
  SDL_PushEvent(&gone);
  audio.update();
  EXPECT_FALSE(Mix_PlayingMusic());
  ::setenv("SDL_AUDIODRIVER", "dummy", 1);
  // Steps the clock on, so that the next attempt to open the device is due without real waiting.
  clock.step(60);
  audio.update();
  EXPECT_TRUE(Mix_PlayingMusic());
  audio.stopMusic();
  ::unsetenv("SDL_AUDIODRIVER");
}

}  // namespace
