// The sound manager: a lasting flow under the root of the game flow that plays what it is sent. All
// requests go to it as messages; while it doesn't run they do nothing.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "app/common/tabMachine/context.h"
#include "engine/devices/audio.h"

class soundMgr : public engineContext {
 public:
  // Plays a short effect and ends with it.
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

// ---- how the client speaks to it

// The sound manager, or null while there is none.
Ref<soundMgr> VornDGetSoungMgr();

void VornDPlayMusic(std::string_view path, bool loop);
void VornDStopMusic();
// The play functions give the path, by which the sound is stopped.
std::string VornDPlayShortSfx(std::string_view path, const Value& needStop = {},
                              const Value& beFade = {});
void VornDStopShortSfx(std::string_view path);
std::string VornDPlayLongSfx(std::string_view path);
void VornDStopLongSfx(std::string_view path);
std::string VornDPlayLoopSfx(std::string_view path, const Value& fade = {});
void VornDStopLoopSfx(std::string_view path);
// Puts the sound manager back to its normal state: nothing muted, no effects.
void VornDResetSoundMgr();
// For callers who don't know how the path was played.
void VornDStopAllEffects(std::string_view path);
// The sound's length in the sound table; nothing for a sound that isn't there.
Value VornDGetSoundLeng(std::string_view path);
