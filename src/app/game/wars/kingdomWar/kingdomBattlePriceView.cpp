#include "app/game/wars/kingdomWar/kingdomBattlePriceView.h"

#include <algorithm>
#include <cmath>

#include "app/common/language/i18nHtml.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/world/conquestWarDef.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/state/contests/conquestWarltCtrl.h"
#include "app/state/items/resDesRead.h"

VIEW_CLASS(kingdomBattlePriceView, .height = 1136);
VIEW_SAMPLE(kingdomBattlePriceView, [] { return Args{}; });
VIEW_PHASE(kingdomBattlePriceView, rewards, [] { return Args{true}; });

namespace {

constexpr double kLine = 52, kRow = 93;
constexpr int kKingdomRows = 3;

Table highlighted(std::initializer_list<const char*> names) {
  Table styles{{"__default", Table{{"color", "#f3e3c0"}}}};
  for (const char* name : names) styles.set(Key(name), Table{{"color", "#ffe27a"}});
  return styles;
}

// How a row {condition, score} of the configuration is shown: the text's key and values, and the
// points that the player gets.
struct Rule {
  const char* key;
  Table values;
  double points;
};
Rule ruleOf(int eventType, const Value& row) {
  using namespace gConquestWarScoreEventTp;
  constexpr int kKilled = 1000, kGathered = 10000, kMinutes = 60;
  const Value condition = row["condition"];
  const double score = row["score"].num();
  switch (eventType) {
    case KILL_ENEMY:
      return {"common_text_2197", {{"num", kKilled}, {"lv", condition}}, score * kKilled};
    case COLLECT_RESOURCE:
      return {"server_war_des_12",
              {{"num", kGathered}, {"res", resDesRead::getName(condition)}},
              kGathered * score};
    case KILL_MONSTER:
      return {"server_war_des_15", {{"lv", condition}}, score};
    case ATTACK_STRONGHOLD:
      return {"server_war_des_16", {{"lv", condition}}, std::floor(score * kMinutes)};
    case ATTACK_CASTLE:
      return {"server_war_des_13", {{"min", 1}}, score};
    default:
      return {"server_war_des_14", {{"min", 1}}, score};
  }
}

}  // namespace

void kingdomBattlePriceView::ctor(const Args&) {
  showTitle(*this, i18n("common_text_2201"));
  for (Button* tab : {points_.get(), rewards_.get()}) {
    tab->setPressZoom(false);
  }
  bindClick(*points_, [this] { switchTo(false); });
  bindClick(*rewards_, [this] { switchTo(true); });
  bindClick(node().at("Button_levels"), [] { openPanel("kingdomBattlePointView"); });
  setChildText(node().at("Node_Tip"), "Text_Tip",
               i18n_html("kings_order_tip_2", {{"num", 100}}, highlighted({"num"})));
  for (const char* sample : {"Node_PersonSingle", "Node_Personal_Reaward"})
    node().at(sample).setVisible(false);
  initRules();
  initPersonalRewards();
  initKingdomRewards();
  switchTo(false);
}

void kingdomBattlePriceView::initData(const Args& isRewardPage) {
  if (isRewardPage[0].isTrue()) switchToRewardPage();
}

void kingdomBattlePriceView::switchTo(bool isRewardPage) {
  points_->setTouchEnabled(isRewardPage);
  rewards_->setTouchEnabled(!isRewardPage);
  node().at("Node_Tip").setVisible(isRewardPage);
  rules_->setVisible(!isRewardPage);
  list_->setVisible(isRewardPage);
  for (Button* tab : {points_.get(), rewards_.get()}) {
    VornDSetTapButtonTextColor(*tab);
    const bool isChosen = !tab->isTouchEnabled();
    const char* frame =
        gzym() ? isChosen ? "zym_common_btn_cj_sep_long.png" : "zym_common_btn_cj_pressed_long.png"
        : isChosen ? "common_btn_green_long.png"
                   : "alliance_btn_dark.png";
    tab->setImages(frame, frame, frame);
  }
}

// ---- the page of points

void kingdomBattlePriceView::initRules() {
  using namespace gConquestWarScoreEventTp;
  for (int eventType : {KILL_ENEMY, COLLECT_RESOURCE, KILL_MONSTER, ATTACK_STRONGHOLD}) {
    addGroup(eventType);
    addSplitter();
  }
  addGroup(ATTACK_CASTLE);
  addGroup(OCUPPY_CASTLE_WITH_ALLIANCE);
  const double height = std::max(rules_->height(), linesHeight_);
  rules_->setInnerSize({rules_->width(), height});
  node().at("Node_content").setY(height);
}

void kingdomBattlePriceView::addGroup(int eventType) {
  for (const Value& row : conquestWarltCtrl::getConquestWarScoreConf(eventType).values()) {
    const Rule rule = ruleOf(eventType, row);
    addLine(i18n_html(rule.key, rule.values, highlighted({"num", "lv", "res", "min"})) + " " +
            i18n_html("common_text_2200", {{"point", rule.points}}, highlighted({"point"})));
  }
}

// Adds a line. Every other group of lines has a background.
void kingdomBattlePriceView::addLine(const std::string& text) {
  Ref<Node> line = node().at("Node_PersonSingle").clone();
  line->setVisible(true);
  line->at("Image_Splitor").setVisible(false);
  line->at("Panel_bg").setVisible(splitters_ % 2 == 0);
  setChildText(*line, "Text_Desc", text);
  line->setPosition(0, -linesHeight_);
  node().at("Node_content").addChild(line);
  linesHeight_ += kLine;
}

// Draws a divider along the upper edge of the next line.
void kingdomBattlePriceView::addSplitter() {
  Ref<Node> line = node().at("Node_PersonSingle").clone();
  line->setVisible(true);
  for (const char* other : {"Panel_bg", "Panel_Point", "Text_Desc"})
    line->at(other).setVisible(false);
  line->setPosition(0, -linesHeight_);
  node().at("Node_content").addChild(line, 1);
  ++splitters_;
}

// ---- the page of rewards

void kingdomBattlePriceView::initPersonalRewards() {
  int number = 0;
  for (const Value& tier : conquestWarltCtrl::getConquestWarPersonalReward().values()) {
    Ref<Node> row = addRow("Node_Personal_Rewards_Content", ++number);
    row->at("Panel_6").setVisible(number % 2 != 0);
    row->at("Node_reward").setScale(0.7);
    showTier(*row, tier["startrank"].integer(), tier["endrank"].integer());
    addRewards(*row, tier["reward"].table());
  }
  const double head = std::abs(node().at("Node_Personal_Rewards_Content").y());
  const double height = std::max(list_->height(), kRow * number + head);
  list_->setInnerSize({list_->width(), height});
  node().at("Node_Reward_content").setY(height);
}

void kingdomBattlePriceView::initKingdomRewards() {
  struct Outcome {
    const char* title;
    Color color;
  };
  static constexpr Outcome kOutcomes[] = {{"common_text_3343", {255, 226, 122}},
                                          {"server_war_title_14", {158, 216, 255}},
                                          {"common_text_3344", {208, 208, 208}}};
  const Table rows = conquestWarltCtrl::getConquestWarKingdomReward();
  for (int i = 1; i <= std::min(kKingdomRows, rows.size()); ++i) {
    Ref<Node> row = addRow("Node_winlost_reward", i);
    for (const char* other : {"Sprite_Rank", "Panel_6"}) row->at(other).setVisible(false);
    const int type = rows[i]["type"].integer();
    if (type >= 1 && type <= kKingdomRows) {
      Text& title = row->at<Text>("Text_copyTitle");
      title.setText(i18n(kOutcomes[type - 1].title));
      title.setTextColor(kOutcomes[type - 1].color);
    }
    addRewards(*row, serviceFunctions::tableFormat(rows[i]["reward"].table(), {"id", "count"}));
  }
}

Ref<Node> kingdomBattlePriceView::addRow(const char* place, int number) {
  Ref<Node> row = node().at("Node_Personal_Reaward").clone();
  row->setVisible(true);
  row->setPosition(0, -(number - 1) * kRow);
  node().at(place).addChild(row);
  return row;
}

void kingdomBattlePriceView::showTier(Node& row, int first, int last) {
  if (!first || !last) return;
  Node& medal = row.at("Sprite_Rank");
  const bool isBand = first != last, isTop = !isBand && first <= RANK_TOP_SPECIAL;
  medal.setVisible(!isBand);
  medal.showFrame(isTop ? rankMedal(first) : rankMedal(first, false));
  std::string title = isTop ? "" : std::to_string(first);
  if (isBand && gzym()) {
    const std::string from = std::to_string(first), to = std::to_string(last);
    title = VornDFIsRA() ? to + "~" + from : from + "~" + to;
  } else if (isBand) {
    title = i18n("common_text_617", {{"num", title + " - " + std::to_string(last)}});
  }
  setChildText(row, "Text_copyTitle", title);
}

void kingdomBattlePriceView::addRewards(Node& row, const Table& rewards) {
  constexpr double kScale = 1.1, kPitch = 95, kFirst = -40;
  for (int i = 1; i <= rewards.size(); ++i) {
    auto item = createView<rewardEventItem>();
    item->initData({{"itemID", rewards[i]["id"]}, {"num", rewards[i]["count"]}});
    item->setScroll(list_.get());
    item->node().setScale(kScale);
    item->node().setPosition(VornDFPosXForRight(kPitch * i + kFirst, 0), 0);
    row.at("Node_reward").addChild(item.node());
  }
}
