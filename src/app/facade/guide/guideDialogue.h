// Lines that an adviser tells the player, one after another: the end of each opens the next.
//
//   VornDCreateGuideView({.msgKey = "open_animation_text_1", .imgName = "icon_guide_army.png"},
//                        own([this] { showNextLine(); }));
#pragma once

#include <optional>
#include <string>

#include "app/common/panels/basePanel.h"

struct GuideLine {
  std::string msg = {};
  std::string msgKey = {};  // a text that comes before `msg`
  double delay = 0, delayForTouch = 1.4;
  std::string imgName = {};    // the adviser's picture; in the second edition his figure
  std::string imgNameEx = {};  // his picture in the second edition
  std::optional<int> imgZorder = {};
  double autoCloseDuration = 0;  // seconds; 0 waits for a touch
  bool alignR = false;           // he stands on the right
  bool needFlippedX = false;     // and looks the other way
  std::optional<Point> pos = {};
  std::optional<double> scale = {};
  std::optional<Point> spinePosOffset = {};
  Value lordImageId = {};  // the player's own lord speaks
};

// The callback runs once, when the line has ended. Without `showPrePanel` the panel below is
// hidden.
Handle<basePanel> VornDCreateGuideView(const GuideLine& data, Fn<void()> endCallback = {},
                                       bool showPrePanel = false, Node* parent = nullptr,
                                       std::optional<Point> pos = {});
// The second edition's form; it always stands on the panel layer.
Handle<basePanel> zymVornDCreateGuideView(const GuideLine& data, Fn<void()> endCallback = {},
                                          bool showPrePanel = false);
