/*
 * Builds the rows that the lists of fallen and revived troops share, and the records that go into
 * them. fallenRecords turns the controller's history into plain tables, fillReviveRows makes a row
 * for each table, and the caller's function picks which of the row's fill methods gets it. Two of
 * these methods go through showLost, while initDataEx puts a name where the others put a count.
 */
#include "app/game/city/revival/reviveRows.h"

#include <algorithm>

#include "app/common/language/mirroring.h"
#include "app/common/language/valueTexts.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/strings/numberText.h"
#include "app/facade/army/soldierItem.h"
#include "app/state/base/constantRead.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyDesRead.h"

VIEW_CLASS(resurgenceDeadArmyInfoSingle, .isPart = true);

namespace {

constexpr double kListWidth = 533;

}  // namespace

void resurgenceDeadArmyInfoSingle::ctor(const Args&) {
  const Size size = node().at("layout_content").size();
  node().setSize(size);
  // The anchor is at the bottom of the row, so the y that fillReviveRows computes is the row's
  // lower edge.
  node().setAnchor(VornDFAP(1, 0));
  node().setTouchEnabled(false);
}

void resurgenceDeadArmyInfoSingle::showIcon(ArmyId id) {
  cellChild<soldierItem>(node(), "CCS_soldierItem")
      ->initData(id, module<armyCtrl>().getArmySpecialInfo(id));
}

void resurgenceDeadArmyInfoSingle::showCount(const char* label, double count) {
  setChildText(node(), label, thousandsText(count));
}

void resurgenceDeadArmyInfoSingle::showLost(const Table& record, double helpCount) {
  showIcon(record["id"]);
  // Records from fallenRecords carry this total. Without it the row shows `dead` as the loss and
  // leaves text_num as it is.
  const Value all = record["allArmyCount"];
  showCount("text_sunshi", all.isNothing() ? record["dead"].num() : all.num());
  showCount("text_cunhuo", record["wait"].num());
  // With 60 dead and 45 helped this shows 15. With more helped than dead it shows 0, not a
  // negative number.
  if (!all.isNothing()) showCount("text_num", std::max(record["dead"].num() - helpCount, 0.0));
}

void resurgenceDeadArmyInfoSingle::initData(const Args& data) { showLost(data[0].table(), 0); }

void resurgenceDeadArmyInfoSingle::initDataForLifeSpring(const Table& record, bool,
                                                         double helpCount) {
  showLost(record, helpCount);
  setChildText(node(), "Text_help", Value(helpCount).text());
}

void resurgenceDeadArmyInfoSingle::initDataEx(const Table& record) {
  const Value id = record["id"];
  showIcon(id);
  const bool isSpecial = module<armyCtrl>().getArmySpecialInfo(id).has_value();
  setChildText(node(), "text_sunshi", armyDesRead::getName(id, isSpecial));
  showCount("text_cunhuo", record["num"].num());
}

void fillReviveRows(ScrollView& list, const Table& records, double pitch, double margin,
                    const char* layout,
                    const Fn<void(resurgenceDeadArmyInfoSingle&, const Table&)>& fill) {
  list.removeAllChildren();
  // The content is at least as tall as the list. Ten rows with the pitch 62 and margin 5 need 625;
  // two need 129 and get the list's height, so that they start at its top.
  const double height = std::max(list.height(), records.size() * pitch + margin);
  list.setInnerSize({list.width(), height});
  list.jumpToTop();
  for (int i = 1; i <= records.size(); ++i) {
    auto row = createView<resurgenceDeadArmyInfoSingle>(ViewTarget(layout));
    fill(*row, records[i].table());
    row->setBgVisible(i);
    // y counts up from the bottom: at a height of 625 the first row gets 625 - 5 - 62 = 558 and
    // the tenth 0.
    row.node()->setPosition(VornDFPosX(kListWidth, kListWidth), height - margin - i * pitch);
    list.addChild(row.node());
  }
}

Table fallenRecords(const reviveCtrl& fallen) {
  Table records;
  for (const FallenArmy& army : fallen.getResurrectionHistory()) {
    // Works on a copy, so that the adjusted counts stay out of the army's own table.
    Table record = army.table.copy();
    record.set("allArmyCount", army.wait() + army.dead());
    const double elsewhere = fallen.getBackElsewhere(army);
    // Moves troops from one count to the other and keeps their sum. For 30 in `wait`, 70 in `dead`
    // and 10 elsewhere, the record gets 40 and 60, and `allArmyCount` is 100 either way.
    record.merge({{"wait", army.wait() + elsewhere}, {"dead", army.dead() - elsewhere}});
    records.push(record);
  }
  return records;
}

std::string revivePercent() {
  // The constant is in thousandths: 300 becomes 30 percent.
  const double perMille = constantRead::getValueByKey("RESURRECTION_PROPORTION").num();
  return percentText(perMille / 10);
}
