// The rules of the post-season: signing up, the calendar of its matches, points and cheering.
#include <algorithm>
#include <tuple>
#include <vector>

#include "app/common/language/directionMarks.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/state/contests/pyramidWar/allianceWarltCtrl.h"
#include "app/state/contests/pyramidWar/pyramidSchedule.h"
#include "engine/widgets/scrollView.h"

namespace {

// Builds a page of rules in three tabs out of data. initData() turns texts, dates and the names of
// layout nodes into three lists of rows, fills the tables and cards of the layout, and ends with
// refreshView(), which stacks the rows of the chosen tab in the scroll view. A tap on a tab
// changes ruleType and runs refreshView() again, so the lists must be filled by then. Headings and
// paragraphs are clones that are thrown away at the next refresh, while fixed nodes stay in the
// layout and are merely shown or hidden.
enum eRuleType { RULE_SIGN_UP = 1, RULE_CHAMPION = 2, RULE_OTHER = 3 };
enum eContentType { CONTENT_NODE = 1, CONTENT_TEXT = 2, CONTENT_TITLE = 3 };

struct RuleRow {
  std::string content;  // a text, or a node's name
  eContentType contentType;
  // Must be true for texts from rich(), since they carry markup.
  bool isHtml = false;
};

constexpr const char* kTabs[] = {"Button_SIgnUp", "Button_Champion", "Button_Other"};
constexpr const char* kTabTitles[] = {"Seasonfight_text_60", "Seasonfight_des_12",
                                      "Seasonfight_text_61"};
constexpr double kTextWidth = 520, kTextMargin = 20;
// The same colour as kRest: be, aa and 8c in hex are 190, 170 and 140. Change both together, or
// plain paragraphs and the unmarked parts of rich ones will differ.
constexpr Color kPlain{190, 170, 140};
constexpr const char *kRed = "#be2828", *kGreen = "#28be00", *kRest = "#beaa8c";

// ---- rewards
constexpr int kMostItems = 6, kRoomyItems = 4;
constexpr double kItemsWidth = 548, kItemY = 53, kItemSize = 100, kFirstItem = 150;
constexpr double kRewardHeight = 148, kRewardMargin = 20, kRewardTop = 5, kGap = 5;

// The parts marked s1 and s2 become red and green, and the rest gets kRest.
std::string rich(const char* key) {
  return i18n_embed_html(
      key, Table{{"s1", inColor(kRed)}, {"s2", inColor(kGreen)}, {"__default", inColor(kRest)}});
}

// Returns a coloured text into which a date is inserted.
std::string rich(const char* key, double time) {
  const std::string date = " " + pyramidSchedule::dateText(time) + " ";
  return i18n_embed_html(
      key, Table{{"s1", inColor(kRed)}, {"s2", inColor(kGreen)}, {"__default", inColor(kRest)}},
      Table{{"time", Table{{"value", date}, {"color", inColor(kGreen)}}}});
}

RuleRow heading(const char* key) { return {i18n(key), CONTENT_TITLE}; }
RuleRow paragraph(const char* key) { return {i18n(key), CONTENT_TEXT}; }
RuleRow fixedNode(const char* name) { return {name, CONTENT_NODE}; }

// Text i goes into the label Text_(i + 1), so the order of the list is the numbering in the
// layout. A number without a label is passed over, and its text is dropped.
void fillLabels(const Node& table, const std::vector<std::string>& texts) {
  for (std::size_t i = 0; i < texts.size(); ++i)
    if (Text* label = dynamic_cast<Text*>(table.find("Text_" + std::to_string(i + 1))))
      label->setText(texts[i]);
}

}  // namespace

class pyramidBattleRuleHelpView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_3657"));
    for (int i = 0; i < int(std::size(kTabs)); ++i) {
      Button& tab = node().at<Button>(kTabs[i]);
      tab.setTag(i + 1);
      tab.setTitle(i18n(kTabTitles[i]));
      bindClick(tab, [this, type = i + 1] {
        ruleType = type;
        refreshView();
      });
    }
    for (const char* model : {"Text_Title_Template", "Panel_Text_Template", "Image_copy"})
      node().at(model).setVisible(false);
  }

  // `data`: the tab to begin with; the first one by default.
  void initData(const Args& data) override {
    using namespace pyramidSchedule;
    // refreshView() uses ruleType - 1 as an index into dataList, so a caller has to pass 1, 2 or
    // 3.
    ruleType = data[0].integer(RULE_SIGN_UP);
    // Taking the offset of the first match from its time leaves the moment the offsets are counted
    // from; adding signUpEnd() to that gives the date in the first paragraph.
    const double begin = timeOf(subMatch3_1) - offsetOf(subMatch3_1);
    dataList[0] = {heading("Seasonfight_des_09"),
                   {rich("Seasonfight_des_01", begin + signUpEnd()), CONTENT_TEXT, true},
                   heading("Seasonfight_des_10"),
                   {rich("Seasonfight_des_02"), CONTENT_TEXT, true}};
    dataList[1] = {heading("Seasonfight_des_11"),
                   {rich("Seasonfight_des_03", timeOf(subMatch3_1)), CONTENT_TEXT, true},
                   heading("Seasonfight_des_12"),
                   {rich("Seasonfight_des_04"), CONTENT_TEXT, true},
                   fixedNode("Panel_1")};
    dataList[2] = {heading("Seasonfight_des_13"),
                   paragraph("Seasonfight_des_05"),
                   fixedNode("Panel_2"),
                   paragraph("Seasonfight_des_07"),
                   paragraph("Seasonfight_des_15"),
                   fixedNode("Panel_4"),
                   heading("Seasonfight_des_14"),
                   {rich("Seasonfight_des_06"), CONTENT_TEXT, true},
                   fixedNode("Panel_3"),
                   paragraph("Seasonfight_des_08")};
    // The rows are stacked by height and fillRewards() changes the height of Panel_4, so
    // refreshView() has to come after it.
    fillPoints();
    fillCalendar();
    fillCheerCard();
    fillRewards();
    refreshView();
  }

 private:
  void fillPoints() {
    std::vector<std::string> texts{i18n("Seasonfight_text_71"), i18n("common_text_290"),
                                   i18n("common_text_291")};
    for (auto [group, victory, defeat] : {std::tuple{"Seasonfight_btn_14", "+4", "+2"},
                                          {"Seasonfight_text_04", "+4", "+2"},
                                          {"Seasonfight_text_05", "+2", "+1"},
                                          {"Seasonfight_text_06", "+2", "+1"},
                                          {"Seasonfight_text_07", "+1", "+0"}})
      texts.insert(texts.end(), {i18n(group), victory, defeat});
    fillLabels(node().at("Node_content_Integral"), texts);
  }

  void fillCalendar() {
    using namespace pyramidSchedule;
    // The weekday is a fixed text picked for each match, while the date under it comes from
    // timeOf(); if the schedule moves to other weekdays, these picks must follow.
    constexpr const char *kWednesday = "new_battlefield_des_78",
                         *kSunday = "new_battlefield_des_82";
    auto day = [](const char* name, Match match) {
      return i18n(name) + "\n" + dateText(timeOf(match));
    };
    const std::string match = i18n("Seasonfight_text_69");
    // The 23 texts fill Text_1 to Text_23 in this order, so subMatch3_1 lands in Text_5 and
    // champion7_1 in Text_16. A text added or left out in the middle shifts the later ones.
    fillLabels(node().at("Node_Content_Time"),
               {i18n("common_text_289"),      i18n("Seasonfight_text_04"),
                i18n("Seasonfight_text_05"),  i18n("Seasonfight_text_06"),
                day(kWednesday, subMatch3_1), match + i18n("Seasonfight_text_66"),
                day(kSunday, subMatch7_1),    day(kWednesday, subMatch3_2),
                day(kSunday, subMatch7_2),    day(kWednesday, subMatch3_3),
                day(kSunday, subMatch7_3),    match + "\n" + i18n("Seasonfight_text_67"),
                day(kWednesday, subMatch3_4), match + "\n" + i18n("Seasonfight_text_68"),
                i18n("Seasonfight_btn_14"),   day(kSunday, champion7_1),
                i18n("Seasonfight_text_62"),  day(kSunday, champion7_2),
                i18n("Seasonfight_text_63"),  day(kSunday, champion7_3),
                i18n("Seasonfight_text_64"),  day(kSunday, champion7_4),
                i18n("Seasonfight_text_65")});
  }

  // Fills an example of a match as shown in the bracket. Its buttons do nothing.
  void fillCheerCard() {
    const Node& card = node().at("Panel_3");
    for (auto [side, number] : {std::pair{"_Red", "1"}, {"_Blue", "2"}}) {
      const std::string name = side;
      setChildText(card, "Text_Oppo_Alliance_Name" + name, _q(i18n("common_text_069")) + number);
      setChildText(card, "Text_Oppo_Alliance_Kid" + name, std::string("K:") + number);
      Button& cheer = card.at<Button>("Button_Cheer" + name);
      cheer.setTitle(i18n("Seasonfight_btn_08"));
      cheer.setTouchEnabled(false);
    }
    setChildText(card, "Text_Battle_Time", "2019.05.31 21:00:00");
    setChildText(card, "Text_Battle_State", i18n("subscribe_gift_text_10"));
  }

  // Shows the reward for the most points.
  void fillRewards() {
    Node& panel = node().at("Panel_4");
    const std::vector<Value> tiers = allianceWarltCtrl::getHegemonyPointRewards().values();
    // Compares the tiers by entry 2 of their points; among equals the first one wins. With no
    // tiers the result is tiers.end().
    const auto best = std::ranges::max_element(
        tiers, {}, [](const Value& tier) { return tier["point"][2].num(); });
    // With a reward the panel is 20 + 148 = 168 high; without one just the margin of 20 remains.
    panel.setSize(panel.width(), kRewardMargin + (best == tiers.end() ? 0 : kRewardHeight));
    if (best == tiers.end()) return;
    Ref<Node> row = node().at("Image_copy").clone();
    row->setVisible(true);
    row->setAnchor(0.5, 1);
    row->setPosition(panel.width() / 2, panel.height() - kRewardTop);
    panel.addChild(row);
    setChildText(*row, "Text_copyTitle", i18n("king_secret_title_05"));
    VornDToCenter(&row->at("Node_RewardTitle"), kGap, VornDFIsRA(), true, true);
    const Table items = VornDIntArr2FormatTable((*best)["reward"].table());
    // Items beyond the sixth are left out. With no items the loop doesn't run, so the division by
    // count is never reached with zero.
    const int count = std::min(kMostItems, items.size());
    for (int i = 0; i < count; ++i) {
      const double slot = kItemsWidth / count;
      const bool isRoomy = count <= kRoomyItems;
      auto cell = createView<rewardEventItem>();
      cell->initData({{"itemID", items[i + 1]["id"]}, {"num", items[i + 1]["num"]}});
      cell->setScroll(&*scroll_);
      // Five items have slots of 109.6 and keep their size; six have slots of about 91.3 and
      // shrink to 0.91 so as not to overlap.
      if (!isRoomy) cell->node().setScale(std::min(1.0, slot / kItemSize));
      // Four items stand at 150, 250, 350 and 450; six stand in the middle of their slots, at
      // about 45.7, 137 and so on.
      cell->node().setPosition(
          VornDFPosXForRight(isRoomy ? kFirstItem + kItemSize * i : slot * (i + 0.5), kItemsWidth),
          kItemY);
      row->addChild(cell.node());
    }
  }

  // The clones of the last tab are removed first. What is left in the content belongs to the
  // layout; it's all hidden, then shown again where the tab's list names it.
  void refreshView() {
    for (const Ref<Node>& row : madeRows_) row->removeFromParent();
    madeRows_.clear();
    for (const Ref<Node>& child : content_->children()) child->setVisible(false);
    NodeArray rows;
    for (const RuleRow& row : dataList[ruleType - 1]) {
      Node* made = makeRow(row);
      if (!made) continue;
      made->setVisible(true);
      made->setAnchor(0.5, 0.5);
      // Puts the row's top edge at 0, with the rest below: a row 60 high is centred at -30.
      made->setPosition(0, -made->height() / 2);
      rows.push_back(made);
    }
    // Rows hang down from content_, which is therefore set at the inner height. That is at least
    // the height of the view: 400 of rows in a view of 700 start at 700 and so touch the top.
    const double inner = std::max(VornDAlignNodeArrayV(rows, true), scroll_->height());
    scroll_->setInnerSize({scroll_->width(), inner});
    content_->setY(inner);
    scroll_->jumpToTop();
    for (int i = 0; i < int(std::size(kTabs)); ++i) {
      Button& tab = node().at<Button>(kTabs[i]);
      const bool isChosen = ruleType == i + 1;
      tab.setBright(!isChosen);
      tab.setTouchEnabled(!isChosen);
      tab.setTitleColor(isChosen ? Color{255, 253, 231} : Color{166, 160, 143});
    }
  }

  // Returns the node for a row of the rules, or null if the layout lacks it.
  Node* makeRow(const RuleRow& row) {
    // A fixed node is handed out as it is and stays out of madeRows_, so that refreshView() hides
    // it instead of removing it.
    if (row.contentType == CONTENT_NODE) return content_->find(row.content);
    const bool isTitle = row.contentType == CONTENT_TITLE;
    Ref<Node> made = node().at(isTitle ? "Text_Title_Template" : "Panel_Text_Template").clone();
    madeRows_.push_back(made);
    content_->addChild(made);
    Text& label = isTitle ? static_cast<Text&>(*made) : made->at<Text>("Text_Text_Template");
    label.setMarkup(row.isHtml);
    if (!isTitle) label.setTextColor(kPlain);
    label.setText(row.content);
    if (isTitle) return made.get();
    // The height depends on how the text wraps at kTextWidth, so it's measured once the text is
    // set. A label 80 high gives a row of 100, and centring the label leaves 10 above and below.
    const double height = VornDGetAutoHeightLabel(label, kTextWidth) + kTextMargin;
    made->setSize(made->width(), height);
    label.setAnchor(0.5, 0.5);
    label.setPosition(made->width() / 2, height / 2);
    return made.get();
  }

  std::vector<RuleRow> dataList[3];
  int ruleType = RULE_SIGN_UP;
  std::vector<Ref<Node>> madeRows_;  // the rows of the visible tab
  Child<ScrollView> scroll_{this, "Top_Size_ScrollView_Rule"};
  Child<Node> content_{this, "Node_Content"};
};

VIEW_CLASS(pyramidBattleRuleHelpView, .height = 1136);
// No argument, so initData() falls back to the first tab; the phases below pass theirs.
VIEW_SAMPLE(pyramidBattleRuleHelpView, [] { return Args{}; });
VIEW_PHASE(pyramidBattleRuleHelpView, championship, [] { return Args{int(RULE_CHAMPION)}; });
VIEW_PHASE(pyramidBattleRuleHelpView, other, [] { return Args{int(RULE_OTHER)}; });
