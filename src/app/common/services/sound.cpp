#include "app/common/services/sound.h"

#include "app/common/device/coreHooks.h"
#include "app/common/device/sdkHooks.h"
#include "app/common/language/language.h"
#include "app/common/services/soundMgr.h"
#include "app/constdef/edition.h"
#include "engine/base/log.h"
#include "engine/system/native.h"

std::string VornDPlaySound(std::string_view fileName, const Value&, const Value& index,
                           bool isLoop) {
  if (fileName.empty()) {
    logNote("[a click sound]");
    return VornDPlayShortSfx(getAudioFileNameByPlatform("city_click", "Sound"));
  }
  std::string name(fileName);
  if (!index.isNothing()) name = coreHooks().soundName(fileName, index.integer());
  std::string path = getAudioFileNameByPlatform(name, "Sound");
  return isLoop ? VornDPlayLoopSfx(path) : VornDPlayShortSfx(path);
}

void VornDStopSound(std::string_view fullName) {
  if (!fullName.empty()) VornDStopAllEffects(fullName);
}

Value VornDPlayLongSound(const Value& fileName) {
  if (sdkHooks().isVietnamVersion()) return {};
  if (!fileName.isText()) return "";
  return VornDPlayLongSfx(getAudioFileNameByPlatform(fileName.view(), "LongSound"));
}

void VornDStopLongSound(std::string_view fullName) { VornDStopLongSfx(fullName); }

std::string getAudioFileNameByPlatform(std::string_view fileName, std::string_view classify, bool) {
  std::string name(fileName);
  // Only the edition `kest` has its own music for the world map in Turkish.
  if (name == "worldMap" && !gzym() && VornDGetDefaultLanguage() == "tr") name += "_tr";
  return "music/" + std::string(classify) + "/" + name + ".mp3";
}

std::string getImageFileNameByPlatform(std::string_view name, std::string_view format) {
  return std::string(name) + "." +
         (format.empty() ? getDefaultTextureFormat() : std::string(format));
}

std::string getDefaultTextureFormat() {
  std::string platform = Native::current().platform();
  return platform == "android" ? "pkm" : platform == "ios" ? "pvr.ccz" : "png";
}
