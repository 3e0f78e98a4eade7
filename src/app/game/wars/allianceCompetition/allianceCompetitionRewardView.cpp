/*
 * Switches between two pages of rewards, and builds each when it is first shown. The constructor
 * sets up the buttons, fits the layout to the display and opens the page for ranks; later
 * `showPage` does the switching. The page for ranks is a view of its own put into a container,
 * while the page for kills is filled in place by `fillKills`.
 */
#include "app/game/wars/allianceCompetition/allianceCompetitionRewardView.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/game/wars/allianceCompetition/allianceCompetitionRankRewardNode.h"
#include "app/state/contests/allianceCompetitionRead.h"
#include "engine/layout/layout.h"
#include "engine/scene/stage.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

VIEW_CLASS(allianceCompetitionRewardView);

namespace {

// Both arrays are read with `page - 1`, so their order has to follow `Page`.
constexpr const char* kButtons[] = {"Button_rank_reward", "Button_kill_reward"};
constexpr const char* kTitles[] = {"showdown_tips_113", "showdown_tips_114"};
constexpr Color kChosen{248, 243, 183}, kOther{225, 211, 190};
constexpr double kTextWidth = 560, kItemScale = 1.1, kItemPitch = 90;
// If the display is shorter than `kDesign - kSpare`, `autoFit` moves parts of the screen up.
constexpr double kDesign = 1136, kSpare = 225;

}  // namespace

Ref<Node> allianceCompetitionRewardView::makeNode(const ViewTarget& target) {
  return target.node ? target.node : loadLayout("allianceCompetitionRewardView");
}

void allianceCompetitionRewardView::ctor(const Args&) {
  for (int page : {Ranks, Kills}) {
    Button& button = node().at<Button>(kButtons[page - 1]);
    button.setTitle(i18n(kTitles[page - 1]));
    VornDAutoSizeButtonTextScale(&button, 0.9, 0.85);
    bindClick(button, [this, page] {
      if (page != page_) showPage(page);
    });
  }
  // Has to run just once, as it shifts the current positions and sizes.
  autoFit();
  showPage(Ranks);
}

void allianceCompetitionRewardView::showPage(int page) {
  page_ = page;
  for (int each : {Ranks, Kills}) {
    Button& button = node().at<Button>(kButtons[each - 1]);
    button.setTouchEnabled(each != page);
    button.setBright(each != page);
    button.setTitleColor(each == page ? kChosen : kOther);
  }
  Node& ranks = node().at("Node_rank_content");
  ranks.setVisible(page == Ranks);
  node().at("Node_kill_content").setVisible(page == Kills);
  if (page == Ranks && ranks.children().empty())
    ranks.addChild(createView<allianceCompetitionRankRewardNode>().node());
  // `exchange` sets the flag and returns its old value, so `fillKills` runs once. The page is
  // tested first, or opening the ranks would set the flag and leave the kills empty.
  if (page == Kills && !std::exchange(hasKills_, true)) fillKills();
}

// Adds items without clearing the rows, so a second run would double them.
void allianceCompetitionRewardView::fillKills() {
  setChildText(node(), "Text_rule_title", i18n("common_text_1173"));
  ScrollView& scroll = node().at<ScrollView>("ScrollView_2");
  Text& rules = node().at<Text>("Text_rule_des");
  rules.setText(i18n("showdown_tips_051"));
  // Short rules still get the full height of the scroll view. The text hangs from the top of the
  // inner area, so its Y equals that height.
  const double height = std::max(VornDGetAutoHeightLabel(rules, kTextWidth), scroll.height());
  scroll.setInnerSize({kTextWidth, height});
  rules.setY(height);
  scroll.jumpToTop();

  const Table rewards = allianceCompetitionRead::getSkillReward();
  for (auto [number, title] : {std::pair{"1", "showdown_tips_052"}, {"2", "showdown_tips_053"}}) {
    setChildText(node(), std::string("Text_reward_title_") + number, i18n(title));
    Node& row = node().at(std::string("Node_reward_") + number);
    for (const Value& reward : rewards[std::string("reward") + number].table().values()) {
      auto item = createView<rewardEventItem>();
      item->initData({{"itemID", reward["itemId"].num()}, {"num", reward["count"].num()}});
      item->node().setScale(kItemScale);
      row.addChild(item.node());
    }
    VornDToCenter(&row, kItemPitch, VornDFIsRA());
  }
}

void allianceCompetitionRewardView::autoFit() {
  // A display 800 high lacks 111 (1136 - 800 - 225). From 911 upwards nothing moves.
  const double lack = kDesign - Stage::get().display().height - kSpare;
  if (lack <= 0) return;
  for (const char* name :
       {"Text_reward_title_1", "Text_reward_title_2", "Node_reward_1", "Node_reward_2",
        "Image_title_1", "Image_title_2", "Image_reward_1", "Image_reward_2"}) {
    Node& moved = node().at(name);
    moved.setY(moved.y() + lack);
  }
  Node &scroll = node().at("ScrollView_2"), &ground = node().at("Image_76");
  // The rules give up the height by which the other parts moved up, and the background grows by
  // the same amount.
  scroll.setSize(scroll.width(), scroll.height() - lack);
  ground.setSize(ground.width(), ground.height() + lack);
}
