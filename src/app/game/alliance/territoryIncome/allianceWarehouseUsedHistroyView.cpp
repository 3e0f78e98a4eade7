// The alliance's warehouse: what it holds, and which members have built with its resources.
#include <array>

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tipPlacement.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/items/commonItemTips.h"
#include "app/facade/players/playerHeads.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/allianceWorks/allianceLargeRes.h"
#include "app/state/base/awaitContents.h"
#include "app/state/base/constantRead.h"
#include "engine/text/text.h"
#include "engine/widgets/scrollView.h"

namespace {

// Ties a resource's id to its button, the key of its storage limit and the texts of its tip.
struct Resource {
  int id;
  const char *button, *limit, *name, *des;
};
// The order counts: entry i belongs to the node "Node_res_<i+1>" of the stocks and to
// "Node_res_num_<i+1>" of a history row. Food is thus block 1 and mithril block 4, and reordering
// the entries would put amounts under the wrong blocks.
constexpr Resource kResources[] = {{gIDDef::ALLIANCE_FOOD, "Button_food", "ALLIANCE_FOOD_MAX",
                                    "AllianceArea_text_88", "AllianceArea_des_88"},
                                   {gIDDef::ALLIANCE_WOOD, "Button_wood", "ALLIANCE_WOOD_MAX",
                                    "AllianceArea_text_89", "AllianceArea_des_89"},
                                   {gIDDef::ALLIANCE_IRON, "Button_iron", "ALLIANCE_IRON_MAX",
                                    "AllianceArea_text_90", "AllianceArea_des_90"},
                                   {gIDDef::ALLIANCE_MITHRIL, "Button_mithril", "ALLIANCE_GEM_MAX",
                                    "AllianceArea_text_91", "AllianceArea_des_91"}};
// Used both to lay out a new cell and to tell the list how much room a row takes, so the two can't
// drift apart.
constexpr Size kRow{552, 80};

struct Consumption : Record {
  RECORD(Consumption)
  FIELD(double, timestamp)
  FIELD(std::string, nickName)
  FIELD(int, bid)
  FIELD(Value, headPic1)
  FIELD(Value, headPic2)
  FIELD(Value, avatarFrameId)
  FIELD(long long, uid)
  FIELD(Table, reses)  // the used amounts, by the resource's id as text
};

}  // namespace

// Stocks and history reach the view by separate ways. showStocks reads the stocks from the
// allianceLargeRes module, once on opening and again after each change message, while the history
// is requested in ctor and drawn by showHistory when its message brings the records.
class allianceWarehouseUsedHistroyView : public touchBaseView {
 public:
  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_ALLIANCE_TERRITORY_COMSUME_HISTORY",
                    [this](const Table& m) { showHistory(m["data"].table()); });
    // The message serves only as a signal: its contents are ignored and showStocks reads the
    // current values from the module.
    VornDAddMessage(this, "MESSAGE_ALLIANCE_TERRITORY_RES_CHANGE",
                    [this](const Table&) { showStocks(); });
  }

 protected:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_3012"));
    bindClick(node().at("Button_help"), [] {
      VornDShowHelpMsgTip(i18n("AllianceArea_text_27"),
                          {.align = Align(VornDFLabelR()), .isRichText = true});
    });
    // Hidden until showHistory knows whether there are records, so that the notice doesn't claim
    // an empty history while the answer is pending.
    empty_->setVisible(false);
    // The reference must be taken before the node leaves its parent, because it keeps the node
    // alive as the pattern that createCell clones.
    template_ = Ref<Node>(&node().at("Panel_clone"));
    template_->removeFromParent();
    awaitContents(*this, *list_, [] {
      return module<allianceLargeRes>().reqAllianceConsumeHistory(
          module<allianceMgr>().getOwnAid());
    });
    // The handler keeps a reference to the entry beyond the loop. That works because kResources
    // has static storage; a local copy of the entry would be gone by the time of the touch.
    for (const Resource& resource : kResources)
      node().at(resource.button).onTouch(own([this, &resource](const Touch& touch) {
        explain(resource, touch);
      }));
    showStocks();
  }

 private:
  void showStocks() {
    const allianceLargeRes& warehouse = module<allianceLargeRes>();
    // Both tables are keyed by the resource's id, unlike the blocks, which go by position.
    const Table stocks = warehouse.getLargeResDetail(), speeds = warehouse.getLargeResOutputSpeed();
    for (int i = 0; i < int(std::size(kResources)); ++i) {
      const int id = kResources[i].id;
      Node& block = node().at("Node_res_" + std::to_string(i + 1));
      const double most = constantRead::getValueByKey(kResources[i].limit).num();
      setChildText(
          block, "Text_have_num",
          i18n("common_text_155", {{"member", VornDConvertNumberWithUnit(stocks.byId(id).num())},
                                   {"total", VornDConvertNumberWithUnit(most)}}));
      setChildText(block, "Text_addition_num",
                   i18n("AllianceArea_text_92",
                        {{"num", VornDConvertNumberWithUnit(speeds.byId(id).num())}}));
    }
  }

  void showHistory(const Table& history) {
    empty_->setVisible(history.isEmpty());
    Ref<eventTable> rows = make<eventTable>();
    // The comparator receives two keys of the map and looks up their records, putting the later
    // timestamp first: 300 comes before 200. It holds its own copy of the history, so it doesn't
    // depend on the caller's table. Equal timestamps give false both ways, as a sort requires.
    rows->initWithMap(history, [history](const Value& a, const Value& b) {
      return history.byId(a)["timestamp"].num() > history.byId(b)["timestamp"].num();
    });
    VornDCreateLayout(list_->inner(),
                      {.eTable = rows,
                       .scroll = list_.get(),
                       .createCell =
                           [this](const CellInfo&) {
                             // Only the look is made here; the texts and the head come from fill,
                             // through refreshCell.
                             const Ref<Node> cell = template_->clone();
                             VornDConvertToLayoutNode(cell.get(), {0.5, 0.5}, kRow);
                             return cell;
                           },
                       .refreshCell = [](const CellInfo& info) { fill(*info.cell, info.data); },
                       .getCellSize = [](const Value&) { return kRow; }});
    // The newest record is in the first row, so a fresh history is shown from there.
    list_->jumpToTop();
  }

  static void fill(Node& row, const Consumption& record) {
    setChildText(row, "Text_time", VornDConvertTimeToYear(record.timestamp()));
    setChildText(
        row, "Text_des",
        i18n("AllianceArea_text_93", {{"lordName", record.nickName()},
                                      {"buildName", allianceDesRead::getBuildName(record.bid())}}));
    // The record is flat, but the head box takes the lord's data nested under "base" and with
    // other keys: headPic1 becomes imageId and headPic2 becomes avatar.
    const Table lord{{"base", Table{{"uid", record.uid()},
                                    {"imageId", record.headPic1()},
                                    {"avatar", record.headPic2()},
                                    {"avatarFrameId", record.avatarFrameId()}}}};
    VornDCreatePlayerHeadBox(row.at("Node_head"), 1, &lord);
    // The amounts are stored by resource id, and the position in kResources picks the node. The
    // minus sign is put before the finished text, so "500" is shown as "-500".
    for (int i = 0; i < int(std::size(kResources)); ++i)
      setChildText(
          row.at("Node_res_num_" + std::to_string(i + 1)), "Text_used_num",
          "-" + VornDConvertNumberWithUnit(record.reses().byId(kResources[i].id).num()).text());
  }

  // Shows a resource's tip while the finger rests on it.
  void explain(const Resource& resource, const Touch& touch) {
    // Without this return, the slightest movement of the finger would reach the next line and take
    // the tip away.
    if (touch.phase == TouchPhase::Moved) return;
    // The handle is emptied as the old tip is removed, so a new touch replaces the tip and two
    // never stand side by side.
    if (tip_) std::exchange(tip_, {}).node()->removeFromParent();
    // The other phases, such as the end of the touch, have done their work by removing the tip.
    if (touch.phase != TouchPhase::Began) return;
    VornDPlaySound();
    tip_ = createView<commonItemTips>();
    tip_->customData(i18n(resource.name), i18n(resource.des));
    VornDFAutoAlignCommonItemTipsEx(&node(), node().at(resource.button), *tip_);
  }

  Child<ScrollView> list_{this, "history_ScrollView"};
  Child<Text> empty_{this, "Text_tip"};
  Ref<Node> template_;
  // Empty while no tip is shown; explain sets and clears it.
  Handle<commonItemTips> tip_;
};

VIEW_CLASS(allianceWarehouseUsedHistroyView, .height = 1136);
VIEW_SAMPLE(allianceWarehouseUsedHistroyView, [] { return Args{}; });
