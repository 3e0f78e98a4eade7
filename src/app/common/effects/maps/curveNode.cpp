/*
 * Draws a picture repeated along a closed border as one triangle strip. Creation takes a node,
 * gives it the picture and a program, turns the border into a band of point pairs and makes that
 * band the mesh. The picture has to come first: it fixes the length by which setBand divides
 * distances, and the program to which setColor writes. Later borders go through updateData, which
 * keeps the picture.
 */
#include "app/common/effects/maps/curveNode.h"

#include <cmath>

#include "app/common/effects/framePlace.h"
#include "app/common/effects/sharedPrograms.h"
#include "engine/base/log.h"
#include "engine/effects/drawNode.h"
#include "engine/system/digest.h"

namespace {

// Shared by creation and updateData, so that a new border keeps the line's width.
constexpr double kBandHeight = 0.2;

void drawPieces(Node& node, const std::vector<Point>& border, const std::vector<BandPair>& band) {
  constexpr Color kRed{255, 0, 0}, kGreen{0, 255, 0};
  constexpr double kPointSize = 10;
  DrawNode* lines = node.add(make<DrawNode>(), 1);
  auto any = [] { return std::uint8_t(Random::whole(0, 255)); };
  // The remainder joins the last point to the first: with 4 points, i = 3 leads to index 0.
  // Without points there are no lines.
  for (std::size_t i = 0; i < border.size(); ++i)
    lines->line(border[i], border[(i + 1) % border.size()], {any(), any(), any()});
  for (std::size_t i = 0; i < band.size(); ++i) {
    const BandPair& pair = band[i];
    if (i + 1 < band.size()) {
      const BandPair& next = band[i + 1];
      lines->line(pair.inner, pair.outer, kRed);
      lines->line(pair.outer, next.inner, kRed);
      lines->line(pair.inner, next.inner, kRed);
      lines->line(pair.outer, next.outer, kRed);
      lines->line(next.inner, next.outer, kRed);
    }
    lines->point(pair.inner, kPointSize, kGreen);
    lines->point(pair.outer, kPointSize, kGreen);
  }
}

}  // namespace

bool CurveNode::setPicture(const Ref<SpriteFrame>& frame) {
  // The refusals here and below come before the first change, so on false the node keeps its
  // earlier picture.
  if (!frame || !frame->texture) return false;
  if (frame->isRotated) {
    logNote("Error: Not implemented! --- VornDCreateCurveNode");
    return false;
  }
  Ref<Program> program =
      sharedProgram("VornDCurveShader", "shaders/curve.vsh", "shaders/curve.fsh");
  if (!program) return false;
  setProgram(make<ProgramState>(program));
  setPictureArea(*this->program(), *frame);
  setTexture(frame->texture);
  setSize(frame->size);
  setCovering();
  // The border's unit is a cell of the map, whose sides are 32 * sqrt(5) points long.
  repeatLength_ = frame->area.width / (32 * std::sqrt(5));
  return true;
}

void CurveNode::setColor(Color c) {
  // Without a program there is nowhere to put the colour, so a call before that has no effect.
  if (program())
    program()->setVec4("line_color", c.r / 255.0, c.g / 255.0, c.b / 255.0, c.a / 255.0);
}

void CurveNode::updateData(std::vector<Point> posArray, Color color) {
  if (posArray.empty()) return;
  setBand(VornDConvertBoundaryData(posArray, kBandHeight));
  setColor(color);
}

void CurveNode::setBand(const std::vector<BandPair>& band) {
  Mesh mesh{.isStrip = true};
  double length = 0;
  for (std::size_t i = 0; i < band.size(); ++i) {
    const auto& [inner, outer] = band[i];
    // Distance is measured along the outer edge. With a picture 143.1 wide, repeatLength_ is about
    // 2, so a pair 3 units along gets 1.5, the middle of the second repeat.
    if (i > 0) length += std::hypot(outer.x - band[i - 1].outer.x, outer.y - band[i - 1].outer.y);
    const float along = float(length / repeatLength_);
    mesh.positions.insert(mesh.positions.end(),
                          {float(inner.x), float(inner.y), float(outer.x), float(outer.y)});
    mesh.texCoords.insert(mesh.texCoords.end(), {along, 1, along, 0});
  }
  MeshNode::updateData(std::move(mesh));
}

Ref<CurveNode> VornDCreateCurveNode(const Ref<SpriteFrame>& frame, CurveParams params,
                                    bool isDebugDraw) {
  Ref<CurveNode> node = params.glNode ? params.glNode : make<CurveNode>();
  if (!node->setPicture(frame)) return nullptr;
  if (!params.posArray.empty())
    params.boundaryData = VornDConvertBoundaryData(params.posArray, kBandHeight);
  node->setBand(params.boundaryData);
  node->setColor(params.color);
  if (isDebugDraw) drawPieces(*node, params.posArray, params.boundaryData);
  return node;
}

Ref<CurveNode> VornDCreateCurveNode(std::string_view img, CurveParams params, bool isDebugDraw) {
  return VornDCreateCurveNode(spriteFrame(img), std::move(params), isDebugDraw);
}
