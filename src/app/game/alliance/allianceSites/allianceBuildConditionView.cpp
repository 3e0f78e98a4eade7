// What the alliance still lacks for a building.
#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/commonProgressBar.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/world/allianceBuild.h"
#include "engine/pictures/sprite.h"
#include "engine/widgets/scrollView.h"

namespace {

// pitch is the distance from one row to the next, shift moves the rows sideways from the middle,
// and iconHeight is the height to which icons are scaled.
struct Measures {
  double pitch, shift, iconHeight;
};
Measures measures() { return gzym() ? Measures{130, 6, 80} : Measures{125, 0, 74}; }

constexpr double kWidth = 540;

}  // namespace

// One row of the list: a condition's text, its icon and a bar of cur against aim.
class allianceBuildConditionSingle : public basePanel {
 public:
  // Makes the position set in showConditions the middle of the row's upper edge.
  void ctor(const Args&) override { node().setAnchor(0.5, 1); }
  void initData(const Args& data) override {  // {id, aim, cur}
    const Value condition = data[0];
    setChildText(node(), "Text_des",
                 allianceDesRead::getBuildConditionDes(condition["id"], condition["aim"]));
    Sprite& icon = node().at<Sprite>("Sprite_icon");
    icon.setFrame(allianceDesRead::getBuildConditionIcon(condition["id"]));
    // Brings icons of different sizes to one height: a frame 148 high gets scale 0.5 when
    // iconHeight is 74. A height of 0 is skipped because it would be a divisor.
    if (icon.height() > 0) icon.setScale(measures().iconHeight / icon.height());
    extendedChild<commonProgressBar>(*this, "CCS_commonProgressBar_bar")
        ->setProgressDate({condition["aim"].num(), condition["cur"].num()});
  }
};

class allianceBuildConditionView : public touchBaseView {
 public:
  void initData(const Args& data) override {
    const AllianceMine building = data[0];
    setChildText(node(), "Text_des",
                 i18n("common_text_2170", {{"build", i18n("common_text_2126")}}));
    // An empty building has no conditions to ask for, so the list is just cleared.
    showConditions(building.table.isEmpty() ? Table() : building.getCondOfSetBuilding());
  }

 protected:
  void ctor(const Args&) override { showTitle(*this, i18n("common_text_2126")); }

 private:
  void showConditions(const Table& conditions) {
    const auto [pitch, shift, iconHeight] = measures();
    // Old rows go first, so that initData can be called again.
    list_->inner().removeAllChildren();
    // Never less than the visible height, so a few rows still start at the top. With a pitch of
    // 125, three rows need 375. In a list 500 high the height stays 500, and the rows sit at
    // 497.5, 372.5 and 247.5.
    const double height = std::max(list_->height(), pitch * conditions.size());
    list_->setInnerSize({kWidth, height});
    for (int i = 1; i <= conditions.size(); ++i) {
      auto row = createView<allianceBuildConditionSingle>();
      row.node()->setPosition(kWidth / 2 + shift, height - pitch * (i - 1) - 2.5);
      row->initData({conditions[i]});
      list_->addChild(row.node());
    }
    list_->jumpToTop();
  }

  Child<ScrollView> list_{this, "ScrollView_list"};
};

VIEW_CLASS(allianceBuildConditionSingle, .isPart = true);
VIEW_CLASS(allianceBuildConditionView);
VIEW_SAMPLE(allianceBuildConditionView, [] {
  for (const AllianceMine& mine : module<allianceBuild>().getBuildingList())
    if (mine.getBuildingStatus() == gAllianceBuildingStatus::LOCK) return Args{mine};
  return Args{module<allianceBuild>().getBuildingList()[4]};
});
