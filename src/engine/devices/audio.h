// Music and sounds, by the names of their files. What has no file is made by the rules for its name
// (soundRules.h). Whatever can't be heard (no file or rule, no device) counts as played and ends on
// the next frame, so that nobody waits for it for ever.
#pragma once

#include <string>
#include <vector>

#include "engine/base/fn.h"
#include "engine/base/value.h"

// Names one playing of a sound for the whole run. 0 is none.
using SoundId = int;

struct SoundStyle {
  bool isLooped = false;
  double fadeIn = 0;  // seconds
};

class Audio {
 public:
  Audio() = default;
  virtual ~Audio() = default;
  Audio(const Audio&) = delete;
  Audio& operator=(const Audio&) = delete;

  // Plays a sound besides those that play already. `ended` runs once, in a later frame, when it is
  // over or was stopped.
  SoundId play(const std::string& name, const SoundStyle& style = {}, Fn<void()> ended = {});
  void stop(SoundId id, double fadeOut = 0);
  bool isPlaying(SoundId id) const;

  // One music plays at a time; a new one takes the old one's place.
  void playMusic(const std::string& name, bool isLooped = true);
  void stopMusic();
  // The name of the music that plays, "" when none.
  const std::string& music() const { return music_; }
  // A pause holds until it is resumed, also for music that begins meanwhile.
  void pauseMusic();
  void resumeMusic();
  bool isMusicPaused() const { return isMusicPaused_; }

  // From 0 to 1; a volume that was never set (nothing) is full.
  void setMusicVolume(const Value& volume);
  void setEffectsVolume(const Value& volume);

  // Tells of the sounds that have ended; each frame calls it.
  void update();

  static Audio& current();
  // `null` gives the device's own back.
  static void use(Audio* audio);

 protected:
  // What a device does; without one there is silence.
  virtual void step() {}  // with each frame
  // False when the sound can't be heard.
  virtual bool begin(SoundId, const std::string& name, const SoundStyle&) { return false; }
  virtual void end(SoundId, double fadeOut) {}
  virtual bool isHeard(SoundId) { return false; }
  virtual void beginMusic(const std::string& name, bool isLooped) {}
  virtual void endMusic() {}
  virtual void holdMusic(bool isHeld) {}
  virtual void changeVolume(double music, double effects) {}

 private:
  struct Playing {
    SoundId id;
    Fn<void()> ended;
  };
  std::vector<Playing> playing_;
  std::string music_;
  double musicVolume_ = 1;
  double effectsVolume_ = 1;
  SoundId last_ = 0;
  bool isMusicPaused_ = false;
};
