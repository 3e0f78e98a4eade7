// Sounds and music without a file are made from their names, by the rules in res/art/sounds.json:
// each rule is a short score for a few instruments.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct SoundScore {
  struct Instrument {
    std::vector<double> overtones;  // the loudness of each, the fundamental first
    double stretch = 1;  // how far apart the overtones are: 1 for strings, more for bells and wood
    // Seconds until a note is loudest, and from there until it has faded to a third.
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
  double loudness = 1;  // the sound's peak, from 0 to 1
};

// The score for a name like "music/Sound/city_click.mp3"; nothing when no rule fits.
std::optional<SoundScore> soundByRules(std::string_view name);

// Renders the score as a WAV file. In a loop, notes that outlast the end continue at the beginning.
// May run on any thread.
std::string play(const SoundScore& score, bool isLoop);
