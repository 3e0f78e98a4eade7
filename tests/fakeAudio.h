// An audio device for tests. The client uses it as long as the object exists. It records what would
// be heard. A sound lasts until the test ends it, music until it is stopped.
#pragma once

#include <algorithm>

#include "engine/devices/audio.h"

class FakeAudio : public Audio {
 public:
  FakeAudio() { use(this); }
  ~FakeAudio() override { use(nullptr); }

  std::vector<std::string> heard;  // the names of all sounds and music begun, in order
  double musicVolume = 1;
  double effectsVolume = 1;

  bool isPlaying(const std::string& name) const {
    return std::any_of(now_.begin(), now_.end(), [&](auto& sound) { return sound.second == name; });
  }
  void finishAll() { now_.clear(); }

 protected:
  bool begin(SoundId id, const std::string& name, const SoundStyle&) override {
    heard.push_back(name);
    now_.emplace_back(id, name);
    return true;
  }
  void end(SoundId id, double) override {
    std::erase_if(now_, [id](auto& sound) { return sound.first == id; });
  }
  bool isHeard(SoundId id) override {
    return std::any_of(now_.begin(), now_.end(), [id](auto& sound) { return sound.first == id; });
  }
  void beginMusic(const std::string& name, bool) override { heard.push_back(name); }
  void changeVolume(double music, double effects) override {
    musicVolume = music;
    effectsVolume = effects;
  }

 private:
  std::vector<std::pair<SoundId, std::string>> now_;
};
