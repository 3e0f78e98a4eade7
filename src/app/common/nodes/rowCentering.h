// Rows of nodes centred around a point, with the same gap between all. A row that reads from right
// to left passes VornDFIsRA() as `isReverse`.
#pragma once

#include <string_view>
#include <vector>

#include "engine/scene/node.h"

struct CenteredRow {
  Node* node = nullptr;  // the container
  double length = 0;     // of the row with one more gap, and the offset
  explicit operator bool() const { return node != nullptr; }
};

// Centres the children of the container around its origin, anchored in their middles. `needScale`
// counts their scaled widths; with `ifOnlyVisibelNode` hidden ones are left alone. A child with a
// function `_getWidth` in its fields is as wide as that says.
CenteredRow VornDToCenter(Node* node, double interval = 10, bool isReverse = false,
                          bool needScale = false, bool ifOnlyVisibelNode = false,
                          double offsetX = 0);
// The first child is the lowest.
CenteredRow VornDToCenterVertical(Node* node, double interval = 10, bool isReverse = false,
                                  bool needScale = false, bool ifOnlyVisibelNode = false,
                                  double offsetY = 0);
// The rows in the nodes <prefix>1, <prefix>2, … below `node`.
void VornDToCenterNodeArr(const Node& node, std::string_view prifixStr, int num = 3);
// Centres nodes around an x of their parent; their anchors stay.
void VornDToCenterEx(const std::vector<Node*>& children, double centerX, bool isReverse = false,
                     double interval = 10, bool needScale = false, bool ifOnlyVisibelNode = false);

// The middles of so many cells: rows of `inRow`, from the top, each centred on x 0. The last one
// stands at y 0.
std::vector<Point> centredRows(int count, int inRow, Size gap);
