// Right-to-left mirroring. Functions without suffix take positions written for right-to-left
// layouts, those with `ForRight` take positions written for left-to-right ones.
#pragma once

#include <string>

#include "engine/scene/node.h"

class Text;

int VornDGetLayoutAlignment();  // a gLayoutAlignmentTypeDef value
bool VornDFIsRA();

// The width within which a position is mirrored: a number, by default 640, or the width of the
// parent of a node.
struct MirrorWidth {
  MirrorWidth() = default;
  template <class N>
  requires std::is_arithmetic_v<N> MirrorWidth(N width) : width(width) {}
  MirrorWidth(const Node* node);
  template <class T>
  MirrorWidth(const Ref<T>& node) : MirrorWidth(node.get()) {}
  double width = 640;
};

Point VornDFPoint(double x, double y, MirrorWidth target = {});
Point VornDFPoint(Point p, MirrorWidth target = {});
double VornDFPosX(double x, MirrorWidth target = {});
Point VornDFAP(double x, double y);
Point VornDFAP(Point anchor);
double VornDFPosXForRight(double x, MirrorWidth target = {});
Point VornDFAPForRight(double x, double y);
Point VornDFAPForRight(Point anchor);

// Text alignments (0 left, 1 centre, 2 right). `VornDFLabelR` is the side where lines start in the
// current language, `VornDFLabelL` the other side.
int VornDFLabelR();
int VornDFLabelL();
int VornDFEditBoxR(bool isCentered = false);

double VornDFSign(double n);
// A value followed by its suffix or, from right to left, preceded by it: "5+", "+5".
std::string VornDFValueSuit(const std::string& value, const std::string& later = "+");
void VornDFScaleX(Node& node);
std::string VornDFConcatStringRA(const std::vector<std::string>& list);

// Mirrors the node's position and anchor within `width` or the node's parent. With `flip` the node
// itself is also flipped if the layout runs from left to right; an image then keeps covering the
// same area.
void VornDFTarget(Node& node, std::optional<double> width = {}, bool flip = false);
void VornDFTargetForRight(Node& node, std::optional<double> width = {}, bool flip = false);
