// Groups of particle effects, and other small ornaments that move by themselves.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/effects/particleSystem.h"

// A scale on both axes, or one on each: 1.5, or {1.2, 0.5}.
struct EffectScale {
  double x = 1, y = 1;
  EffectScale() = default;
  EffectScale(double both) : x(both), y(both) {}
  EffectScale(double x, double y) : x(x), y(y) {}
};

struct ParticleEffect {
  std::string plist;  // the file, behind the folder
  Point pos = {};
  EffectScale scale = {};
  double rotate = 0;
  int zorder = 0;
  double delay = 0;            // seconds before it begins
  double tpScale = 1;          // how many of the particles that the file names
  std::optional<int> tp = {};  // or so many
  std::string name = {};
  ParticleSystem::Follow posType = ParticleSystem::Follow::Relative;
};

namespace util {
// Makes one effect: its file, place, scale, turn and how it follows. Null without a file.
Ref<ParticleSystem> createParticle(const ParticleEffect& v);
}  // namespace util

// All of them in one new node; an effect without a file is left out. With `isAutoRemoveOnfinish`
// each leaves the node once it is over.
Ref<Node> VornDCreateEffectNode(const std::vector<ParticleEffect>& param,
                                std::string_view folder = {}, bool isAutoRemoveOnfinish = false);
// Begins all effects of such a node anew, or lets them end.
void VornDResetEffectNode(Node* node);
void VornDStopEffectNode(Node* node);

// Flames on both.
void VornDCreateFireEffectNode(Node* target1, Node* target2);
// Two weapons that meet again and again, with sparks if wanted.
Ref<Node> VornDGetFightingEffect(bool isShowEffect = true);

// A border of light around a field of the map, with its middle in the node's origin. With `isAct`
// it grows from there every two seconds.
Ref<Node> VornDCreateActionDiamondNode(double maxWidth, bool isAct, std::optional<Color> color = {},
                                       std::optional<double> opacity = {});
// The same with tiles that flicker.
Ref<Node> VornDCreateDiamondNode(double width, bool isAct,
                                 std::string_view imgName = "bluelight_1.png");

// A node in which `runner` circles on an ellipse, half of it a second, counter-clockwise or `isCW`.
Ref<Node> VornDCreateEllipseRunNode(const Ref<Node>& runner, double length, double width,
                                    bool isCW = false, double speed = 1);
Ref<Node> VornDCreateEllipseRunNode(std::string_view img, double length, double width,
                                    bool isCW = false, double speed = 1);

// A mark that flickers.
Ref<Node> VornDGetCoolSuqare();

struct FadeInOut {
  double fadeIn = 1, fadeOut = 1, delay = 0.5;  // seconds
  // Between these when both are given, else between all and nothing.
  std::optional<double> beginOpacity = {}, endOpacity = {};
};
// Fades the node out and in for ever.
void VornDFadeINOUT(Node* target, const FadeInOut& param = {});
