// The sound manager: a permanent flow under the root of the game flow that plays sounds. All
// requests are sent to it as messages, and ignored while it isn't running.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "app/common/tabMachine/context.h"
#include "engine/devices/audio.h"

class soundMgr : public engineContext {
 public:
  // Plays a short effect, and ends when the effect is over.
  Tab tabPlayShortSfx(std::string path);
  const char* className() const override { return "soundMgr"; }

 protected:
  Tab steps() override;
  void ctor(const Args& args) override;

 private:
  enum class Kind { Short, Long, Loop };
  struct Effect {
    Kind kind;
    std::string path;
    SoundId id;
  };
  bool onEvent(const Value& request);
  void play(Kind kind, const std::string& path, bool isFaded = false);
  void stopEffects(Kind kind, std::string_view path);
  void reset();

  std::vector<Effect> effects_;
};

// ---- requests to the sound manager

// The sound manager, or null while there is none.
Ref<soundMgr> VornDGetSoungMgr();

void VornDPlayMusic(std::string_view path, bool loop);
void VornDStopMusic();
// The play functions return the path, which the stop functions take.
std::string VornDPlayShortSfx(std::string_view path, const Value& needStop = {},
                              const Value& beFade = {});
void VornDStopShortSfx(std::string_view path);
std::string VornDPlayLongSfx(std::string_view path);
void VornDStopLongSfx(std::string_view path);
std::string VornDPlayLoopSfx(std::string_view path, const Value& fade = {});
void VornDStopLoopSfx(std::string_view path);
// Stops all effects and resumes the music.
void VornDResetSoundMgr();
// Stops the sound, whichever function played it.
void VornDStopAllEffects(std::string_view path);
// The sound's length in the sound table; nothing for a sound that isn't there.
Value VornDGetSoundLeng(std::string_view path);
