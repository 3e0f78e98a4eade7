// A textured line along a closed border, with round corners.
#pragma once

#include <string_view>
#include <vector>

#include "app/common/effects/maps/boundaryData.h"
#include "engine/pictures/sprite.h"
#include "engine/render/meshNode.h"

class CurveNode : public MeshNode {
 public:
  const char* kind() const override { return "CurveNode"; }

  // Sets the picture that repeats along the line. Returns false when it can't be drawn.
  bool setPicture(const Ref<SpriteFrame>& frame);
  // The line's colour, with its opacity.
  void setColor(Color color) override;
  // Sets a new border; an empty one changes nothing.
  void updateData(std::vector<Point> posArray, Color color);
  void setBand(const std::vector<BandPair>& band);

 protected:
  Ref<Node> blank() const override { return make<CurveNode>(); }

 private:
  double repeatLength_ = 1;  // length of the picture along the line
};

struct CurveParams {
  Ref<CurveNode> glNode = {};               // the node to use; null creates a new one
  std::vector<Point> posArray = {};         // the border; its last point is joined to the first
  std::vector<BandPair> boundaryData = {};  // a finished band, used if `posArray` is empty
  Color color = {};
};
// Returns null when there is no such picture. With `isDebugDraw` the border and the pieces of the
// band are drawn on top.
Ref<CurveNode> VornDCreateCurveNode(const Ref<SpriteFrame>& frame, CurveParams params,
                                    bool isDebugDraw = false);
Ref<CurveNode> VornDCreateCurveNode(std::string_view img, CurveParams params,
                                    bool isDebugDraw = false);
