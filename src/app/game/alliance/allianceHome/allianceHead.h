// Shows the basic data of an alliance, in the nodes of a layout that have the names below.
//
//   AllianceHead head_{this};
//   …
//   head_.show(alliance);
#pragma once

#include <optional>

#include "app/state/others/allianceRecords.h"
#include "engine/scene/view.h"
#include "engine/text/text.h"

class AllianceHead {
 public:
  explicit AllianceHead(View* view) : view_(view) {}
  void show(const Alliance& alliance);
  // Shows the level of the alliance's gifts; without a level, hides the gift.
  void showGiftLevel(std::optional<int> level);

 private:
  View* view_;

 public:
  Child<Text> name{view_, "Text_alliance"};
  Child<Text> leader{view_, "Text_leader"};
  Child<Text> power{view_, "Text_power"};
  Child<Text> members{view_, "Text_member"};  // current and maximum number
  Child<Text> language{view_, "Text_language"};
  Child<Node> flag{view_, "Node_flag"};
};

// Returns the name as all screens show it: "[ABC] Name".
std::string allianceName(const AllianceProperty& alliance);
