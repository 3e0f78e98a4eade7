// Groups of particle effects, and other small ornaments that move by themselves.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/effects/particleSystem.h"

// One scale for both axes, or one for each: 1.5, or {1.2, 0.5}.
struct EffectScale {
  double x = 1, y = 1;
  EffectScale() = default;
  EffectScale(double both) : x(both), y(both) {}
  EffectScale(double x, double y) : x(x), y(y) {}
};

struct ParticleEffect {
  std::string plist;  // the file; VornDCreateEffectNode puts its `folder` in front
  Point pos = {};
  EffectScale scale = {};
  double rotate = 0;
  int zorder = 0;
  double delay = 0;            // seconds before the effect starts
  double tpScale = 1;          // factor for the number of particles in the file
  std::optional<int> tp = {};  // the exact number of particles, used instead of `tpScale`
  std::string name = {};
  ParticleSystem::Follow posType = ParticleSystem::Follow::Relative;
};

namespace util {
// Creates one effect from its file, position, scale, rotation and `posType`. Returns null when the
// file is missing.
Ref<ParticleSystem> createParticle(const ParticleEffect& v);
}  // namespace util

// Creates all effects in one new node; an effect whose file is missing is left out. With
// `isAutoRemoveOnfinish` each effect is removed when it has finished.
Ref<Node> VornDCreateEffectNode(const std::vector<ParticleEffect>& param,
                                std::string_view folder = {}, bool isAutoRemoveOnfinish = false);
// Restart or stop all effects of such a node.
void VornDResetEffectNode(Node* node);
void VornDStopEffectNode(Node* node);

// Adds flames to both nodes.
void VornDCreateFireEffectNode(Node* target1, Node* target2);
// Two weapons that clash again and again. `isShowEffect` adds sparks, in the first edition only.
Ref<Node> VornDGetFightingEffect(bool isShowEffect = true);

// A border of light around a field of the map, centred on the node's origin. With `isAct` the
// border grows from its centre every two seconds.
Ref<Node> VornDCreateActionDiamondNode(double maxWidth, bool isAct, std::optional<Color> color = {},
                                       std::optional<double> opacity = {});
// Like `VornDCreateActionDiamondNode`, but made of separate pictures, which flicker with `isAct`.
Ref<Node> VornDCreateDiamondNode(double width, bool isAct,
                                 std::string_view imgName = "bluelight_1.png");

// A node in which `runner` moves along an ellipse, half a turn per second at `speed` 1;
// counter-clockwise unless `isCW` is set.
Ref<Node> VornDCreateEllipseRunNode(const Ref<Node>& runner, double length, double width,
                                    bool isCW = false, double speed = 1);
Ref<Node> VornDCreateEllipseRunNode(std::string_view img, double length, double width,
                                    bool isCW = false, double speed = 1);

// A mark that flickers.
Ref<Node> VornDGetCoolSuqare();

struct FadeInOut {
  double fadeIn = 1, fadeOut = 1, delay = 0.5;  // seconds
  // The opacities to fade between, if both are given; otherwise from invisible to fully visible.
  std::optional<double> beginOpacity = {}, endOpacity = {};
};
// Fades the node out and in repeatedly.
void VornDFadeINOUT(Node* target, const FadeInOut& param = {});
