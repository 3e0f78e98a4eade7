#include "app/common/language/i18n.h"
#include "app/facade/rewards/rewardGetView.h"
#include "app/facade/rewards/rewardPanels.h"
#include "engine/scene/stage.h"

// The panel that VornDShowRewardPanel opens. When it closes, the next queued reward is shown.
class commonRewardGet : public rewardGetView {
 public:
  void ctor(const Args& params) override {
    rewardGetView::ctor(params);
    isAddToPopManager = true;
  }

  void initData(const Args& data) override {  // the reward's id, [{id, count}] or [{id, num}]
    Table rewards;
    for (const Value& item : data[1].table().values())
      rewards.push(Table{{"itemID", item["id"]},
                         {"num", item["count"].isNothing() ? item["num"] : item["count"]}});
    showRewards(rewards, i18n("reward_get_title"));
  }

  void onExitPanel() override {
    // Waits until the panel has left the stack.
    Stage::get().atFrameEnd([] { VornDShowRewardPanel({}, {}, true); });
  }
};

VIEW_CLASS(commonRewardGet, .layout = "rewardGetView");
VIEW_SAMPLE(commonRewardGet, [] {
  Table items;
  for (int id : {200101, 1001, 100002, 300201, 1002, 200301})
    items.push(Table{{"id", id}, {"count", id == 1002 ? 45000 : 5}});
  return Args{1, items};
});
