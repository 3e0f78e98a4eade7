// The day's quests, the chests that their points open, and the day's treasures.
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/panelTitle.h"
#include "app/constdef/edition.h"
#include "app/facade/rewards/rewardPanels.h"
#include "app/game/events/dailyQuests/dailyAwardBox.h"
#include "app/game/events/dailyQuests/dailyAwardItem.h"
#include "app/game/events/dailyQuests/dailyAwardTreasure.h"
#include "app/state/activities/meritRead.h"
#include "app/state/activities/newDailyQuestCtrl.h"
#include "engine/widgets/loadingBar.h"
#include "engine/widgets/scrollView.h"

namespace {

class questView : public basePanel {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("mainUI_quests"));
    // The chests are placed so that the points bar ends below a chest when the points are just
    // enough for it.
    const int chests = meritRead::chestCount();
    add(boxes_, "Top_Node_boxes", chests, node().at("Top_LoadingBar_points").width() / chests);
    add(treasures_, "Bottom_Node_treasures", meritRead::treasureCount(), 180);
    const int quests = int(meritRead::getDailyQuests().size());
    ScrollView& list = node().at<ScrollView>("Top_Size_ScrollView_quests");
    list.setInnerSize(Size{list.width(), quests * kQuest});
    for (int i = 0; i < quests; ++i) {
      items_.push_back(createView<dailyAwardItem>());
      Node& row = items_.back()->node();
      row.setAnchor(0.5, 1);
      row.setPosition(list.width() / 2, list.innerSize().height - i * kQuest);
      list.inner().addChild(items_.back().node());
    }
    list.jumpToTop();
    fill(false);
  }

  // Does nothing, because there is only the page of the day.
  void selectPage(int page) {}

  void onMessageListener() override {
    // The purchase of a treasure may be confirmed after its window has closed.
    VornDAddMessages(
        this,
        {"MESSAGE_UI_DAILYAWARD_REFRESH_EVENTS", "MESSAGE_UI_DAILYAWARD_REFRESH_TREASURES",
         "MESSAGE_MERIT_TREASURE_PURCHASED"},
        [this](const Table&) { fill(false); });
    VornDAddMessage(this, "MESSAGE_UI_DAILYAWARD_CLOSE_DAILYAWARDVIEW",
                    [this](const Table&) { closePanel(); });
    // The second edition opens the lid before it shows the chest's contents.
    VornDAddMessage(this, "MESSAGE_MERIT_DAILY_CHEST_CLAIMED", [this](const Table& chest) {
      fill(gzym());
      VornDShowRewardPanel(chest["index"], chest["rewards"]);
    });
  }

 private:
  static constexpr double kQuest = 112;

  // Adds `count` views to the node `place`, in a row around its middle.
  template <class T>
  void add(std::vector<Handle<T>>& views, const char* place, int count, double pitch) {
    for (int i = 0; i < count; ++i) {
      views.push_back(createView<T>());
      Node& made = views.back()->node();
      made.setAnchor(0.5, 0.5);
      const double x = (i - (count - 1) / 2.0) * pitch;
      made.setPosition(VornDFIsRA() ? -x : x, 0);
      node().at(place).addChild(views.back().node());
    }
  }

  void fill(bool isUpdate) {
    const newDailyQuestCtrl& day = module<newDailyQuestCtrl>();
    const double points = day.getDailyPoint();
    setChildText(node(), "Top_Text_points", i18n("daily_points", {{"num", points}}));
    node()
        .at<LoadingBar>("Top_LoadingBar_points")
        .setPercent(points / meritRead::getChestGoal(meritRead::chestCount()) * 100);
    for (int i = 1; i <= int(boxes_.size()); ++i)
      boxes_[i - 1]->initWithData(PointChest(Table{{"index", i},
                                                   {"goal", meritRead::getChestGoal(i)},
                                                   {"curGoal", points},
                                                   {"isReceived", day.isDaiylChestClaimed(i)},
                                                   {"isUpdate", isUpdate}}));
    for (int i = 1; i <= int(treasures_.size()); ++i) {
      const double score = meritRead::getTreasureScore(i);
      treasures_[i - 1]->initWithData(PointTreasure(
          Table{{"index", i}, {"score", score}, {"isReceived", day.isTreasureClaimed(i)}}));
      // The second edition's treasures have a separate label for their points.
      setChildText(treasures_[i - 1]->node(), "Text_Point", Value(score).text());
    }
    std::size_t row = 0;
    for (int id : meritRead::getDailyQuests()) {
      const DailyQuestConfig quest = *meritRead::getDailyQuestConfig(id);
      const double done = day.getDailyQuestMap().byId(id).num();
      items_[row++]->initWithData(DailyQuest(Table{{"everydayTaskID", id},
                                                   {"point", quest.dailyPoint()},
                                                   {"per", done / quest.dailyTime()},
                                                   {"count", done},
                                                   {"limitTime", quest.dailyTime()}}));
    }
  }

  std::vector<Handle<dailyAwardBox>> boxes_;
  std::vector<Handle<dailyAwardItem>> items_;
  std::vector<Handle<dailyAwardTreasure>> treasures_;
};
VIEW_CLASS(questView);
VIEW_OPERATION(questView, selectPage);
VIEW_SAMPLE(questView, [] { return Args{}; });

}  // namespace
