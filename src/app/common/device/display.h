// The size of the screen, and the textures, sheets and layouts that are kept in memory.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/value.h"

class Texture;
struct SpriteFrame;

// What the display is set up from; a width or height left out stays as the device has it.
inline std::string CONFIG_SCREEN_AUTOSCALE;
inline std::optional<double> DISPLAY_CONFIG_SCREEN_WIDTH, DISPLAY_CONFIG_SCREEN_HEIGHT;
inline double CONFIG_SCREEN_HEIGHT = 0;

namespace display {

struct Metrics {
  double width = 0, height = 0;
  double cx = 0, cy = 0;  // the centre
  double left = 0, right = 0, top = 0, bottom = 0;
  double c_left = 0, c_right = 0, c_top = 0, c_bottom = 0;  // seen from the centre
};
const Metrics& metrics();
// Sets the design size from the configuration, when the screen keeps its width.
void resetConfig();
// The frame with the name of that file, made from the picture when there is none; null without one.
Ref<SpriteFrame> addSpriteFrame(const std::string& fileName);

}  // namespace display

namespace util {

// How the design's points are fitted to the screen: all of them, or one side and the other as the
// device has it.
enum class FitPolicy { ShowAll, FixedWidth, FixedHeight };
void setDesignResolutionSize(double width, double height, FitPolicy mode = FitPolicy::ShowAll);
// Read once.
Ref<Texture> addTextureCache(const std::string& fileName);
void removeUnusedTextures();
// The sheet of <path>.plist and its picture. With a handler, without holding up the frame.
void addSpriteFrames(const std::string& path, const Fn<void(bool isLoaded)>& handler = {});

// Has the message box's layout read again, which Android reads only once.
void resetCSDCatch();
void dumpCSDCatch();

}  // namespace util

// Gives back a sheet of pictures, and the picture's file itself when it is named.
void VornDRemoveSpriteFramesWithFile(std::string_view plistFilename,
                                     std::string_view imageName = {});
