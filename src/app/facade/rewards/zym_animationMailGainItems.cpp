/*
 * Lays out the items gained from mail in rows, builds a hidden cell for each and hands the cells
 * over to be animated by the base class. initView does this in a fixed order: entries get their
 * places, the last row may get a flight of its own, then the cells are built from the entries. The
 * cells and their entries travel together in one list, with the end callback beside it.
 */
#include "app/common/language/markupText.h"
#include "app/common/nodes/labels/labels.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/rewards/animationMailGainItems.h"
#include "engine/scene/action.h"
#include "engine/scene/stage.h"

namespace {

constexpr double kLowScreen = 960;
constexpr double kTroopScale = 1.3, kBadgeScale = 0.74;

}  // namespace

class zym_animationMailGainItems : public animationMailGainItems {
 public:
  // `param` may give the start and end of the last row's flight: {animateType, startPos, endPos}.
  void initView(const Table& entries, const Value& param) override {
    // With no entries the view takes itself off the stage; nothing is handed over and no sound is
    // played.
    if (entries.size() == 0) return node().removeFromParent();
    const double height = Stage::get().display().height;
    const bool isOneRow = param["animateType"] == "pveScore";
    const int inRow = isOneRow ? kMostCells : kInRow;
    // A screen 900 high gives 450 + 100 = 550, one of 1000 gives 500 + 200 = 700. Exactly 960
    // counts as high.
    const Table shown = placed(entries, inRow, height / 2 + (height < kLowScreen ? 100 : 200));
    if (param["startPos"].isTable() && param["endPos"].isTable())
      sendLastRow(shown, isOneRow ? 0 : shown.size() / inRow * inRow, param);
    Table list;
    for (const Value& entry : shown.values())
      list.push(Table{{"item", node().add(cellOf(entry.table()))}, {"value", entry}});
    handOver(list, {{"param", param}, {"endCallback", endCallback_}});
    playSound(shown);
  }

  // Only pops the cell out; itemAnimate moves it on from there.
  void scaleOut(Node& cell, const Table& entry) override { cell.run(popOut(entry)); }

 private:
  // Overwrites the places of the entries after `first`, which is a count: rows start at 1, so with
  // 5 in a row and 7 entries, `first` is 5 and entries 6 and 7 change.
  static void sendLastRow(const Table& shown, int first, const Value& param) {
    for (int i = first + 1; i <= shown.size(); ++i) {
      Table entry = shown[i].table();
      // Each entry gets tables of its own, so moving one leaves the others and `param` alone.
      entry.set("pos", param["endPos"].table().copy());
      entry.set("startPos", param["startPos"].table().copy());
    }
  }

  Ref<Node> cellOf(const Table& entry) {
    Ref<Node> cell = makeCell(entry);
    cell->setName("singleItem");
    cell->setVisible(false);
    VornDShowShadow(cell->at<Text>("Text_num"), {0, 0, 0}, {1, -1}, 0.1);
    Handle<View> badge = VornDShowNumForItem(*cell);
    badge->node().setName("numNode");
    badge->node().setScale(kBadgeScale);
    badge->call("initWithData", {entry});
    const bool isTroop = serviceFunctions::getIDType(entry["iid"]) == gIDType::TROOP;
    cell->at("Image_item").setScale(isTroop ? kTroopScale : 1);
    return cell;
  }
};

VIEW_OVERLAY(animationMailGainItems);
