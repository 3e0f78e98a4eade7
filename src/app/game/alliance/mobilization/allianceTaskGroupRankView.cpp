// The rewards for the best alliances of a league's group.
#include <algorithm>
#include <vector>

#include "app/common/dialogs/tipPlacement.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/labels/labels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/sound.h"
#include "app/facade/items/itemEffects.h"
#include "app/state/contests/mobilizationltCtrl.h"
#include "app/state/contests/playerMobilizationCtrl.h"
#include "app/state/overall/publicRead.h"
#include "engine/scene/touch.h"
#include "engine/widgets/scrollView.h"

// Shows one block of rewards for each of the first five ranks, for the league of the player's
// mission data. All of it is built once, in the constructor; afterwards only the item tips change.
class allianceTaskGroupRankView : public touchBaseView {
 public:
  void ctor(const Args& params) override;

 private:
  void init();
  Table getAwardList(int rank) const;
  void fill(Node& block, const Table& reward);
  void fillItem(Node& cell, const Value& id, const Value& count);
  void onClick_Button_show(const Touch& touch, const Value& id);
  void closeItemInfo();

  int matchLev = 1;
  // The block for a rank is at rank - 1. The first is the layout's own panel, the rest are its
  // clones.
  std::vector<Ref<Node>> tblPanelRewards;
  // Weak, because the tips can be removed elsewhere; the pointer is then empty and closeItemInfo
  // has nothing to do.
  Weak<Node> itemTips;
};

VIEW_CLASS(allianceTaskGroupRankView, .height = 820);
VIEW_SAMPLE(allianceTaskGroupRankView, [] { return Args{}; });

namespace {

constexpr int kRanks = 5, kInRow = 6;
constexpr double kPitch = 160, kGap = 10, kWidth = 527;
constexpr double kFirstItem = 55, kItemPitch = 80, kRightToLeft = 510;

}  // namespace

void allianceTaskGroupRankView::ctor(const Args&) {
  showTitle(*this, i18n("common_text_3593"));
  setChildText(node(), "text_tip",
               i18n("common_text_3594", {{"stage", mobilizationltCtrl::kRankRewardStage}}));
  init();
}

void allianceTaskGroupRankView::init() {
  const Value league = module<playerMobilizationCtrl>().getPersonalMissionData()["matchlev"];
  // Without mission data the rewards of league 1 are shown.
  matchLev = league.isNothing() ? 1 : league.integer();
  ScrollView& list = node().at<ScrollView>("ScrollView_Rewards");
  // Starts at the top edge of the content: 5 * 160 = 800, or the view's height if that is greater,
  // so that the blocks begin at the top even in a tall view.
  double y = std::max(kRanks * kPitch, list.height());
  list.setInnerSize({kWidth, y});
  tblPanelRewards.push_back(Ref<Node>(&node().at("Panel_reward")));
  // All clones are made before the first block is filled; later they would inherit its item cells.
  for (int rank = 2; rank <= kRanks; ++rank) {
    tblPanelRewards.push_back(tblPanelRewards[0]->clone());
    list.addChild(tblPanelRewards.back());
  }
  for (int rank = 1; rank <= kRanks; ++rank) {
    Node& block = *tblPanelRewards[std::size_t(rank - 1)];
    setChildText(block, "text_item_title", i18n("common_text_617", {{"num", rank}}));
    // Moves down by one block and its gap. The blocks fit the height reserved through kPitch if
    // each is at most 150 high, as 150 + 10 = 160.
    y -= block.height() + kGap;
    block.setPosition(VornDFPosXForRight(0, kWidth), y);
    fill(block, getAwardList(rank));
  }
  list.jumpToTop();
}

// Both ends of a row's range count: a row for ranks 2 to 3 serves rank 2 and rank 3. The first
// match wins, and without one the empty table leaves the block without items.
Table allianceTaskGroupRankView::getAwardList(int rank) const {
  for (const Value& row : mobilizationltCtrl::getRankAward().values())
    if (row["match_lev"].num() == matchLev && row["rank"][1].num() <= rank &&
        rank <= row["rank"][2].num())
      return row["reward"].table();
  return {};
}

void allianceTaskGroupRankView::fill(Node& block, const Table& reward) {
  const Ref<Node> first(&block.at("item_single"));
  // The reward is a flat list of id, count, id, count: 4 entries give 2 items. Items beyond the
  // sixth are left out.
  const int count = std::min(kInRow, reward.size() / 2);
  first->setVisible(count > 0);
  std::vector<Ref<Node>> cells{first};
  for (int j = 2; j <= count; ++j) {
    // Cloned before fillItem runs, so that no clone carries over the first item's contents or
    // touch handler.
    cells.push_back(first->clone());
    cells.back()->setName("item_single" + std::to_string(j));
    block.addChild(cells.back());
  }
  for (int j = 0; j < count; ++j) {
    const double x = kFirstItem + kItemPitch * j;
    // The cells stand at 55, 135, 215 and so on; mirrored, at 455, 375, 295.
    cells[std::size_t(j)]->setX(VornDFIsRA() ? kRightToLeft - x : x);
    fillItem(*cells[std::size_t(j)], reward[2 * j + 1], reward[2 * j + 2]);
  }
}

void allianceTaskGroupRankView::fillItem(Node& cell, const Value& id, const Value& count) {
  cell.at("item_single_quality").showFrame(publicRead::getBg(id));
  cell.at("item_single_icon").showFrame(publicRead::getIcon(id));
  setChildText(cell, "item_single_num", itemCountText(count));
  VornDShowNumForItem(cell.at("item_single_frame"), {0, -5})
      ->call("initWithData", {Table{{"iid", id}}});
  Node& area = cell.at("item_single_show");
  // Lets the touch through to the list, so that a drag that starts on an item can still scroll it.
  area.setSwallowsTouches(false);
  area.onTouch([this, id](const Touch& touch) { onClick_Button_show(touch, id); });
}

// The tips stay open while the finger is down: a touch that begins replaces any open tips, moving
// leaves them alone, and ending or cancelling closes them. Only a normal end plays the sound.
void allianceTaskGroupRankView::onClick_Button_show(const Touch& touch, const Value& id) {
  if (touch.phase == TouchPhase::Moved) return;
  closeItemInfo();
  if (touch.phase == TouchPhase::Ended) VornDPlaySound();
  if (touch.phase != TouchPhase::Began) return;
  Handle<basePanel> tips = VornDCreatePanel("commonItemTips");
  tips->initData({id});
  // Comes after initData, so that the tips are placed with their contents already set.
  VornDFAutoAlignCommonItemTipsEx(&node(), *touch.node, *tips);
  itemTips = tips.node().get();
}

void allianceTaskGroupRankView::closeItemInfo() {
  if (itemTips) itemTips->removeFromParent();
  itemTips = nullptr;
}
