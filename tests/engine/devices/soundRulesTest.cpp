/*
 * Renders sounds from rules chosen by file name and measures the resulting .wav data.
 * soundByRules() gives a score or nothing, play() turns it into the bytes of a file, and Wave
 * reads those back to tell length and loudness.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <cstdint>
#include <cstring>

#include "engine/devices/soundRules.h"

namespace {

// Expects a plain header of 44 bytes, with the sample rate at byte 24 and 16 bit samples of one
// channel after it. The zero in rate is set before the constructor's body runs, so it doesn't undo
// the copy.
struct Wave {
  explicit Wave(const std::string& wav) : samples((wav.size() - 44) / 2) {
    std::memcpy(samples.data(), wav.data() + 44, samples.size() * 2);
    std::memcpy(&rate, wav.data() + 24, 4);
  }
  double seconds() const { return double(samples.size()) / rate; }
  int most() const {
    int most = 0;
    // The samples are widened to int first, so that -32768 has an absolute value that fits.
    for (int sample : samples) most = std::max(most, std::abs(sample));
    return most;
  }
  std::vector<std::int16_t> samples;
  std::uint32_t rate = 0;
};

TEST(SoundRules, WhatTheGamePlaysCanBeHeard) {
  struct {
    const char* name;
    double least, most;  // seconds
  } cases[] = {{"Sound/city_click", 0.02, 0.5},    {"Sound/uicontrol", 0.02, 0.5},
               {"Sound/click_chat", 0.02, 0.5},    {"Sound/ui_1", 0.02, 0.5},
               {"Sound/normal_3", 0.02, 0.5},      {"Sound/innerControl_7", 0.1, 2},
               {"Sound/innerBuild_1013", 0.1, 2},  {"Sound/trainSoldier_4", 0.05, 1},
               {"Sound/tax_stamp", 0.1, 2},        {"Sound/lick_alliance", 0.5, 3},
               {"Sound/specialist", 0.3, 3},       {"Sound/event_battle_failed", 0.5, 4},
               {"Sound/warstone_upgrade", 0.1, 3}, {"Sound/warGem_2", 0.1, 3},
               {"Sound/UI_VS01", 0.1, 3},          {"Sound/UI_ClickMove", 0.02, 1},
               {"Sound/firstWar_1", 0.1, 3},       {"Sound/hcBattle_1", 0.1, 3},
               {"Sound/worldMap_15", 0.1, 3},      {"Sound/battleActivitySwitch_3", 0.02, 1},
               {"Sound/pyramid_3", 0.01, 0.5},     {"Sound/pyramidBattle_1", 0.5, 4},
               {"Sound/beauty_2", 0.3, 3},         {"Sound/hero_1", 0.3, 3},
               {"Sound/soldier_type_2", 0.1, 3}};
  for (const auto& [name, least, most] : cases) {
    const auto score = soundByRules("music/" + std::string(name) + ".mp3");
    // An assertion, because the score is dereferenced next; the first name without one ends the
    // whole test.
    ASSERT_TRUE(score) << name;
    const Wave wave(play(*score, false));
    EXPECT_GT(wave.seconds(), least) << name;
    EXPECT_LT(wave.seconds(), most) << name;
    // Of at most 32767, so a sound that is rendered but hardly audible fails too.
    EXPECT_GT(wave.most(), 6000) << name;
  }
  EXPECT_FALSE(soundByRules("music/LongSound/hero_words_3.mp3")) << "nobody speaks by rules";
}

TEST(SoundRules, MusicEndsWhereItBegins) {
  for (const char* name : {"BGMGuide/bgm_guide_005", "BGM/mainCity_night", "BGM/worldMap",
                           "BGM/worldMap_tr", "BGMBeauty/bgm_beauty_003"}) {
    const auto score = soundByRules("music/" + std::string(name) + ".mp3");
    ASSERT_TRUE(score) << name;
    const Wave wave(play(*score, true));
    EXPECT_NEAR(wave.seconds(), score->length, 0.01) << name;
    EXPECT_GT(wave.seconds(), 10) << name;
    // A jump between the last sample and the first would click at each repeat. Ending at -2000 and
    // beginning at 500 differs by 2500 and passes.
    EXPECT_LT(std::abs(wave.samples.front() - wave.samples.back()), 3000) << name;
  }
}

TEST(SoundRules, NotesHaveTheirPitch) {
  SoundScore score;
  score.notes = {{{.overtones = {1}, .fall = 10}, 440, 0, 1, 1}};
  score.length = 1;
  const Wave wave(play(score, true));
  // Counts the steps from below zero to zero or above, one for each wave. From -5 to 0 counts, and
  // from 0 to 3 doesn't, so no wave counts twice. One second at 440 gives about 440.
  int waves = 0;
  for (std::size_t i = 1; i < wave.samples.size(); ++i)
    waves += wave.samples[i - 1] < 0 && wave.samples[i] >= 0;
  EXPECT_NEAR(waves, 440, 2);
}

}  // namespace
