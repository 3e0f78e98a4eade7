// Sounds and music without a file are made from their names, by the rules in res/art/sounds.json:
// each is a short score for a few instruments.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct SoundScore {
  struct Instrument {
    std::vector<double> overtones;  // the loudness of each, the fundamental first
    double stretch = 1;  // 1 is a string; bells and wood have their overtones further apart
    // Seconds until a note is at its loudest, and then to a third of that loudness.
    double rise = 0.005, fall = 0.3;
    double slide = 0;  // change of pitch in octaves per second
    double noise = 0;  // loudness of the noise in the sound
  };
  struct Note {
    Instrument instrument;
    double hertz, begin, length;  // `begin` and `length` in seconds
    double loudness;
  };
  std::vector<Note> notes;
  double length = 0;
  double loudness = 1;  // the loudness of the loudest moment
};

// The score for a name like "music/Sound/city_click.mp3"; nothing when no rule knows it.
std::optional<SoundScore> soundByRules(std::string_view name);

// Renders the score as a WAV file. In a loop, notes that outlast the end continue at the beginning.
// May run on any thread.
std::string play(const SoundScore& score, bool isLoop);
