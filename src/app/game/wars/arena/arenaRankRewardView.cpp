// The rewards for reaching certain ranks. Claimed rewards move to the end.
#include <algorithm>
#include <cmath>
#include <vector>

#include "app/common/dialogs/rewardPopUps.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/tabMachine/context.h"
#include "app/common/tabMachine/g_t.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/costs/priceColors.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/facade/progress/taskDetailRead.h"
#include "app/facade/rewards/rewardScroll.h"
#include "app/game/wars/arena/arenaRows.h"
#include "app/state/activities/taskCtrl.h"
#include "app/state/arena/arenaCtrl.h"
#include "engine/layout/layout.h"
#include "engine/scene/action.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr double kRowHeight = 123, kRowWidth = 520;
constexpr Size kClaimTitle{90, 40};
constexpr double kRewardWidth = 83.25, kRewardHeight = 69, kRewardScale = 0.95;
constexpr double kSlideSeconds = 0.16, kSlideStep = 0.04, kShrinkSeconds = 0.2;

}  // namespace

class arenaRankRewardView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    useController = true;
    showTitle(*this, i18n("Trial_new_text_60"));
    showRank();
    for (const Value& task : module<arenaCtrl>().getSortedTaskData().values())
      rows_.push_back({task.table()});
    initScroll();
    initItems();
    list_->onScroll([this](ScrollEvent event) {
      if (event == ScrollEvent::Scrolling) initItems();
    });
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_UI_ARENA_RANK_CHANGE", [this](const Table&) {
      showRank();
      resort();  // rewards for reached ranks come first
    });
  }

  void onExitPanel() override {
    if (module<arenaCtrl>().isTaskAllReceive()) VornDSendMessage("MESSAGE_UI_RANK_TASK_UPDATE");
  }

 private:
  struct Cell : Object {
    Ref<Node> node;
    RewardScroll rewards;
  };
  struct Row {
    Table data;  // the arena's task: {id, status, dynamicId}
    Ref<Cell> cell = {};
    double y = 0;  // the row's middle, in the list's content
  };

  void showRank() {
    const arenaCtrl& arena = module<arenaCtrl>();
    setChildText(node(), "Text_rank", i18n("Trial_new_text_19") + " " + arena.getRankHtmlStr());
    setChildText(node(), "Text_best",
                 i18n("Trial_new_text_23") + " " + arena.getRankHtmlStr(arena.getHistoryMaxRank()));
  }

  // ---- rows

  double placeOf(int place) const { return height_ - (place - 0.5) * kRowHeight; }

  void initScroll() {
    height_ = std::max(kRowHeight * double(rows_.size()), list_->height());
    list_->setInnerSize({list_->width(), height_});
    for (int i = 0; i < int(rows_.size()); ++i) rows_[std::size_t(i)].y = placeOf(i + 1);
    list_->jumpToTop();
  }

  // Whether the row is visible, or at most half the list's height away from the visible part.
  bool isNear(const Row& row) const {
    const double bottom = -list_->innerPosition().y, view = list_->height();
    return row.y >= std::max(0.0, bottom - view / 2) && row.y <= bottom + view * 1.5;
  }

  void initItems() {
    for (Row& row : rows_)
      if (row.cell && !isNear(row)) putAside(row);
    for (Row& row : rows_)
      if (!row.cell && isNear(row)) bind(row);
  }

  void putAside(Row& row) {
    row.cell->node->stopActions();
    row.cell->node->setScale(1);
    row.cell->node->setVisible(false);
    spare_.push_back(std::exchange(row.cell, {}));
  }

  void bind(Row& row) {
    if (spare_.empty()) {
      row.cell = initSingle();
    } else {
      row.cell = spare_.back();
      spare_.pop_back();
      row.cell->node->setVisible(true);
    }
    refreshSingle(row);
    stand(row);
  }

  void stand(Row& row) { row.cell->node->setPosition(VornDFPosXForRight(0, kRowWidth), row.y); }

  Ref<Cell> initSingle() {
    Ref<Cell> cell = make<Cell>();
    cell->node = loadLayout("arenaTaskRow");
    cell->node->setAnchor(VornDFAPForRight(0, 0.5));
    list_->addChild(cell->node);
    Button& claim = cell->node->at<Button>("Button_config");
    claim.setTitle(i18n("common_text_1146"));
    VornDAutoSizeButtonText(&claim, kClaimTitle);
    setChildText(*cell->node, "Text_received", i18n("common_text_1892"));
    return cell;
  }

  static Table rewardsOf(const Row& row) {
    return taskDetailRead::getTaskReward(row.data["id"], "itemID", "num");
  }

  void refreshSingle(Row& row) {
    Node& cell = *row.cell->node;
    const Value id = row.data["id"];
    const int status = row.data["status"].integer();
    Button& claim = cell.at<Button>("Button_config");
    cell.at("Node_receive").setVisible(status == gTaskStatus::REWARD);
    claim.setVisible(status != gTaskStatus::REWARD);
    gSetBtnColor(claim, status == gTaskStatus::PROCESS);
    bindCellTap(claim, own([this, dynamicId = row.data["dynamicId"]] { claimTask(dynamicId); }));
    claim.setTouchEnabled(status != gTaskStatus::PROCESS);
    setChildText(cell, "Text_des",
                 taskDetailRead::getTaskDesDetailHtmlStr(id, "#000000", "#CB3E00"));

    const Table rewards = rewardsOf(row);
    if (row.cell->rewards.list) {
      Table entries;
      for (const Value& reward : rewards.values()) entries.push(Table{{"data", reward}});
      return row.cell->rewards.list->replace(entries);
    }
    row.cell->rewards = VorndSetRewardScrollView(
        rewards, cell.at<ScrollView>("ScrollView_reward"), kRewardWidth, kRewardHeight, {.top = 2},
        {.alignH = gAlignH::left, .parentscroll = list_.get(), .scale = kRewardScale});
  }

  // ---- claiming

  Row* rowOf(const Value& dynamicId) {
    for (Row& row : rows_)
      if (row.data["dynamicId"] == dynamicId) return &row;
    return nullptr;
  }

  void claimTask(const Value& dynamicId) {
    // Several rewards can be claimed at the same time, each with its own request.
    Ref<Context> flow = c();
    const std::string name = "claim" + dynamicId.text();
    if (flow && !flow->hasSub(name)) flow->call(tabClaimTask(dynamicId), name);
  }

  Tab tabClaimTask(const Value& dynamicId) {
    auto setTouch = [this, dynamicId](bool isOn) {
      Row* row = rowOf(dynamicId);
      if (row && row->cell) row->cell->node->at("Button_config").setTouchEnabled(isOn);
    };
    return {{"s1",
             [=](Context& c) {
               setTouch(false);
               c.call(tabRequest(taskCtrl::reqGetTaskReward, dynamicId), "s2", {"reply"});
             }},
            {"s3",
             [=, this](Context& c) {
               if (!(c.v["reply"]["err"] == gErrDef::Err_None)) return;
               if (const Row* row = rowOf(dynamicId)) VornDMailGainItems(rewardsOf(*row), true);
               c.call(g_t::delay(resort(dynamicId)), "s4");
             }},
            {"final", [=](Context&) { setTouch(true); }}};
  }

  // Moves the rows to their new places. Returns the seconds until all of them are there.
  double resort(const Value& claimed = {}) {
    const Table sorted = module<arenaCtrl>().getSortedTaskData();
    double start = 0, end = 0;
    for (int i = 1; i <= int(rows_.size()); ++i) {
      Row& row = rows_[std::size_t(i - 1)];
      int place = 0;
      for (int p = 1; p <= sorted.size(); ++p)
        if (sorted[p]["id"] == row.data["id"]) place = p;
      if (!place) continue;
      row.data = sorted[place].table();
      row.y = placeOf(place);
      if (row.data["dynamicId"] == claimed) {
        if (row.cell) shrink(row);
        end = std::max(end, kShrinkSeconds);
        continue;
      }
      if (row.cell) {
        slide(row, start);
        end = std::max(end, start + kSlideSeconds);
      } else {
        refreshAfterAnimate(row);
      }
      if (place <= i) start += kSlideStep;
    }
    return end;
  }

  void slide(Row& row, double start) {
    Node& cell = *row.cell->node;
    cell.stopActions();
    cell.run(sequence({delay(start), moveTo(kSlideSeconds, {cell.x(), row.y}), arrived(row)}));
  }

  void shrink(Row& row) {
    Node& cell = *row.cell->node;
    cell.stopActions();
    cell.run(sequence({scaleTo(kShrinkSeconds, 0), arrived(row)}));
  }

  Fn<void()> arrived(const Row& row) {
    return own([this, dynamicId = row.data["dynamicId"]] {
      Row* row = rowOf(dynamicId);
      if (row && row->cell) row->cell->node->setScale(1);
      if (row) refreshAfterAnimate(*row);
    });
  }

  void refreshAfterAnimate(Row& row) {
    if (!isNear(row)) {
      if (row.cell) putAside(row);
    } else if (!row.cell) {
      bind(row);
    } else {
      refreshSingle(row);
      stand(row);
    }
  }

  std::vector<Row> rows_;  // in their original order
  std::vector<Ref<Cell>> spare_;
  double height_ = 0;
  Child<ScrollView> list_{this, "ScrollView_task"};
};

VIEW_CLASS(arenaRankRewardView, .height = 960);
VIEW_SAMPLE(arenaRankRewardView, [] { return Args{}; });
