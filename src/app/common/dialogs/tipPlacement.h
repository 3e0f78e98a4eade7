// Small tips beside the node under the finger. They are drawn above all screens, although they
// remain children of their parents.
#pragma once

#include <optional>

#include "engine/scene/view.h"

// Values to use in place of the target's own.
struct TipTransform {
  std::optional<Size> size = {};
  std::optional<double> scale = {};
  std::optional<Point> anchorPoint = {};
  std::optional<Point> position = {};  // of the tip's upper left corner, from the target's anchor
};

inline constexpr double kTipZoom = 1.2;  // the scale of a target while it is pressed

// Places the tip above the target, or beside it if there is no room above, and within the width of
// the screen. The tip's operations getBgWidth and getBgHeight return its size.
void VornDFAutoAlignCommonItemTipsEx(Node* parent, const Node& target, View& tip,
                                     const TipTransform& transform = {}, double zoom = kTipZoom,
                                     std::optional<double> scale = {});
// The position for a tip that is meant to be at the point `at` of the scene, moved so that the tip
// fits the screen.
Point VornDFReposCommonItemTipsEx(Point at, Size target, View& tip, const Node& targetNode,
                                  double zoom = kTipZoom, const Node* parent = nullptr);
// Adds a tip above all screens; the caller sets its position.
void VornDFAutoAlignCommonSortTipsEx(Node& parent, const Node& target, View& tip);
// Centres the tip horizontally on the screen, with its arrow under the target. A tap anywhere then
// sends MESSAGE_UI_COMMON_SKILL_TIP with `groupTag` and the tap's position.
void VornDFAutoAlignHeroSkillTipsEx(View& parent, const Node& target, View& tip,
                                    const Value& groupTag = {});
