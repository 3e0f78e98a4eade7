// Small tips beside what the finger rests on. They are drawn above all screens, and stay children
// of their parents.
#pragma once

#include <optional>

#include "engine/scene/view.h"

// What differs from the target's own measures.
struct TipTransform {
  std::optional<Size> size = {};
  std::optional<double> scale = {};
  std::optional<Point> anchorPoint = {};
  std::optional<Point> position = {};  // from the target's anchor to the tip's upper corner
};

inline constexpr double kTipZoom = 1.2;  // how large a pressed target shows

// Above the target, or beside it where the screen ends; within the width of the screen. The tip
// tells its size by the operations getBgWidth and getBgHeight.
void VornDFAutoAlignCommonItemTipsEx(Node* parent, const Node& target, View& tip,
                                     const TipTransform& transform = {}, double zoom = kTipZoom,
                                     std::optional<double> scale = {});
// Where such a tip must stand that would stand at that point of the scene.
Point VornDFReposCommonItemTipsEx(Point at, Size target, View& tip, const Node& targetNode,
                                  double zoom = kTipZoom, const Node* parent = nullptr);
// Adds such a tip above all screens; its place is left to the caller.
void VornDFAutoAlignCommonSortTipsEx(Node& parent, const Node& target, View& tip);
// In the middle of the screen, with its arrow under the target. A tap anywhere then sends
// MESSAGE_UI_COMMON_SKILL_TIP with the tag and the tap's point.
void VornDFAutoAlignHeroSkillTipsEx(View& parent, const Node& target, View& tip,
                                    const Value& groupTag = {});
