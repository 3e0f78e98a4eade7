// What every screen tells of an alliance, in the nodes of its layout that bear these names.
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
  // Shows the level of the alliance's gifts, if the layout has a place for it; nothing hides it.
  void showGiftLevel(std::optional<int> level);

 private:
  View* view_;

 public:
  Child<Text> name{view_, "Text_alliance"};
  Child<Text> leader{view_, "Text_leader"};
  Child<Text> power{view_, "Text_power"};
  Child<Text> members{view_, "Text_member"};  // of how many
  Child<Text> language{view_, "Text_language"};
  Child<Node> flag{view_, "Node_flag"};
};

// "[ABC] Name", as alliances are called everywhere.
std::string allianceName(const AllianceProperty& alliance);
