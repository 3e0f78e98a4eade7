// Lines spoken by an adviser. For a dialogue, open each line when the previous one has ended:
//
//   VornDCreateGuideView({.msgKey = "open_animation_text_1", .imgName = "icon_guide_army.png"},
//                        own([this] { showNextLine(); }));
#pragma once

#include <optional>
#include <string>

#include "app/common/panels/basePanel.h"

struct GuideLine {
  std::string msg = {};
  std::string msgKey = {};  // text key, takes precedence over `msg`
  double delay = 0, delayForTouch = 1.4;
  std::string imgName = {};    // the adviser's picture, or figure in the second edition
  std::string imgNameEx = {};  // the adviser's picture in the second edition
  std::optional<int> imgZorder = {};
  double autoCloseDuration = 0;  // seconds; 0 waits for a touch
  bool alignR = false;           // the adviser stands on the right
  bool needFlippedX = false;     // the adviser faces the other way
  std::optional<Point> pos = {};
  std::optional<double> scale = {};
  std::optional<Point> spinePosOffset = {};
  Value lordImageId = {};  // shows the player's own lord as the speaker
};

// Shows the line. `endCallback` runs once, when the line has ended. Without `showPrePanel`, the
// panel below is hidden.
Handle<basePanel> VornDCreateGuideView(const GuideLine& data, Fn<void()> endCallback = {},
                                       bool showPrePanel = false, Node* parent = nullptr,
                                       std::optional<Point> pos = {});
// The second edition's version. It is always a panel of its own, never part of another node.
Handle<basePanel> zymVornDCreateGuideView(const GuideLine& data, Fn<void()> endCallback = {},
                                          bool showPrePanel = false);
