// Rows of nodes centred around a point, with equal gaps. Pass VornDFIsRA() as `isReverse` for a row
// that follows the reading direction.
#pragma once

#include <string_view>
#include <vector>

#include "engine/scene/node.h"

struct CenteredRow {
  Node* node = nullptr;  // the container
  double length = 0;     // the row's length, plus one gap and the offset
  explicit operator bool() const { return node != nullptr; }
};

// Centres the container's children around its origin, and sets their anchors to their middles.
// `needScale` uses their scaled widths; `ifOnlyVisibelNode` skips hidden children. A child with a
// function `_getWidth` in its fields has the width that this function returns.
CenteredRow VornDToCenter(Node* node, double interval = 10, bool isReverse = false,
                          bool needScale = false, bool ifOnlyVisibelNode = false,
                          double offsetX = 0);
// Centres the container's children around its origin in a column, with the first child at the
// bottom.
CenteredRow VornDToCenterVertical(Node* node, double interval = 10, bool isReverse = false,
                                  bool needScale = false, bool ifOnlyVisibelNode = false,
                                  double offsetY = 0);
// Centres the rows in the nodes <prefix>1, <prefix>2, … below `node`.
void VornDToCenterNodeArr(const Node& node, std::string_view prifixStr, int num = 3);
// Centres the nodes around `centerX` in their parent without changing their anchors.
void VornDToCenterEx(const std::vector<Node*>& children, double centerX, bool isReverse = false,
                     double interval = 10, bool needScale = false, bool ifOnlyVisibelNode = false);

// The middles of `count` cells in rows of `inRow`, from the top down. Each row is centred on x = 0,
// and the last row is at y = 0.
std::vector<Point> centredRows(int count, int inRow, Size gap);
