// The playoffs' rewards: for fighters, by their points in a battle that was won or lost, and for
// alliances by their ranks.
#include <algorithm>
#include <vector>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/game/wars/pyramidPlayoffs/rewardTip.h"
#include "app/state/contests/pyramidWar/allianceWarltCtrl.h"
#include "app/state/overall/publicRead.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr int kAlliances = 32, kGivingAlliances = 3;
constexpr Color kChosenTab{255, 200, 165}, kTab{80, 80, 80};
// Heights of what is above the list, of what is above its background, and of the footer, which only
// the page with the ranks has.
constexpr double kAboveList = 186, kAboveGround = 141, kFoot = 140;
constexpr double kItem = 86, kRowMargin = 75, kGap = 10;
constexpr double kCell = 115, kFirstCellY = 310, kRankRow = 450, kRankHead = 80;
constexpr int kCellsInRow = 4;
constexpr double kTipAboveItem = 60, kTipAboveCell = 160;

// A range of points or of ranks with its rewards. The items are counted from 1, so the loops below
// read itemList[i + 1].
struct Band {
  double min = 0, max = 0;
  Table itemList;  // [{id, num}]
};

std::vector<Band> bandsOf(const Table& rewards) {
  std::vector<Band> bands;
  for (const Value& entry : rewards.values())
    bands.push_back({entry["point"][1].num(), entry["point"][2].num(),
                     VornDIntArr2FormatTable(entry["reward"].table())});
  return bands;
}

using ShowTip = Fn<void(const Node* item, const Value& id)>;  // hides the tip if `item` is null

}  // namespace

// Base of both kinds of rows: their items, each of which shows a tip while it is pressed.
class PyramidPlayoffsReward : public View {
 public:
  // Has to be called before an item can be pressed, because the touch handler calls showTip_. The
  // panel does it as soon as it creates a row.
  void setTip(ShowTip showTip) { showTip_ = std::move(showTip); }

 protected:
  // Reuses the items from the last time the row was filled, and creates missing ones.
  Node& item(std::size_t i, Node& pattern) {
    // The pattern itself stays hidden and only its clones are shown. A row with three items that
    // now needs five clones two more and fills the first three anew.
    pattern.setVisible(false);
    while (items_.size() <= i) items_.push_back(pattern.parent()->add(pattern.clone()));
    items_[i]->setVisible(true);
    return *items_[i];
  }
  // Completes a fill: items beyond the new count are kept for later use but no longer shown.
  void hideItemsFrom(int count) {
    for (std::size_t i = std::size_t(count); i < items_.size(); ++i) items_[i]->setVisible(false);
  }
  void fillItem(Node& item, const Value& reward, const char* picture) {
    const Value id = reward["id"];
    item.showFrame(publicRead::getBg(id));
    item.at(picture).showFrame(publicRead::getIcon(id));
    setChildText(item, "Text_itemNum", thousandsText(reward["num"]));
    // The handler refers to the item node itself, which this class keeps for reuse and does not
    // remove. The id is copied, since the reward table may be gone by then.
    item.at("Button_item").onTouch(own([this, &item, id](const Touch& touch) {
      // Moving the finger leaves the tip as it is. Began shows it, and any other phase hides it.
      if (touch.phase == TouchPhase::Moved) return;
      showTip_(touch.phase == TouchPhase::Began ? &item : nullptr, id);
    }));
  }

 private:
  std::vector<Node*> items_;
  ShowTip showTip_;
};

// A fighter's rewards, one below the other.
class PyramidPlayoffsPersonalReward : public PyramidPlayoffsReward {
 public:
  void initData(const Band& band) {
    const int count = band.itemList.size();
    // Three items take 3 * 86 = 258 points, and the row is 258 + 75 = 333 high.
    const double width = node().width(), items = count * kItem, height = items + kRowMargin;
    Node &area = node().at("Image_copyBg"), &panel = node().at("Panel_copyBg");
    // The panel reads this height after the call to stack the rows, so it must match what is drawn
    // here.
    node().setSize(width, height);
    for (Node* ground : {&area, &panel}) ground->setSize(ground->width(), items + 25);
    Node& frame = node().at("Image_itemFrm");
    frame.setSize(frame.width(), height);
    frame.setY(height / 2);
    Text& title = node().at<Text>("Text_copyTitle");
    title.setY(height - 25);
    // A band without an upper limit gets a text that names just its lower one.
    title.setText(band.max == allianceWarltCtrl::kNoUpperPoint
                      ? i18n("common_text_3411", {{"min", band.min}})
                      : i18n("common_text_3410", {{"min", band.min}, {"max", band.max}}));
    for (int i = 0; i < count; ++i) {
      Node& one = item(std::size_t(i), area.at("Image_item"));
      // Places the items from the top down by their centres. With three items the values are 258 -
      // 43 + 20 = 235, then 149 and 63.
      one.setPosition(VornDFPosX(520, 580), items - (2 * i + 1) * kItem / 2 + 20);
      const Value reward = band.itemList[i + 1];
      fillItem(one, reward, "Image_itemHead");
      setChildText(one, "Text_itemName", publicRead::getName(reward["id"]));
    }
    hideItemsFrom(count);
  }
};

// An alliance's rewards, four in a row.
class PyramidPlayoffsPriceSingle : public PyramidPlayoffsReward {
 public:
  void initData(const Band& band, bool isFirst) {
    Node& card = node().at("Image_copy");
    const int count = band.itemList.size();
    for (int i = 0; i < count; ++i) {
      Node& one = item(std::size_t(i), card.at("Image_itemBg"));
      // The four columns lie evenly around the middle of the card, at -172.5, -57.5, 57.5 and
      // 172.5 points from it.
      const double x = card.width() / 2 + (i % kCellsInRow - 1.5) * kCell;
      // The whole-number division gives the row and must happen before the multiplication. Item
      // index 5 is in the second column of the second row, at a height of 310 - 115 = 195.
      one.setPosition(VornDFPosXForRight(x, card.width()), kFirstCellY - i / kCellsInRow * kCell);
      fillItem(one, band.itemList[i + 1], "Image_item");
    }
    hideItemsFrom(count);
    // A band of a single rank names that rank instead of a range.
    setChildText(card, "Text_singleTitle",
                 band.min == band.max
                     ? i18n("common_text_617", {{"num", band.min}})
                     : i18n("common_text_1770", {{"min", band.min}, {"max", band.max}}));
    card.at("Image_groupOcx").setVisible(isFirst);
  }
};

class pyramidPlayoffsPriceView : public basePanel {
 public:
  // Hides the patterns, binds the buttons and opens the page for a won battle. switchTab fills the
  // list, so it is called last.
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_3301"));
    setChildText(node(), "Text_sectionTitle", i18n("common_text_4013", {{"count", kAlliances}}));
    setChildText(node(), "Text_des",
                 i18n("common_text_4011", {{"count", kGivingAlliances},
                                           {"member", POST_SEASON_TOP_ALLIANCE_GIFT_TOTAL_NUM}}));
    for (const char* pattern : {"Image_copy_normal", "Panel_copy"})
      node().at(pattern).setVisible(false);
    bind(*win_, "common_text_3343", [this] { switchTab(*win_); });
    bind(*lose_, "common_text_3344", [this] { switchTab(*lose_); });
    bind(*alliances_, "common_text_4012", [this] { switchTab(*alliances_); });
    bind(node().at<Button>("Button_price"), "common_text_4017",
         [] { openPanel("pyramidAllianceGiftView"); });
    switchTab(*win_);
  }

 private:
  void bind(Button& button, const char* title, Fn<void()> act) {
    button.setTitle(i18n(title));
    // The size is adjusted after the title is set, so that it suits the new text.
    VornDAutoSizeButtonText(&button);
    bindClick(button, std::move(act));
  }

  // Marks the chosen tab, fits the list and its background to the page, then fills the list. The
  // sizes must be set first, because begin uses the height of the list as the least height of the
  // content.
  void switchTab(Button& chosen) {
    for (Button* tab : {&*win_, &*lose_, &*alliances_}) {
      const bool isChosen = tab == &chosen;
      // Besides blocking a second press, this records which page is open: showTip recognises the
      // ranks by their tab being untouchable.
      tab->setTouchEnabled(!isChosen);
      tab->setBright(isChosen);
      tab->setTitleColor(isChosen ? kChosenTab : kTab);
    }
    const bool isRanks = &chosen == &*alliances_;
    node().at("Bottom_Node").setVisible(isRanks);
    // On a display 1280 points high, the list gets 1280 - 186 = 1094 on the fighters' pages and
    // 1280 - 140 - 186 = 954 on the page with the ranks.
    const double height = Stage::get().display().height - (isRanks ? kFoot : 0);
    list_->setSize(list_->width(), height - kAboveList);
    for (const char* half : {"Top_Size_Image_brightLBg", "Top_Size_Image_brightRBg_0"})
      node().at(half).setSize(node().at(half).width(), height - kAboveGround);
    // The item under the tip may be hidden or filled with another reward by the new page.
    tip_.hide();
    if (isRanks) return showRanks();
    showPersonal(&chosen == &*win_ ? gPersonalRewardType::WIN : gPersonalRewardType::LOSE);
  }

  // Returns row `i`, which is created from `pattern` when it is first needed.
  template <class T>
  T& row(std::vector<Handle<T>>& rows, std::size_t i, const char* pattern) {
    // One row is added at a time, so callers must ask for the rows in order, starting at 0.
    if (i == rows.size()) {
      rows.push_back(createView<T>(node().at(pattern).clone()));
      rows[i]->setTip([this](const Node* item, const Value& id) { showTip(item, id); });
      rows[i]->node().setAnchor(0.5, 1);
      list_->addChild(rows[i].node());
    }
    rows[i]->node().setVisible(true);
    return *rows[i];
  }
  // Both pages hide everything first, and row() then shows what is needed. Rows left over from a
  // longer page thus stay hidden without being destroyed.
  void hideRows() {
    node().at("Node_title").setVisible(false);
    for (auto& row : personal_) row->node().setVisible(false);
    for (auto& row : ranks_) row->node().setVisible(false);
  }

  // Works in two passes: the rows differ in height and hang from the top of the content, so all
  // must be filled before the first can be placed. Won and lost battles share the same rows.
  void showPersonal(int kind) {
    hideRows();
    std::vector<Band> bands =
        bandsOf(allianceWarltCtrl::getAlliancewarPersonalReward(kind, gSeasonType::POST_SEASON));
    // The band with the highest upper limit comes first, and equal ones keep their order.
    std::ranges::stable_sort(bands, std::ranges::greater(), &Band::max);
    double height = 0;
    for (std::size_t i = 0; i < bands.size(); ++i) {
      auto& one = row(personal_, i, "Image_copy_normal");
      one.initData(bands[i]);
      height += one.node().height() + kGap;
    }
    // The height may grow here to that of the list, so the rows start at its top. Rows of three
    // items and one item are 333 and 161 high and need 514 with their gaps; in a list of 1094 they
    // hang from 1094 and 751.
    height = begin(height);
    for (std::size_t i = 0; i < bands.size(); ++i) {
      personal_[i]->node().setPosition(list_->width() / 2, height);
      height -= personal_[i]->node().height() + kGap;
    }
  }

  void showRanks() {
    hideRows();
    const std::vector<Band> bands = bandsOf(
        allianceWarltCtrl::getAlliancewarAllianceReward(gPostSeasonAllianceReward::ALLIANCE_RANK));
    // Rows of ranks have a fixed height, so one pass is enough. Three bands need 80 + 3 * 450 =
    // 1430 points; if the list is no taller, the rows hang from 1350, 900 and 450.
    const double height = begin(kRankHead + double(bands.size()) * kRankRow);
    Node& head = node().at("Node_title");
    head.setVisible(true);
    head.setY(height);
    for (std::size_t i = 0; i < bands.size(); ++i) {
      auto& one = row(ranks_, i, "Panel_copy");
      one.initData(bands[i], i == 0);
      one.node().setPosition(list_->width() / 2, height - kRankHead - double(i) * kRankRow);
    }
  }

  // Sets the height of the list's content, and scrolls to the top. Returns the height, which is at
  // least that of the list.
  double begin(double height) {
    height = std::max(height, list_->height());
    list_->setInnerSize({list_->width(), height});
    list_->jumpToTop();
    return height;
  }

  void showTip(const Node* item, const Value& id) {
    if (!item) return tip_.hide();
    // The tip is raised by 160 points above the cells of the ranks and by 60 above a fighter's
    // items.
    const bool isRanks = !alliances_->isTouchEnabled();
    tip_.show(*list_, *item, id, isRanks ? kTipAboveCell : kTipAboveItem, true);
  }

  // Each kind of row has its own store, which grows to the longest page shown so far and is reused
  // at every change of tab.
  std::vector<Handle<PyramidPlayoffsPersonalReward>> personal_;
  std::vector<Handle<PyramidPlayoffsPriceSingle>> ranks_;
  rewardTip tip_;
  Child<Button> win_{this, "Button_success"}, lose_{this, "Button_failure"},
      alliances_{this, "Button_alliance"};
  Child<ScrollView> list_{this, "Top_Size_ScrollView_content"};
};

VIEW_CLASS(PyramidPlayoffsPersonalReward, .isPart = true);
VIEW_CLASS(PyramidPlayoffsPriceSingle, .isPart = true);
VIEW_CLASS(pyramidPlayoffsPriceView);
// The panel takes nothing from its arguments, so empty ones are enough to open it.
VIEW_SAMPLE(pyramidPlayoffsPriceView, [] { return Args{}; });
