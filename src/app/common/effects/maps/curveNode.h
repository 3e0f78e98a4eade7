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

  // The picture that repeats along the line. False when it can't be drawn.
  bool setPicture(const Ref<SpriteFrame>& frame);
  // The line's colour, with its opacity.
  void setColor(Color color) override;
  // Draws along another border; an empty one changes nothing.
  void updateData(std::vector<Point> posArray, Color color);
  void setBand(const std::vector<BandPair>& band);

 protected:
  Ref<Node> blank() const override { return make<CurveNode>(); }

 private:
  double repeatLength_ = 1;  // of the picture, along the line
};

struct CurveParams {
  Ref<CurveNode> glNode = {};               // the node to use; else a new one is made
  std::vector<Point> posArray = {};         // the border, the last point joined to the first
  std::vector<BandPair> boundaryData = {};  // in place of `posArray`: a band that is ready
  Color color = {};
};
// Null for a picture that there isn't. With `isDebugDraw` the border and the band's pieces are
// drawn over it.
Ref<CurveNode> VornDCreateCurveNode(const Ref<SpriteFrame>& frame, CurveParams params,
                                    bool isDebugDraw = false);
Ref<CurveNode> VornDCreateCurveNode(std::string_view img, CurveParams params,
                                    bool isDebugDraw = false);
