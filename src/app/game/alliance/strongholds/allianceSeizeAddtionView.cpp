// The bonuses that the alliance's territory and strongholds give, two to a row.
#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/allianceWorks/allianceLargeRes.h"
#include "app/state/base/awaitContents.h"
#include "app/state/city/kestAttributeltCtrl.h"
#include "engine/text/text.h"
#include "engine/widgets/scrollView.h"

namespace {

// The size of a whole row, used both for converting the cell and as the answer of getCellSize, so
// the two can't drift apart.
constexpr Size kRow{547, 52};
constexpr double kBuffWidth = 250;

// Returns rows of two bonuses, [{one = {type, value}, other}], sorted by type. `other` may be
// missing in the last row.
Table rowsOf(const Table& buffs) {
  // The types arrive as text keys. They are parsed before sorting so that 9 comes before 10, which
  // a comparison of texts would turn round.
  std::vector<Value> sorted;
  for (const Table::Entry& e : buffs)
    sorted.push_back(Table{{"type", parseNumber(e.key.text())}, {"value", e.value}});
  std::ranges::sort(sorted, {}, [](const Value& buff) { return buff["type"].num(); });
  Table rows;
  // Takes two bonuses per step. Five bonuses give three rows, and the last one, at i = 4, has an
  // empty `other`. No bonuses give no rows.
  for (std::size_t i = 0; i < sorted.size(); i += 2)
    rows.push(
        Table{{"one", sorted[i]}, {"other", i + 1 < sorted.size() ? sorted[i + 1] : Value()}});
  return rows;
}

void showBuff(Node& half, const Value& buff) {
  // Visibility is set both ways, so a half that was hidden for a missing bonus comes back when it
  // gets one.
  half.setVisible(buff.isTable());
  if (!buff.isTable()) return;
  Text& name = half.at<Text>("Text_buff_type");
  Text& value = half.at<Text>("Text_buff_value");
  name.setText(i18n(kestAttributeltCtrl::getAttrDesc(buff["type"].integer())));
  value.setText(
      kestAttributeltCtrl::getAttrEffectValueByIdStr(buff["type"].integer(), buff["value"]));
  // The scaling has to follow both setText calls, since it depends on how wide the two texts have
  // become.
  VornDAutoScaleLabelTab({&name, &value}, kBuffWidth);
}

}  // namespace

// The constructor only sends a request and draws no bonuses. The list is filled when the territory
// message arrives with its data, and a change of buildings sends the same request again.
class allianceSeizeAddtionView : public touchBaseView {
 public:
  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_ALLIANCE_TERRITORY_RES_AND_BUFF",
                    [this](const Table& m) { showBuffs(m["data"]["buffs"].table()); });
    // The alliance may have won or lost a building that gives a bonus.
    VornDAddMessage(this, "MESSAGE_ALLIANCE_BUILDING_CHANGE", [this](const Table&) { request(); });
  }

 protected:
  void ctor(const Args&) override {
    showTitle(*this, i18n("AllianceArea_text_33"));
    // The reference is taken before the panel leaves its parent, so the panel stays alive as the
    // pattern that showBuffs clones for its rows.
    template_ = Ref<Node>(&node().at("Panel_clone"));
    template_->removeFromParent();
    request();
  }

 private:
  // Runs at the start and again on each change of buildings. The alliance's id is read when the
  // request is made, not stored in the view.
  void request() {
    awaitContents(*this, *list_, [] {
      return module<allianceLargeRes>().reqAllianceLargeRes(module<allianceMgr>().getOwnAid(),
                                                            true);
    });
  }

  // Builds a new table of rows and a new layout for each message, so nothing of the earlier
  // bonuses is carried over into the data.
  void showBuffs(const Table& buffs) {
    VornDCreateLayout(list_->inner(),
                      {.eTable = make<eventTable>(rowsOf(buffs)),
                       .scroll = list_.get(),
                       .createCell =
                           [this](const CellInfo&) {
                             const Ref<Node> row = template_->clone();
                             VornDConvertToLayoutNode(row.get(), {0.5, 0.5}, kRow);
                             return row;
                           },
                       .refreshCell =
                           [](const CellInfo& info) {
                             // Every other row gets the coloured background. The flag is written
                             // for both cases, so it stays right if a cell is refreshed under
                             // another index.
                             info.cell->at("Panel_color").setVisible(info.index % 2 == 1);
                             showBuff(info.cell->at("Node_addtion_1"), info.data["one"]);
                             showBuff(info.cell->at("Node_addtion_2"), info.data["other"]);
                           },
                       .getCellSize = [](const Value&) { return kRow; }});
  }

  Child<ScrollView> list_{this, "ScrollView_addtion"};
  Ref<Node> template_;
};

VIEW_CLASS(allianceSeizeAddtionView, .height = 960);
VIEW_SAMPLE(allianceSeizeAddtionView, [] { return Args{}; });
