/*
 * Turns positions, anchors, text alignments and signs to suit the direction of the game's
 * language. The direction comes from VornDFIsRA, which reads GameLanguageCopy on each call, so
 * nodes that are already placed don't follow a later change of language. VornDFTarget and
 * VornDFTargetForRight apply the point helpers to a whole node.
 */
#include "app/common/language/mirroring.h"

#include <string_view>

#include "app/common/rules/gameDefines.h"
#include "app/constdef/panelDef.h"
#include "engine/base/log.h"

int VornDGetLayoutAlignment() {
  bool isRight = GameLanguageCopy == "ar" || GameLanguageCopy == "fa";
  return isRight ? gLayoutAlignmentTypeDef::right : gLayoutAlignmentTypeDef::left;
}

bool VornDFIsRA() { return VornDGetLayoutAlignment() == gLayoutAlignmentTypeDef::right; }

MirrorWidth::MirrorWidth(const Node* node) {
  // A null node silently keeps the default of 640. A node without a parent keeps it too, but
  // leaves a line in the log.
  if (!node) return;
  if (node->parent()) {
    width = node->parent()->width();
  } else {
    logNote("VornDFPoint err target");
  }
}

Point VornDFPoint(double x, double y, MirrorWidth target) { return {VornDFPosX(x, target), y}; }
Point VornDFPoint(Point p, MirrorWidth target) { return VornDFPoint(p.x, p.y, target); }
// Within 640, an x of 100 stays 100 from right to left and becomes 540 from left to right.
double VornDFPosX(double x, MirrorWidth target) { return VornDFIsRA() ? x : target.width - x; }
Point VornDFAP(double x, double y) { return {VornDFIsRA() ? x : 1 - x, y}; }
Point VornDFAP(Point anchor) { return VornDFAP(anchor.x, anchor.y); }
double VornDFPosXForRight(double x, MirrorWidth target) {
  return VornDFIsRA() ? target.width - x : x;
}
Point VornDFAPForRight(double x, double y) { return {VornDFIsRA() ? 1 - x : x, y}; }
Point VornDFAPForRight(Point anchor) { return VornDFAPForRight(anchor.x, anchor.y); }

int VornDFLabelR() { return VornDFIsRA() ? 2 : 0; }
int VornDFLabelL() { return VornDFIsRA() ? 0 : 2; }
int VornDFEditBoxR(bool isCentered) { return isCentered ? 1 : VornDFLabelR(); }

double VornDFSign(double n) { return VornDFIsRA() ? n : -n; }

std::string VornDFValueSuit(const std::string& value, const std::string& later) {
  return VornDFIsRA() ? later + value : value + later;
}

void VornDFScaleX(Node& node) {
  if (VornDFIsRA()) node.setScaleX(-node.scaleX());
}

std::string VornDFConcatStringRA(const std::vector<std::string>& list) {
  std::string all;
  for (const std::string& s : list) all += s;
  return all;
}

namespace {

MirrorWidth widthFor(const Node& node, std::optional<double> width) {
  return width ? MirrorWidth(*width) : MirrorWidth(&node);
}

// Flips the node if the layout runs from left to right; an image keeps covering the same area.
void flipInPlace(Node& node) {
  if (VornDFIsRA()) return;
  node.setScaleX(-1);
  if (std::string_view(node.kind()) != "Image") return;
  // A negative scale turns the image about its anchor, so an anchor at an edge would put it beside
  // its old area. The shift by its width brings it back.
  double anchor = node.anchor().x;
  if (anchor == 0) node.setX(node.x() + node.width());
  if (anchor == 1) node.setX(node.x() - node.width());
}

}  // namespace

void VornDFTarget(Node& node, std::optional<double> width, bool flip) {
  // The flip comes first because its shift is in unmirrored coordinates. With x 10, anchor 0,
  // image width 100 and mirror width 640, x becomes 110, then 530, and the anchor 1.
  if (flip) flipInPlace(node);
  node.setPosition(VornDFPoint(node.position(), widthFor(node, width)));
  node.setAnchor(VornDFAP(node.anchor()));
}

void VornDFTargetForRight(Node& node, std::optional<double> width, bool flip) {
  if (flip) flipInPlace(node);
  node.setX(VornDFPosXForRight(node.x(), widthFor(node, width)));
  node.setAnchor(VornDFAPForRight(node.anchor()));
}
