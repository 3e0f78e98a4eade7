// The second edition's list of a chest's contents. It can also list other rewards.
#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/lists/pagedList.h"
#include "app/constdef/player/backpackDef.h"
#include "app/game/events/dailyQuests/chestRewards.h"
#include "app/game/events/dailyQuests/dailyAwardBox.h"
#include "app/state/activities/meritRead.h"
#include "app/state/activities/newDailyQuestCtrl.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

namespace {

// Fills one window from either of two records: a chest with a points goal, or a table that carries
// its own itemList. ctor prepares what both share, initData picks the branch, and both branches
// end in showList. That method stores the rewards before list_ shows them, because the row
// callback reads rewards_ by index. Only the chest branch sets chest_, from which showState picks
// the state node.
class new_dailyAwardBoxDetail_zym : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_2658"));
    node().at("btn_ok").setVisible(false);
    Node& clock = node().at("Image_9");
    VornDSetGray(&clock, true);
    clock.setOpacity(178.5);
    setChildText(node(), "text_special_info",
                 i18n_embed_html("common_text_4830", Table{{"s1", inColor("#C05028")},
                                                           {"__default", inColor("#3A2300")}}));
    // The amount here is the text "3-5", a range, so whatever reads this record must not calculate
    // with it.
    showChestReward({node().at("Node_special_reward"),
                     {{"id", gBadgeItemID::COMMON_BADGE_ID}, {"num", "3-5"}},
                     1,
                     true,
                     true,
                     true});
    Node& line = node().at("img_bg_item");
    node().at<ScrollView>("ScrollView_1").setBounces(false);
    list_ = createView<pagedList>(&node().at("ScrollView_1"));
    // `line` gives each row its size and is the node that rows are cloned from. Both lambdas
    // outlive ctor: `line` refers to a node of the layout, not to a local object, so that node
    // must stay in the window as long as the list does.
    list_->init(
        {.row = line.size()}, [&line](int) { return line.clone(); },
        [this](int index, Node& row) {
          row.setVisible(true);
          // Rows count from 0 and the reward's number from 1, so row 0 shows rewards_[0] as number
          // 1.
          showChestReward({row, rewards_[index].table(), index + 1, true, false, true});
        });
  }

  void onMessageListener() override {
    // A new day begins without points, so the chest is out of reach again.
    VornDAddMessage(this, "MESSAGE_UI_DAILYAWARD_REFRESH_EVENTS", [this](const Table&) {
      chest_.curGoal(module<newDailyQuestCtrl>().getDailyPoint());
      // Without the index check, a window with other rewards could get back the state nodes that
      // initOtherData hides.
      if (chest_.index() > 0) showState();
    });
  }

  // `data`: a PointChest, or a record {itemList, noShowExtraReward, name, des, icon, iconPos,
  // iconScale} for other rewards.
  void initData(const Args& data) override {
    data[0]["itemList"].isTable() ? initOtherData(data[0].table())
                                  : initWithData(PointChest(data[0]));
  }

 private:
  void initWithData(const PointChest& record) {
    setChildText(node(), "Text_info",
                 i18n_html("common_daily_1", {{"num", record.goal()}},
                           {{"num", inColor("#C05028")}, {"__default", inColor("#3A2300")}}));
    chest_ = record;
    showState();
    showList(meritRead::getDailyChestRewards(record.index()));
  }

  // Shows at most one of the two nodes. With 45 of 120 points the chest is below its goal, so
  // Node_unReceive shows even if a claim is recorded. From the goal on, Node_claim shows if the
  // chest was claimed, and neither node shows if it wasn't.
  void showState() {
    const bool isBelow = chest_.isBelowGoal();
    const bool isClaimed = module<newDailyQuestCtrl>().isDaiylChestClaimed(chest_.index());
    node().at("Node_claim").setVisible(!isBelow && isClaimed);
    node().at("Node_unReceive").setVisible(isBelow);
  }

  void initOtherData(const Table& data) {
    if (data["noShowExtraReward"].isTrue()) {
      for (const char* part : {"Node_special_reward", "text_special_info", "Image_specialPaper"})
        node().at(part).setVisible(false);
      constexpr double kGain = 70;  // the list also gets the room above the button
      Node &list = node().at("ScrollView_1"), &paper = node().at("Image_8");
      // The list moves down by 70 and the paper by 35, though both grow by 70. This keeps the
      // upper edges in place when the list is anchored at its bottom and the paper at its middle.
      // The values build on the current ones, so a second run would shift both again.
      list.setY(list.y() - kGain);
      list.setSize(Size{list.width(), list.height() + kGain});
      paper.setY(paper.y() - kGain / 2);
      paper.setSize(Size{paper.width(), paper.height() + kGain});
    }
    showTitle(*this, data["name"].text());
    setChildText(node(), "Text_info", data["des"].text());
    for (const char* part : {"Node_claim", "Node_unReceive"}) node().at(part).setVisible(false);
    Button& ok = node().at<Button>("btn_ok");
    ok.setVisible(true);
    ok.setTitle(i18n("common_text_204"));
    bindClick(ok, [this] { closePanel(); });
    Node& picture = node().at("Image_box");
    picture.showFrame(data["icon"].text());
    // iconPos and iconScale are optional; without them the picture keeps the position and scale
    // that it has in the layout.
    if (const Value at = data["iconPos"]; at.isTable())
      picture.setPosition(at["x"].num(), at["y"].num());
    picture.setScale(data["iconScale"].num(picture.scale()));
    showList(data["itemList"].table());
  }

  void showList(const Table& rewards) {
    // Only the values are kept, in a vector that counts from 0 like the rows.
    rewards_ = rewards.values();
    list_->show(int(rewards_.size()));
    node().at<ScrollView>("ScrollView_1").jumpToTop();
  }

  PointChest chest_;
  std::vector<Value> rewards_;
  Handle<pagedList> list_;
};
VIEW_CLASS(new_dailyAwardBoxDetail_zym, .height = 960);
VIEW_SAMPLE(new_dailyAwardBoxDetail_zym, [] {
  return Args{Table{{"index", 6}, {"goal", 120}, {"curGoal", 45}}};
});
// Covers the branch for other rewards, with the larger list and without iconPos and iconScale.
VIEW_PHASE(new_dailyAwardBoxDetail_zym, others, [] {
  return Args{Table{{"itemList", meritRead::getDailyChestRewards(4)},
                    {"noShowExtraReward", true},
                    {"name", i18n("common_text_2658")},
                    {"des", i18n("common_text_2194")},
                    {"icon", "task_01.png"}}};
});

}  // namespace
