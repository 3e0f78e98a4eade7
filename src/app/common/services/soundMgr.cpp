#include "app/common/services/soundMgr.h"

#include <algorithm>

#include "app/common/device/settings.h"
#include "app/common/services/gameFlow.h"
#include "app/constdef/edition.h"
#include "engine/system/json.h"

namespace {

constexpr double kLoopFade = 0.5;  // seconds

void request(const Table& record) {
  if (Ref<soundMgr> manager = VornDGetSoungMgr()) manager->notify(record);
}

}  // namespace

// ---- the manager

Tab soundMgr::steps() {
  static const Tab tab{{"event", &soundMgr::onEvent}, {"final", &soundMgr::reset}};
  return tab;
}

void soundMgr::ctor(const Args&) {
  Audio::current().setMusicVolume(VornDConfigGet("System:GameOptionsView:musicVolume~float"));
  Audio::current().setEffectsVolume(VornDConfigGet("System:GameOptionsView:soundVolume~float"));
}

bool soundMgr::onEvent(const Value& request) {
  Value name = request["name"];
  std::string path = request["path"].text();
  if (name == "play_bgm") {
    bool isLooped = request["loop"].isTrue();
    if (!isLooped || Audio::current().music() != path) Audio::current().playMusic(path, isLooped);
  } else if (name == "stop_bgm") {
    Audio::current().stopMusic();
  } else if (name == "play_short_sfx") {
    play(Kind::Short, path);
  } else if (name == "play_long_sfx") {
    play(Kind::Long, path);
  } else if (name == "play_loop_sfx") {
    play(Kind::Loop, path, request["fade"].isTrue());
  } else if (name == "stop_short_sfx") {
    stopEffects(Kind::Short, path);
  } else if (name == "stop_long_sfx") {
    stopEffects(Kind::Long, path);
  } else if (name == "stop_loop_sfx") {
    stopEffects(Kind::Loop, path);
  } else if (name == "reset_sound_mgr") {
    reset();
  } else {
    return false;
  }
  return true;
}

void soundMgr::play(Kind kind, const std::string& path, bool isFaded) {
  std::erase_if(effects_, [](const Effect& e) { return !Audio::current().isPlaying(e.id); });
  SoundStyle style{.isLooped = kind == Kind::Loop, .fadeIn = isFaded ? kLoopFade : 0};
  effects_.push_back({kind, path, Audio::current().play(path, style)});
}

void soundMgr::stopEffects(Kind kind, std::string_view path) {
  std::erase_if(effects_, [&](const Effect& effect) {
    if (effect.kind != kind || effect.path != path) return false;
    Audio::current().stop(effect.id);
    return true;
  });
}

void soundMgr::reset() {
  for (const Effect& effect : effects_) Audio::current().stop(effect.id);
  effects_.clear();
  Audio::current().resumeMusic();
}

Tab soundMgr::tabPlayShortSfx(std::string path) {
  return {
      {"s1", [path](Context& c) { c.v.set("sound", Audio::current().play(path, {}, c.ending())); }},
      {"event", g_t::empty_event},
      {"final", [](Context& c) { Audio::current().stop(c.v["sound"].integer()); }}};
}

// ---- functions for the rest of the client

Ref<soundMgr> VornDGetSoungMgr() {
  return Ref<soundMgr>(dynamic_cast<soundMgr*>(g_gameFlow::getObject("soundMgr").get()));
}

void VornDPlayMusic(std::string_view path, bool loop) {
  request({{"name", "play_bgm"}, {"path", path}, {"loop", loop}});
}

void VornDStopMusic() { request({{"name", "stop_bgm"}}); }

std::string VornDPlayShortSfx(std::string_view path, const Value& needStop, const Value& beFade) {
  request({{"name", "play_short_sfx"}, {"path", path}, {"needStop", needStop}, {"beFade", beFade}});
  return std::string(path);
}

void VornDStopShortSfx(std::string_view path) {
  request({{"name", "stop_short_sfx"}, {"path", path}});
}

std::string VornDPlayLongSfx(std::string_view path) {
  request({{"name", "play_long_sfx"}, {"path", path}});
  return std::string(path);
}

void VornDStopLongSfx(std::string_view path) {
  request({{"name", "stop_long_sfx"}, {"path", path}});
}

std::string VornDPlayLoopSfx(std::string_view path, const Value& fade) {
  request({{"name", "play_loop_sfx"}, {"path", path}, {"fade", fade}});
  return std::string(path);
}

void VornDStopLoopSfx(std::string_view path) {
  request({{"name", "stop_loop_sfx"}, {"path", path}});
}

void VornDResetSoundMgr() { request({{"name", "reset_sound_mgr"}}); }

void VornDStopAllEffects(std::string_view path) {
  VornDStopShortSfx(path);
  VornDStopLongSfx(path);
  VornDStopLoopSfx(path);
}

Value VornDGetSoundLeng(std::string_view path) {
  Table sounds =
      json::readFileIfAny(gzym() ? "config/zym_sound_cfg.json" : "config/sound_cfg.json");
  return sounds[path]["leng"];
}
