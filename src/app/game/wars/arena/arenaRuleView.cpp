// How the arena works: its rules, and what each rank earns.
#include <algorithm>
#include <vector>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/facade/progress/playerVersions.h"
#include "app/state/arena/arenaRead.h"
#include "app/state/overall/publicRead.h"
#include "engine/layout/layout.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr double singleW = 500;
constexpr double topGap = 20, titleGap = 15, singleGap = 5, rewardGap = 35;
constexpr double singleRewardH = 40;
constexpr double kTableHead = 50, kTableRoom = 70;  // the room above the rows, and around the table
constexpr double kLeft = 20, kIconScale = 0.35, kCenterBegin = 60, kIconGap = 3;

}  // namespace

// Works in two passes. calculateH first creates and measures the texts, and initView then sets the
// size of the scroll area and places those same texts from top to bottom, with the reward table
// below them.
class arenaRuleView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("Trial_new_text_12"));
    initView();
  }

 private:
  struct Block {
    double height;  // including the space below
    Ref<Text> text;
  };
  struct Content {
    double height;
    std::vector<Block> blocks;
  };

  Block initSingleTitle(const std::string& text) {
    return block("Text_titlePattern", text, titleGap);
  }
  Block initSingleDes(const std::string& text) { return block("Text_desPattern", text, singleGap); }
  // Clones the pattern label, so the pattern itself stays unchanged for the next block. The text
  // is set before measuring, because the height depends on how it wraps within singleW.
  Block block(const char* pattern, const std::string& text, double gap) {
    Ref<Text> label(&static_cast<Text&>(*node().at(pattern).clone()));
    label->setVisible(true);
    label->setText(text);
    return {VornDGetAutoHeightLabel(*label, singleW) + gap, label};
  }

  // The blocks are returned in the order in which they appear. With 10 reward bands the fixed part
  // is 20 + 35 + 70 + 400 = 525, and the heights of the blocks are added to that.
  Content calculateH() {
    std::vector<Block> blocks{initSingleTitle(i18n("Trial_new_text_13"))};
    const std::string rules =
        i18n("Trial_new_text_15", {{"num", VornDGetConstantValue("TRIAL_CHALLENGE_NUM")},
                                   {"num1", VornDGetConstantValue("TRIAL_REWARD_NUM")}});
    for (const Value& line : serviceFunctions::split(rules, "\n").values())
      blocks.push_back(initSingleDes(line.text()));
    // The last rule already has singleGap below it, so the next title follows after 5 + 15 = 20.
    // There is always a last block, since the title was put in first.
    blocks.back().height += titleGap;
    blocks.push_back(initSingleTitle(i18n("Trial_new_text_14")));
    const Table stages = arenaRead::rewardStage();
    blocks.push_back(
        initSingleDes(i18n("Trial_new_text_16", {{"time", stages[2].num() - stages[1].num()}})));
    // This sum has to match what initView places. kTableRoom includes the kTableHead of 50 that is
    // added to the border there, which leaves 20 below the table.
    double height =
        topGap + rewardGap + kTableRoom + singleRewardH * arenaRead::getRankRewardList().size();
    for (const Block& block : blocks) height += block.height;
    return {height, blocks};
  }

  void initView() {
    const auto [needed, blocks] = calculateH();
    // Positions are counted down from the top edge, so an area that is at least as high as the
    // view keeps short content at the top.
    const double height = std::max(list_->height(), needed);
    list_->setInnerSize({list_->width(), height});
    double y = height - topGap;
    for (const Block& block : blocks) {
      block.text->setAnchor(VornDFAPForRight(0, 1));
      block.text->setPosition(VornDFPosXForRight(kLeft), y);
      list_->addChild(block.text);
      y -= block.height;
    }
    Node& table = node().at("Node_table");
    // Holds a reference while the table has no parent, so that it survives the move into the list.
    Ref<Node> kept(&table);
    table.removeFromParent();
    list_->addChild(kept);
    table.setY(y - rewardGap);
    const auto bands = arenaRead::getRankRewardList();
    Node& border = table.at("Image_border");
    // With 3 bands the border is 3 * 40 + 50 = 170 high.
    border.setSize(border.width(), singleRewardH * bands.size() + kTableHead);
    for (int i = 1; i <= bands.size(); ++i) {
      // The bands are numbered from 1, so the rows are at -50, -90, -130 and so on, below the
      // table's origin.
      Ref<Node> row = initSingleReward(bands[i], -(i - 1) * singleRewardH - kTableHead);
      row->at("Image_line").setVisible(i < bands.size());
      table.addChild(row);
    }
    list_->jumpToTop();
  }

  // Fills one row for a band of ranks. A band whose first and last rank are equal shows a single
  // number instead of a range.
  static Ref<Node> initSingleReward(const arenaRead::RankReward& band, double y) {
    Ref<Node> row = loadLayout("arenaRewardRow");
    row->setY(y);
    const Value first = band.rank()[1], last = band.rank()[2];
    setChildText(*row, "Text_rank",
                 first == last ? i18n("common_text_617", {{"num", first}})
                               : i18n("common_text_1770", {{"min", first}, {"max", last}}));
    setChildText(*row, "Text_num", thousandsText(band.reward()[2]));
    Node& icon = row->at("Sprite_icon");
    icon.showFrame(publicRead::getIcon(band.reward()[1]));
    icon.setScale(kIconScale);
    NodeArray center;
    for (const Ref<Node>& child : row->at("Node_center").children()) center.push_back(child.get());
    // Aligned last, because the widths depend on the amount and the icon scale set above.
    VornDAlignNodeArrayOnBeginX(VornDFSign(kCenterBegin), center, VornDFIsRA(), {kIconGap});
    return row;
  }

  Child<ScrollView> list_{this, "ScrollView_rule"};
};

VIEW_CLASS(arenaRuleView);
VIEW_SAMPLE(arenaRuleView, [] { return Args{}; });
