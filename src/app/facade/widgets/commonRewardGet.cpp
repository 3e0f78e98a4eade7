/*
 * Lays the received items out in centred rows and lets them pop up one after another. When the
 * panel goes, it asks VornDShowRewardPanel for the next queued reward, which keeps the chain of
 * panels running.
 */
#include "app/facade/widgets/commonRewardGet.h"

#include <algorithm>

#include "app/common/rowCentering.h"
#include "app/facade/rewardPanels.h"
#include "app/facade/widgets/rewardEventItem.h"
#include "engine/action.h"
#include "engine/stage.h"

VIEW_CLASS(commonRewardGet);
VIEW_SAMPLE(commonRewardGet, [] {
  Table items;
  for (int id : {200101, 1001, 100002, 300201, 1002, 200301})
    items.push(Table{{"id", id}, {"count", id == 1002 ? 45000 : 5}});
  return Args{1, items};
});

namespace {

constexpr int kInRow = 4;
constexpr Size kCell{132, 128};
constexpr double kScale = 1.25;
constexpr double kPop = 0.25, kBetween = 0.06;  // seconds

}  // namespace

void commonRewardGet::ctor(const Args&) {
  bindBtnClose();
  node().find("Button_ok")->onClick([this] { closePanel(); });
}

void commonRewardGet::initData(const Args& data) {
  const Table rewards = data[1].table();
  const std::vector<Point> places = centredRows(rewards.size(), kInRow, kCell);
  for (std::size_t i = 0; i < places.size(); ++i) {
    // `places` counts from 0 and the reward table from 1.
    const Value reward = rewards[i + 1];
    Handle<rewardEventItem> item = createView<rewardEventItem>();
    item->initData({{"itemID", reward["id"]}, {"num", reward["count"]}});
    item->node().setPosition(places[i]);
    // Starts from nothing and grows to 1.25. Each item begins 0.06 s after the one before: the
    // sixth waits 0.3 s and is done at 0.55 s.
    item->node().setScale(0);
    item->node().run(
        sequence({delay(double(i) * kBetween), scaleTo(kPop, kScale).eased(curve::easeOutBack)}));
    items_->addChild(item.node());
  }
}

void commonRewardGet::onExitPanel() {
  // Once it has left the stack.
  Stage::get().atFrameEnd([] { VornDShowRewardPanel({}, {}, true); });
}
