// Single nodes that cut, mask, fill or decorate.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/effects/clippingNode.h"
#include "engine/effects/drawNode.h"
#include "engine/pictures/sprite.h"
#include "engine/widgets/button.h"

// ---- cut and masked

// Darkens the screen around a hole.
Ref<Node> VornDCreateClipNode();
// The picture cut to a circle; without a radius it is half as wide as the picture. Place `clip`.
struct ClippedSprite {
  Ref<ClippingNode> clip;
  Ref<Sprite> sprite;
};
ClippedSprite VornDClipCircleImg(std::string_view img, double radius = 0);
// A node that stands already, replaced by a cut copy.
Ref<ClippingNode> VornDClipCircleImg(Node& img, double radius = 0);
// The shape of the picture as a shadow, as large as the screen.
Ref<Sprite> VornDCreateMaskSprite(std::string_view maskName);

// ---- touched

// A layer that hears touches and lets them through.
Ref<Node> VornDCreateColorLayer(Size size);
Ref<Node> VornDCreateColorLayer(Size size, Color color);

struct SpriteButton {
  std::string name = {};  // written on it
  bool movable = false;   // follows the finger
  Fn<void(Sprite&)> listener = {};
};
Ref<Sprite> VornDCreateButton(std::string_view imageName, const SpriteButton& params = {});

// ---- troops on the map

// A picture that turns and shimmers, each from an angle of its own.
Ref<Sprite> VornDCreateTroopNode(std::string_view imgName);
// "ef_zym_gaojie": its numbered pictures in a loop.
Ref<Sprite> VornDZYMCreateTroopNode(std::string_view imgName);

// ---- pictures that scroll

// Seconds that only drawn frames let pass.
double VornDGetCurrentTime();
// How far a picture has scrolled by now, 0 to 1, at that many pictures a second.
Point VornDGetTimeUvOffset(double kU, double kV);
struct TimeKuv {
  Key name;  // of an input with two parts
  double kU = 0, kV = 0;
};
// Keeps inputs of the node's program at that offset.
void VornDStartUvAnimation(Node& node, const std::vector<TimeKuv>& timeKuvs);

// ---- changes

void VornChangeButtonImage(Button& button, std::string_view image);
void VornChangeSpriteImage(Image& sprite, std::string_view image);
// Nodes that can't be filled are skipped.
void VornDSetArrFillType(const std::vector<Node*>& array, Image::Fill type);
// The name of a picture, for those who ask whether there is one: loading copes with missing files.
inline std::string VornDCheckPNG(std::string_view fileName, std::string_view defaultName = {},
                                 bool singleTexture = false) {
  return std::string(fileName);
}
// The window in pixels.
Size VornDGetWinSize();

// How the pictures of a skeleton are laid over what is there.
namespace SpineBlendMode {
inline constexpr Blend SP_BLEND_MODE_NORMAL = Blend::Normal,
                       SP_BLEND_MODE_ADDITIVE = Blend::Additive,
                       SP_BLEND_MODE_MULTIPLY = Blend::Multiply,
                       SP_BLEND_MODE_SCREEN = Blend::Screen;
}  // namespace SpineBlendMode

// ---- for developers

// Outlines the node with all below it.
void VornDrawBoundingBox(Node& target, Color color);

struct BezierTest {
  Ref<Node> runNode = {};  // else a small picture
  std::optional<Point> starPos = {}, endPos = {};
  double delay = 1;  // seconds for the way
};
// A curve whose four points can be dragged; the log tells them.
Ref<Node> VornDBezierTest(const BezierTest& params = {});
