/*
 * Draws one row from a copy of a building's record. showBuilding stores the copy first, because
 * showWork, showOutput and the tap on the button all read it. A busy building shows its level and
 * an icon for the work but no output; an idle one shows its base output and, if there is one, its
 * bonus.
 */
#include "app/game/city/cityInfo/cityinfoResSingle.h"

#include "app/common/effects/effectNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/language/valueTexts.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/edition.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/progress/screenOpenings.h"
#include "app/state/city/cityltCtrl.h"
#include "engine/text/text.h"

VIEW_CLASS(cityinfoResSingle, .isPart = true);

void cityinfoResSingle::ctor(const Args&) {
  node().setTouchEnabled(false);
  bindCellTap(node().at("Button_info"), [this] { goThere(); });
}

// Expects a fresh row: the boost effect is added as a further child, and a level text that
// showWork has moved isn't moved back.
void cityinfoResSingle::showBuilding(const ResBuilding& building) {
  building_ = building;
  node().at("Image_building").showFrame(gGetBuildIcon(building.bid));
  showWork();
  showOutput();
  if (building.isBoosted)
    node()
        .at("Image_building")
        .addChild(VornDCreateEffectNode(
            {{.plist = "et_fanbei_display_02.plist", .pos = {37, 8}, .scale = {1, 0.5}},
             {.plist = "et_fanbei_display_03.plist", .pos = {37, 18}}},
            "Effect/MainCity_effect/"));
}

// Shows the building's level and, during an upgrade, the level and capacity that it will have.
void cityinfoResSingle::showWork() {
  const std::string level = buildingLevelText(building_.level);
  std::string text = level;
  if (building_.isUpgrading) {
    // For a building on level 5, the first line names levels 5 and 6, and the second gives the
    // capacities of these two levels.
    const auto capacity = [this](int lv) {
      return thousandsText(cityltCtrl::buildLvInfo(building_.bid, lv, "capacity"));
    };
    const std::string blanks(6, ' ');
    // The arrows are plain characters, so that they are mirrored in languages written from right to
    // left.
    text = level + " -> " + buildingLevelText(building_.level + 1) + "\n" +
           capacity(building_.level) + blanks + "->" + blanks + capacity(building_.level + 1);
  } else if (building_.isBusy) {
    // Busy without an upgrade means demolition, since resBuildings sets isBusy for these two
    // states alone.
    text = i18n("common_text_773", {{"level", level}, {"name", gGetBuildName(building_.bid)}});
  }
  setChildText(node(), "Text_Level", text);
  // A busy building shows no output, so its level is in the middle of the row.
  if (building_.isBusy) node().at("Text_Level").setY(node().height() / 2);
  Node& work = node().at("Image_work");
  work.setVisible(building_.isBusy);
  // The second picture is seen only during a demolition, as the node is hidden while the building
  // is idle.
  work.showFrame(building_.isUpgrading ? "icon_main_build_upgrade.png" : "icon_main_building.png");
}

void cityinfoResSingle::showOutput() {
  Text& label = node().at<Text>("Text_html");
  label.setVisible(!building_.isBusy);
  label.setMarkup(true);
  const double base = building_.output.baseoutput, bonus = building_.output.totaladd;
  std::string text = VornDWrapHtmlTagByStyle(VornDHtmlEscape(perHour(base)),
                                             inColor(gzym() ? "#3C2800" : "#beaa8c"));
  // A base of 1200 with 300 more reads as 1,200/h, then +300/h in a second colour; a bonus of 0
  // adds nothing.
  if (bonus > 0)
    text += VornDWrapHtmlTagByStyle(
        " " + VornDHtmlEscape(perHourText(leftToRight("+" + thousandsText(wholeBelow(bonus))))),
        inColor(gzym() ? "#006400" : "#00ff00"));
  label.setText(text);
}

void cityinfoResSingle::goThere() {
  goToBuilding(building_.bid, building_.iid, building_.dynamicId);
}
