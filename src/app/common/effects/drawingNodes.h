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
// The picture cut to a circle, by default as wide as the picture. Position `clip`, not `sprite`.
struct ClippedSprite {
  Ref<ClippingNode> clip;
  Ref<Sprite> sprite;
};
ClippedSprite VornDClipCircleImg(std::string_view img, double radius = 0);
// Replaces an existing node with a copy that is cut to a circle.
Ref<ClippingNode> VornDClipCircleImg(Node& img, double radius = 0);
// The shape of the picture as a shadow, in a sprite as large as the screen.
Ref<Sprite> VornDCreateMaskSprite(std::string_view maskName);

// ---- nodes that take touches

// A layer that receives touches and lets them through.
Ref<Node> VornDCreateColorLayer(Size size);
Ref<Node> VornDCreateColorLayer(Size size, Color color);

struct SpriteButton {
  std::string name = {};  // text on the button
  bool movable = false;   // follows the finger
  Fn<void(Sprite&)> listener = {};
};
Ref<Sprite> VornDCreateButton(std::string_view imageName, const SpriteButton& params = {});

// ---- troops on the map

// A picture that turns and shimmers, starting at a random angle.
Ref<Sprite> VornDCreateTroopNode(std::string_view imgName);
// Plays the numbered pictures of `imgName`, such as "ef_zym_gaojie", in a loop.
Ref<Sprite> VornDZYMCreateTroopNode(std::string_view imgName);

// ---- pictures that scroll

// A time in seconds that advances by 1/60 with each drawn frame.
double VornDGetCurrentTime();
// The current offset of a scrolling picture, from 0 to 1. `kU` and `kV` are its speeds in pictures
// per second.
Point VornDGetTimeUvOffset(double kU, double kV);
struct TimeKuv {
  Key name;  // a `vec2` input of the node's program
  double kU = 0, kV = 0;
};
// Sets inputs of the node's program to the offset of `VornDGetTimeUvOffset` in every frame.
void VornDStartUvAnimation(Node& node, const std::vector<TimeKuv>& timeKuvs);

// ---- changes to existing nodes

void VornChangeButtonImage(Button& button, std::string_view image);
void VornChangeSpriteImage(Image& sprite, std::string_view image);
// Sets the fill type of the images in the list; other nodes are skipped.
void VornDSetArrFillType(const std::vector<Node*>& array, Image::Fill type);
// Returns the name unchanged: loading copes with missing pictures.
inline std::string VornDCheckPNG(std::string_view fileName, std::string_view defaultName = {},
                                 bool singleTexture = false) {
  return std::string(fileName);
}
// The size of the window in pixels.
Size VornDGetWinSize();

// The blend modes for the pictures of a skeleton.
namespace SpineBlendMode {
inline constexpr Blend SP_BLEND_MODE_NORMAL = Blend::Normal,
                       SP_BLEND_MODE_ADDITIVE = Blend::Additive,
                       SP_BLEND_MODE_MULTIPLY = Blend::Multiply,
                       SP_BLEND_MODE_SCREEN = Blend::Screen;
}  // namespace SpineBlendMode

// ---- for developers

// Outlines the area that the node and all its descendants cover.
void VornDrawBoundingBox(Node& target, Color color);

struct BezierTest {
  Ref<Node> runNode = {};  // moves along the curve; by default a small picture
  std::optional<Point> starPos = {}, endPos = {};
  double delay = 1;  // seconds from start to end
};
// An editor for a Bézier curve, whose four points can be dragged and are logged.
Ref<Node> VornDBezierTest(const BezierTest& params = {});
