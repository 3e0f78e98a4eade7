// The device, the screen, pictures, and calls that come later.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/scheduler.h"
#include "engine/scene/node.h"
#include "engine/system/native.h"

class Texture;
struct SpriteFrame;

bool isandroid();
bool isios();
bool isDesktop();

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
// Takes the configured size when the screen keeps its width.
void resetConfig();
// The frame with the name of that file, made from the picture when there is none; null without one.
Ref<SpriteFrame> addSpriteFrame(const std::string& fileName);

}  // namespace display

namespace util {

// ---- screen and pictures

// How the design's points are fitted to the screen: all of them, or one side and the other as the
// device has it.
enum class FitPolicy { ShowAll, FixedWidth, FixedHeight };
void setDesignResolutionSize(double width, double height, FitPolicy mode = FitPolicy::ShowAll);
// Read once.
Ref<Texture> addTextureCache(const std::string& fileName);
void removeUnusedTextures();
// The sheet of <path>.plist and its picture. With a handler, without holding up the frame.
void addSpriteFrames(const std::string& path, const Fn<void(bool isLoaded)>& handler = {});
void addSearchPaths(const std::string& path);
void addSearchPaths(const std::vector<std::string>& paths);
std::string fullPath(std::string_view fileName);

// ---- later calls

// At once for a time of 0, which gives no timer.
TimerId delayCall(const Fn<void()>& fn, double time = 0.5);
TimerId delayCallWithArgs(std::optional<double> time, const Function& fn, const Args& args = {});
// Calls every `interval` for `time` seconds, as an action of the node: with whether it is the last,
// and its number. With `preCallback` each call comes before its wait. Gives the action's handle; 0
// when the only call has been made.
int scheduleInDuration(Node& node, const Fn<void(bool last, int index)>& callback, double time,
                       double interval = 0, bool preCallback = false);

// ---- time

double gettime();
// Holds up everything.
void sleep(double seconds);
// Prints how long it takes.
void calRuntime(const Fn<void()>& func, const std::string& title = {});

// ---- static methods of the app

struct StaticMethod {
  std::string className = {}, className_android = {}, className_ios = {};
  std::string methodName = {}, methodName_android = {}, methodName_ios = {};
  std::string sig = {};             // of the Android method
  std::vector<Key> argsOrder = {};  // in which it takes the fields of a record
};
Native::Result callStaticMethod(const Value& args, const StaticMethod& params);

// ---- the layout of message boxes

// On Android it is read once; this has it read again.
void resetCSDCatch();
void dumpCSDCatch();

}  // namespace util

// Gives back a sheet of pictures, and the picture's file itself when it is named.
void VornDRemoveSpriteFramesWithFile(std::string_view plistFilename,
                                     std::string_view imageName = {});
