/*
 * Lays out one line for each given building in a scroll view that is no higher than its content or
 * the room on the display. `initData` computes the sizes and the slots from the virtual methods,
 * so a subclass can change the heights, the positions and the decoration without replacing it. The
 * windowed list then asks for lines, which are clones of a hidden template, and has `fill` write a
 * building into each. The list counts from 0, but the table of entries and `lineAt` count from 1.
 */
#include "app/game/alliance/allianceBuildings/allianceBuildStateNode.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/facade/world/alliancePlacing.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "engine/scene/stage.h"

VIEW_CLASS(allianceBuildStateNode, .isPart = true);
VIEW_SAMPLE(allianceBuildStateNode,
            [] { return Args{module<allianceTerritoryAPI>().getBurningBuildingList()}; });

namespace {

// `kLine` is the distance between lines and must match the 100 in the default `contentHeight`, or
// the lines won't fit the inner size.
constexpr double kDesignHeight = 960, kLine = 100, kAbove = 10;

// Any state without a case of its own gets the last text, so the result is never null.
const char* stateText(int state) {
  switch (state) {
    case gAllianceBuildingWorldState::build:
      return "union_build_tips_04";
    case gAllianceBuildingWorldState::complete:
      return "union_build_text_12";
    case gAllianceBuildingWorldState::recovering:
      return "union_build_text_05";
    default:
      return "union_build_text_03";
  }
}

}  // namespace

// The anchor is the middle of the top edge, so the node hangs down from its position. Its own
// touch is off, while the list and the buttons handle theirs.
void allianceBuildStateNode::construct() {
  basePanel::construct();
  node().setAnchor(0.5, 1);
  node().setTouchEnabled(false);
}

void allianceBuildStateNode::ctor(const Args&) {
  constexpr double kFoot = 40, kAround = 270;
  // The height follows the display. A list of 500 on a display 1136 high gives 500 + 40 + 1136 -
  // 960 - 270 = 446.
  baseHeight_ = list_->height() + kFoot + Stage::get().display().height - kDesignHeight - kAround;
  template_ = Ref<Node>(&node().at("Image_member"));
  template_->setVisible(false);
  lines_ = make<WindowedList>(
      *list_,
      [this](int) {
        // The template is hidden, so its clone has to be made visible.
        Ref<Node> line = template_->clone();
        line->setVisible(true);
        return line;
      },
      [this](int index, Node& line) { fill(index, line); });
}

// With a base height of 446, three lines need 300 and the list shrinks to that, without bouncing
// or swallowing touches. Six lines need 600, so the list stays at 446 and scrolls.
void allianceBuildStateNode::initData(const Args& data) {
  entries_ = data[0].table();
  const int count = entries_.size();
  const double content = contentHeight(count), height = fitList(content);
  list_->setSize({list_->width(), height});
  list_->setInnerSize({list_->width(), content});
  list_->setBounces(content > height);
  list_->setSwallowsTouches(content > height);
  // This is 0 unless a subclass's `fitList` returns more than the content needs. A height of 500
  // for content of 300 leaves 200, by which every line moves up to stay at the top.
  const double room = std::max(content, height) - content;
  std::vector<RowSlot> slots;
  for (int i = 1; i <= count; ++i) {
    const Point at = lineAt(i, content);
    slots.push_back({.at = {at.x, at.y + room}});
  }
  list_->jumpToTop();
  lines_->setSlots(std::move(slots));
}

// The outer limit at 0 matters on a low display, where `baseHeight_` can be negative.
double allianceBuildStateNode::fitList(double contentHeight) {
  return std::max(0.0, std::min(baseHeight_, contentHeight));
}

// Heights are measured from the bottom, and `index` starts at 1. For three lines the content is
// 300 high, and the lines are at 290, 190 and 90.
Point allianceBuildStateNode::lineAt(int index, double contentHeight) const {
  return {list_->width() / 2, contentHeight - (index - 1) * kLine - kAbove};
}

void allianceBuildStateNode::fill(int index, Node& line) {
  const Value entry = entries_[index + 1];
  const CityTile pos{entry["pos"]["x"].integer(), entry["pos"]["y"].integer()};
  Text& place = line.at<Text>("Text_pos");
  place.setText(i18n("common_text_2155", {{"x", pos.x}, {"y", pos.y}}));
  VornDDrawTextUnderLine(place, underline, underlineWidth);
  Text& name = line.at<Text>("Text_name");
  name.setText(allianceDesRead::getBuildName(entry["bid"]));
  Text& state = line.at<Text>("Text_pro");
  state.setText(i18n(stateText(entry["state"].integer())));
  // The handler holds copies of the building's kind and tile, so it doesn't depend on `entries_`,
  // which the next `initData` replaces.
  bindClick(line.at("Button_pos"),
            [bid = entry["bid"], pos] { alliancePlacing::lookAt(bid, pos); });
  decorate(line, index);
}
