#include "engine/devices/soundRules.h"

#include <algorithm>
#include <cmath>
#include <complex>
#include <cstdint>
#include <cstring>
#include <numbers>

#include "engine/base/log.h"
#include "engine/base/nameWords.h"
#include "engine/system/json.h"

namespace {

constexpr int kRate = 22050;
constexpr double kSilence = 0.003;     // an ending quieter than this share of the peak is cut off
constexpr double kAfterItsEnd = 0.12;  // seconds in which a released note fades to a third

// ---- the rules

struct Rules {
  Rules() {
    for (int i = 1; i <= list.size(); ++i) patterns.add(list[i]["names"].view(), i);
  }
  Table all = json::readFile("art/sounds.json");
  Table list = all["sounds"].table(), instruments = all["instruments"].table();
  NamePatterns patterns;
};

const Rules& rules() {
  static const auto* rules = new Rules;
  return *rules;
}

SoundScore::Instrument instrumentOf(const Table& row) {
  SoundScore::Instrument instrument;
  for (const Value& loudness : row["overtones"].table().values())
    instrument.overtones.push_back(loudness.num());
  instrument.stretch = row["stretch"].num(1);
  instrument.rise = row["rise"].num(instrument.rise);
  instrument.fall = row["fall"].num(instrument.fall);
  instrument.slide = row["slide"].num();
  instrument.noise = row["noise"].num();
  return instrument;
}

// The frequency of a note; "C#4" is the C sharp above middle C.
double hertzOf(std::string_view note) {
  constexpr int kSteps[] = {9, 11, 0, 2, 4, 5, 7};  // semitones of A to G above C
  if (note.size() < 2 || note[0] < 'A' || note[0] > 'G') return 0;
  const int sharp = note[1] == '#' ? 1 : note[1] == 'b' ? -1 : 0;
  const int octave = note.back() - '0';
  return 440 * std::exp2((kSteps[note[0] - 'A'] + sharp - 9) / 12.0 + octave - 4);
}

// Adds the notes of an instrument's part to the score. `part` has one word for each beat: a note,
// several notes joined by "+", "-" to hold the previous ones, or "." for a rest. "|" separates
// bars.
void addPart(SoundScore& score, const SoundScore::Instrument& instrument, std::string_view part,
             double beat, double loudness) {
  double now = 0;
  std::size_t chord = score.notes.size();  // the first of the notes that "-" holds
  while (!part.empty()) {
    const std::size_t end = std::min(part.find(' '), part.size());
    std::string_view word = part.substr(0, end);
    part.remove_prefix(std::min(end + 1, part.size()));
    if (word.empty() || word == "|") continue;
    if (word == "-") {
      for (std::size_t i = chord; i < score.notes.size(); ++i) score.notes[i].length += beat;
    } else {
      chord = score.notes.size();
      while (word != "." && !word.empty()) {
        const std::size_t length = std::min(word.find('+'), word.size());
        if (const double hertz = hertzOf(word.substr(0, length)); hertz > 0)
          score.notes.push_back({instrument, hertz, now, beat, loudness});
        else
          logError("art/sounds.json: there is no note " + std::string(word));
        word.remove_prefix(std::min(length + 1, word.size()));
      }
    }
    now += beat;
  }
  score.length = std::max(score.length, now);
}

// ---- playing

using Samples = std::vector<float>;

// Adds the note to the samples. A note that lasts beyond their end continues at their beginning, so
// that looped music has no gap.
void add(Samples& samples, const SoundScore::Note& note) {
  const SoundScore::Instrument& with = note.instrument;
  const auto begin = std::size_t(note.begin * kRate), held = std::size_t(note.length * kRate),
             risen = std::size_t(with.rise * kRate) + 1;
  const float fall = float(std::exp(-1 / (with.fall * kRate))),
              fallAfter = float(std::exp(-1 / (kAfterItsEnd * kRate)));
  std::uint32_t chance = 1;
  for (std::size_t k = 0; k <= with.overtones.size(); ++k) {
    const bool isNoise = k == with.overtones.size();
    float loudness = float(note.loudness * (isNoise ? with.noise : with.overtones[k]));
    const double hertz = note.hertz * std::pow(double(k + 1), with.stretch);
    if (loudness == 0 || (!isNoise && hertz > kRate / 2.5)) continue;
    // `tone` circles the origin and moves by `angle` with each sample. `slide` changes the angle
    // and thus the pitch.
    const double slide = std::exp2(with.slide / kRate);
    double angle = 2 * std::numbers::pi * hertz / kRate;
    std::complex<float> tone(0, -1), turn = std::polar(1.f, float(angle));
    std::size_t at = begin % samples.size();
    for (std::size_t i = 0; loudness > kSilence * 0.1f || i < risen; ++i) {
      if (isNoise) {
        chance = chance * 1664525 + 1013904223;
        tone = float(std::int32_t(chance)) / 2147483648.f;
      } else {
        if (with.slide != 0) turn = std::polar(1.f, float(angle *= slide));
        tone *= turn;
      }
      const float rise = i < risen ? float(i) / float(risen) : 1;
      samples[at] += tone.real() * loudness * rise;
      loudness *= i < held ? fall : std::min(fall, fallAfter);
      if (++at == samples.size()) at = 0;
    }
  }
}

void put(std::string& bytes, std::uint32_t number, int size) {
  for (int i = 0; i < size; ++i) bytes.push_back(char(number >> (8 * i)));
}

std::string wavOf(const Samples& samples, float loudness) {
  constexpr int kSampleSize = 2;
  const auto size = std::uint32_t(samples.size() * kSampleSize);
  std::string bytes = "RIFF";
  bytes.reserve(size + 44);
  put(bytes, size + 36, 4);
  bytes += "WAVEfmt ";
  put(bytes, 16, 4);
  put(bytes, 1, 2);  // PCM
  put(bytes, 1, 2);  // one channel
  put(bytes, kRate, 4);
  put(bytes, kRate * kSampleSize, 4);
  put(bytes, kSampleSize, 2);
  put(bytes, kSampleSize * 8, 2);
  bytes += "data";
  put(bytes, size, 4);
  for (float sample : samples) put(bytes, std::uint32_t(std::int32_t(sample * loudness)), 2);
  return bytes;
}

}  // namespace

std::optional<SoundScore> soundByRules(std::string_view name) {
  const std::vector<int> fitting = rules().patterns.fitting(NameWords(name));
  if (fitting.empty()) return {};
  const Table rule = rules().list[fitting.back()].table();
  SoundScore score;
  score.loudness = rule["loudness"].num(0.5);
  for (const auto& [instrument, part] : rule["play"].table()) {
    const Table row = rules().instruments[instrument].table();
    addPart(score, instrumentOf(row), part.view(), rule["beat"].num(0.1), row["loudness"].num(1));
  }
  return score.notes.empty() ? std::nullopt : std::optional(std::move(score));
}

std::string play(const SoundScore& score, bool isLoop) {
  constexpr double kRingsOn = 1.5;  // seconds after the score's end in which its last notes ring on
  Samples samples(std::size_t((score.length + (isLoop ? 0 : kRingsOn)) * kRate) + 1);
  for (const SoundScore::Note& note : score.notes) add(samples, note);
  float most = 0;
  for (float sample : samples) most = std::max(most, std::fabs(sample));
  if (!isLoop)
    while (samples.size() > 1 && std::fabs(samples.back()) < most * kSilence) samples.pop_back();
  return wavOf(samples, most > 0 ? float(score.loudness * 32000) / most : 0);
}
