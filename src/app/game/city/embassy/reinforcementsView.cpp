// The allied troops that help to defend the player's city.
#include <algorithm>
#include <cmath>
#include <vector>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/strings/numberText.h"
#include "app/game/city/embassy/reinforcementsSingle.h"
#include "app/state/base/awaitContents.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/buildLogic.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "engine/widgets/scrollView.h"

namespace {

// Returns the heroes or the companions of a march. The server sends them in a table by players'
// ids, which has a single entry for a march.
Table onlyEntry(const Value& byUid) {
  for (const Table::Entry& e : byUid.table()) return e.value.table();
  return {};
}

// Turns a march into the table that a row shows. A march may hold its groups under
// `army[1]["armyList"]` or directly under `army`, and both shapes end up in "armylist". The power
// is summed unrounded and floored once at the end, so 3 troops of 2.5 each give 7, not 6.
StationedTroops troopsOf(const Value& march) {
  const Table from = march["from"].table();
  const Table army = from["army"].table();
  const Value groups = army[1]["armyList"].isTable() ? army[1]["armyList"] : Value(army);
  double power = 0;
  for (const Value& group : groups.table().values())
    power += armyltCtrl::powerOf(group["id"]) * group["num"].num();
  return Table{{"qid", march["id"]},
               {"uid", from["uid"]},
               {"name", from["name"]},
               {"headIcon", from["headid"]},
               {"avatar", from["avatar"]},
               {"totalPower", std::floor(power)},
               {"armylist", groups},
               {"heros", onlyEntry(from["heros"])},
               {"pets", onlyEntry(from["pets"])},
               {"pos", Table{{"x", from["x"]}, {"y", from["y"]}}}};
}

}  // namespace

class reinforcementsView : public basePanel {
 public:
  void ctor(const Args&) override {
    isHideCurrentSceneView = true;
    showTitle(*this, i18n("common_text_010"));
    // No row exists yet, so this shows 0 against the embassy's capacity until `add` has run.
    showCount();
    awaitContents(*this, *list_, [] { return module<kingdomMapCtrl>().reqArmyHelpList(); });
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_REINFORCEMENTS_ADD",
                    [this](const Table& m) { add(m["data"].table()); });
    VornDAddMessage(this, "MESSAGE_REINFORCEMENTS_SUB",
                    [this](const Table& m) { remove(m["data"][1]); });
    // The embassy's capacity may have grown.
    VornDAddMessage(this, "MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END",
                    [this](const Table&) { showCount(); });
  }

 private:
  // Takes in marches from a message; this is the only way by which troops reach the list.
  void add(const Table& marches) {
    bool hasNew = false;
    for (const Value& entry : marches.values()) {
      const StationedTroops troops = troopsOf(entry["data"]);
      // A march that is already listed is skipped, and so is one that occurs twice in the same
      // message, because each new one is stored before the next is checked.
      if (std::ranges::any_of(troops_, [&](const StationedTroops& known) {
            return known.qid().num() == troops.qid().num();
          }))
        continue;
      troops_.push_back(troops);
      hasNew = true;
    }
    // Only a new march makes it necessary to recreate the rows. The count comes last, since it
    // adds up what the finished rows report.
    hasNew ? build() : relayout();
    showCount();
  }

  // The march has to leave both lists: if it stayed in `troops_`, the next `build` would bring its
  // row back, and `add` would take a returning march for a known one.
  void remove(const Value& qid) {
    std::erase_if(troops_,
                  [&](const StationedTroops& troops) { return troops.qid().num() == qid.num(); });
    std::erase_if(rows_, [&](const Handle<reinforcementsSingle>& row) {
      if (row->getQid().num() != qid.num()) return false;
      row.node()->removeFromParent();
      return true;
    });
    relayout();
    showCount();
  }

  // Recreates every row from `troops_`, so whatever a row has changed in itself since then is
  // lost.
  void build() {
    list_->holder().removeAllChildren();
    rows_.clear();
    for (const StationedTroops& troops : troops_) {
      Handle<reinforcementsSingle> row = createView<reinforcementsSingle>();
      list_->addChild(row.node());
      // A row's height is read anew by `relayout`, so the rows below move to fit.
      row->setRepatriateCallBack([this] { relayout(); });
      row->setScroll(list_.get());
      row->initData(troops, true);
      rows_.push_back(row);
    }
    relayout();
  }

  // Stacks the rows from the top down, with y growing upwards. The inner size must be set first,
  // as the first row starts at that height: rows of 100 and 160 need 260 and stand at 260 and 160.
  void relayout() {
    node().at("Text_none").setVisible(rows_.empty());
    double height = 0;
    for (const auto& row : rows_) height += row->getSingleHeight();
    list_->setInnerSize({list_->width(), height});
    double y = list_->innerSize().height;
    for (const auto& row : rows_) {
      row.node()->setPosition(list_->width() / 2, y);
      y -= row->getSingleHeight();
    }
  }

  void showCount() {
    double total = 0;
    for (const auto& row : rows_) total += row->getTotalArmyCount();
    total_->setText(thousandsText(total) + "/" +
                    thousandsText(buildLogic::getEmbassyReinforcements().total));
  }

  std::vector<StationedTroops> troops_;
  std::vector<Handle<reinforcementsSingle>> rows_;
  Child<ScrollView> list_{this, "Top_Size_ScrollView_list"};
  Child<Text> total_{this, "Text_total"};
};

VIEW_CLASS(reinforcementsView);
VIEW_SAMPLE(reinforcementsView, [] { return Args{}; });
