/*
 * Holds the measurements of the screen and passes requests for textures, frames and sheets on to
 * the shared `SpriteFrames`. The measurements are taken from the stage once and then kept;
 * `resetConfig` overwrites them in place, so references from `metrics` see the new values.
 * `setDesignResolutionSize` changes the stage's display instead, and reaches the measurements only
 * if it runs before they are first asked for.
 */
#include "app/common/device/display.h"

#include "app/common/device/deviceInfo.h"
#include "app/common/device/utilFiles.h"
#include "app/common/strings/utilText.h"
#include "engine/layout/layout.h"
#include "engine/pictures/spriteFrames.h"
#include "engine/scene/stage.h"

namespace {

display::Metrics& displayMetrics() {
  static display::Metrics metrics = [] {
    const Display& d = Stage::get().display();
    display::Metrics m{.width = d.width, .height = d.height, .cx = d.width / 2, .cy = d.height / 2};
    m.right = m.width;
    m.top = m.height;
    // The inner assignment runs first: a width of 1136 gives 568 for `c_right` and -568 for
    // `c_left`.
    m.c_left = -(m.c_right = m.width / 2);
    m.c_bottom = -(m.c_top = m.height / 2);
    return m;
  }();
  return metrics;
}

}  // namespace

const display::Metrics& display::metrics() { return displayMetrics(); }

void display::resetConfig() {
  // These are optionals, so a configured 0 counts as set too.
  bool isConfigured = DISPLAY_CONFIG_SCREEN_WIDTH || DISPLAY_CONFIG_SCREEN_HEIGHT;
  if (CONFIG_SCREEN_AUTOSCALE != "FIXED_WIDTH" || !isConfigured) return;
  Metrics& m = displayMetrics();
  m.width = DISPLAY_CONFIG_SCREEN_WIDTH.value_or(m.width);
  m.height = DISPLAY_CONFIG_SCREEN_HEIGHT.value_or(m.height);
  m.cx = m.width / 2;
  m.c_left = -(m.c_right = m.width / 2);
  m.c_bottom = -(m.c_top = m.height / 2);
  m.left = 0;
  m.right = m.width;
  m.top = m.height;
  m.bottom = (CONFIG_SCREEN_HEIGHT - m.height) / 2;
}

Ref<SpriteFrame> display::addSpriteFrame(const std::string& fileName) {
  // Only the last part serves as the key: "ui/head.png" is looked up and added as "head.png",
  // while the texture is loaded by the whole path.
  auto halves = string::splitlast(fileName, "/");
  std::string name = halves ? halves->after : fileName;
  SpriteFrames& frames = SpriteFrames::get();
  if (frames.isLoaded(name)) return frames.find(name);
  return frames.add(name, frames.texture(fileName));
}

void util::setDesignResolutionSize(double width, double height, FitPolicy mode) {
  Display display = Stage::get().display();
  // On a display 1000 wide and 500 high the shape is 0.5. A fixed width of 1136 then gives a
  // height of 568, and a fixed height of 640 gives a width of 1280.
  double shape = display.height / display.width;
  display.width = mode == FitPolicy::FixedHeight ? height / shape : width;
  display.height = mode == FitPolicy::FixedWidth ? width * shape : height;
  Stage::get().setDisplay(display);
}

Ref<Texture> util::addTextureCache(const std::string& fileName) {
  return SpriteFrames::get().texture(fileName);
}

void util::removeUnusedTextures() { SpriteFrames::get().dropUnused(); }

void util::addSpriteFrames(const std::string& path, const Fn<void(bool)>& handler) {
  if (handler) return SpriteFrames::get().loadSheetLater(path, {}, handler);
  SpriteFrames::get().loadSheet(path);
}

void util::resetCSDCatch() {
  if (isandroid()) clearLayout("commonPromptBox");
}

void util::dumpCSDCatch() {}

void VornDRemoveSpriteFramesWithFile(std::string_view plistFilename, std::string_view imageName) {
  // Sheets are loaded by a path without extension, so "ui/a.plist" has to be unloaded as "ui/a".
  SpriteFrames::get().unloadSheet(VornDStripExtension(plistFilename));
  if (!imageName.empty()) SpriteFrames::get().forgetTexture(imageName);
}
