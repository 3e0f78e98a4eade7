// The contents of one of the day's chests. In the first edition the chest is claimed here.
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/strings/utilText.h"
#include "app/constdef/edition.h"
#include "app/game/events/dailyQuests/chestRewards.h"
#include "app/game/events/dailyQuests/dailyAwardBox.h"
#include "app/state/activities/meritRead.h"
#include "app/state/activities/newDailyQuestCtrl.h"
#include "engine/widgets/button.h"

namespace {

class dailyAwardBoxDetail : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_2658"));
    if (gzym()) claim_->setY(93);
    bindClick(*claim_, [this] { claim(); });
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_MERIT_DAILY_CHEST_CLAIMED", [this](const Table& m) {
      if (m["index"].integer() != record_.index()) return;
      VornDCloseLoading(claim_.get());
      closePanel();
    });
    // A new day begins without points, so the chest is out of reach again.
    VornDAddMessage(this, "MESSAGE_UI_DAILYAWARD_REFRESH_EVENTS", [this](const Table&) {
      record_.curGoal(module<newDailyQuestCtrl>().getDailyPoint());
      initData({record_});
    });
  }

  void initData(const Args& data) override {
    record_ = PointChest(data[0]);
    node()
        .at("Image_box")
        .showFrame(string::format(gzym() ? "task_01.png" : "task_big_0%d.png", {record_.index()}));
    setChildText(node(), "Text_info", i18n("common_daily_1", {{"num", record_.goal()}}));
    const bool isBelow = record_.isBelowGoal();
    const bool isClaimable = !isBelow && !isClaimed();
    claim_->setTitle(i18n(isBelow       ? "common_text_2139"
                          : isClaimable ? "common_text_854"
                                        : "common_text_1892"));
    claim_->setTouchEnabled(isClaimable);
    claim_->setGray(!isClaimable);
    claim_->setColor(isClaimable ? Color() : Color{200, 200, 200});
    showRewards(meritRead::getDailyChestRewards(record_.index()));
  }

  Node* gameGuide_getTarget(std::string_view name, const Table&) override {
    return name == "btnReward" ? claim_.get() : nullptr;
  }

 private:
  bool isClaimed() const {
    return module<newDailyQuestCtrl>().isDaiylChestClaimed(record_.index());
  }

  // Lists the rewards and adjusts the pop-up's height to them.
  void showRewards(const Table& rewards) {
    const double row = gzym() ? 58 : 56, gap = gzym() ? 6 : 0;
    Node& rows = node().at("Node_Reward");
    rows.removeAllChildren();
    int place = 0;
    for (const Value& reward : rewards.values()) {
      Ref<Node> line = node().at("img_bg_item").clone();
      line->setVisible(true);
      line->setPosition(0, -place * (row + gap) - row / 2);
      rows.addChild(line);
      showChestReward({*line, reward.table(), ++place, gzym()});
    }
    const double height = gzym() ? 480 + row * place + gap * (place - 1) : 420 + row * place;
    Node& box = node().at("Panel_touch");
    const double higher = height - box.height();
    box.setSize(Size{box.width(), height});
    for (const char* part : {"Image_bg"}) box.at(part).setSize(Size{box.width(), height});
    box.at("Image_bg").setY(height / 2);
    for (const char* part : {"Image_title", "Text_title", "Button_close", "Node_Top"})
      box.at(part).setY(box.at(part).y() + higher);
  }

  void claim() {
    if (record_.isBelowGoal() || isClaimed()) {
      VornDShowMsgTip(i18n(record_.isBelowGoal() ? "common_text_2700" : "common_text_2701"));
      return;
    }
    showWait();
    module<newDailyQuestCtrl>().requestDailyReward(record_.index());
  }

  // Covers the button with a loading mark whose spinner is 40 points high.
  void showWait() {
    Handle<commonLoading> mark = VornDShowLoading(claim_.get(), {.size = claim_->size()});
    Node& spinner = *mark->node().at("Node_wheel_FNoChange").parent();
    spinner.setScale(40 / spinner.height());
  }

  PointChest record_;
  Child<Button> claim_{this, "btn_ok"};
};
VIEW_CLASS(dailyAwardBoxDetail, .height = 960);
VIEW_SAMPLE(dailyAwardBoxDetail, [] {
  return Args{Table{{"index", 2}, {"goal", 40}, {"curGoal", 45}}};
});
VIEW_PHASE(dailyAwardBoxDetail, below, [] {
  return Args{Table{{"index", 6}, {"goal", 120}, {"curGoal", 45}}};
});

}  // namespace
