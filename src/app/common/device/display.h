// The size of the screen, and the textures, sheets and layouts that are kept in memory.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/value.h"

class Texture;
struct SpriteFrame;

// The configuration of the display; a width or height that isn't set stays as the device has it.
inline std::string CONFIG_SCREEN_AUTOSCALE;
inline std::optional<double> DISPLAY_CONFIG_SCREEN_WIDTH, DISPLAY_CONFIG_SCREEN_HEIGHT;
inline double CONFIG_SCREEN_HEIGHT = 0;

namespace display {

struct Metrics {
  double width = 0, height = 0;
  double cx = 0, cy = 0;  // the centre
  double left = 0, right = 0, top = 0, bottom = 0;
  double c_left = 0, c_right = 0, c_top = 0, c_bottom = 0;  // relative to the centre
};
const Metrics& metrics();
// Applies the configured design size if CONFIG_SCREEN_AUTOSCALE is "FIXED_WIDTH".
void resetConfig();
// The sprite frame named like the file, made from the picture if there is none yet; null when the
// picture is missing.
Ref<SpriteFrame> addSpriteFrame(const std::string& fileName);

}  // namespace display

namespace util {

// How the design size is fitted to the screen: both sides as given, or one side as given and the
// other by the shape of the device's screen.
enum class FitPolicy { ShowAll, FixedWidth, FixedHeight };
void setDesignResolutionSize(double width, double height, FitPolicy mode = FitPolicy::ShowAll);
// Loads a picture as a texture, or returns the one that is already in memory.
Ref<Texture> addTextureCache(const std::string& fileName);
void removeUnusedTextures();
// Loads the sheet <path>.plist and its picture; with a handler, without blocking the frame.
void addSpriteFrames(const std::string& path, const Fn<void(bool isLoaded)>& handler = {});

// On Android, drops the cached layout of the message box, so that it is read again.
void resetCSDCatch();
void dumpCSDCatch();

}  // namespace util

// Unloads a sprite sheet and, if `imageName` is given, that picture as well.
void VornDRemoveSpriteFramesWithFile(std::string_view plistFilename,
                                     std::string_view imageName = {});
