// The information about the chosen dress, and the buttons to wear or obtain it.
#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/player/dressDef.h"
#include "app/game/items/dress/dressBonuses.h"
#include "app/game/items/dress/dressOffer.h"
#include "app/game/items/dress/zym_castleChangeView.h"
#include "app/state/dress/castleSkinRead.h"
#include "app/state/dress/dressltCtrl.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr DressInk kInk{"#281400", "#1D6600"};
constexpr int kLeastLines = 4;
constexpr double kStep = 30, kFrame = 28, kInnerLow = 7, kInnerLess = 43, kLineWidth = 500;

// Castle effects that are earned, each with the item that represents it.
struct Earned {
  int skin, item;
};
// obtain() searches these rows by skin. An effect that has no row here is sent to the exchange
// panel instead of the panel that explains its source.
constexpr Earned castleEffect_conditionalFakeItem[] = {
    {8057001, 20000000}, {8057002, 20000001}, {8057003, 20000002}};

// Builds the panel of bonuses, with the lines spread evenly over its inner frame.
Ref<Node> bonuses(const Node& view, const char* title, const std::vector<std::string>& lines) {
  // Up to four lines give the same height, 4 * 30 + 28 = 148, so short panels match each other.
  // Six lines give 208.
  const double height = std::max(kLeastLines, int(lines.size())) * kStep + kFrame;
  const double inner = height - kInnerLess;
  // Lines and edges share the inner height as equal gaps, one more than there are lines. Four
  // lines in 148 - 43 = 105 are 105 / 5 = 21 apart, and an empty list is spaced like a single
  // line. The first line then lands at 36 + step, here 57, whatever the height.
  const double step = inner / (std::max<double>(1, double(lines.size())) + 1);
  Ref<Node> panel = makeDressBonuses({.panel = view.at("Panel_buff"),
                                      .line = view.at<Text>("Text_buffName"),
                                      .height = height,
                                      .width = kLineWidth,
                                      .firstLine = height - kInnerLow - inner + step,
                                      .step = step,
                                      .ink = kInk.text},
                                     i18n(title), lines);
  Node& frame = panel->at("Panel_1");
  frame.setSize({frame.width(), inner});
  return panel;
}

}  // namespace

// Stretches the frame from the dividing line up to the lower edge of the strip, which the
// constructor places by the same subtraction of Panel_fake's height. It has to run before
// updataDressInfo() lays out the panels, because that reads the scroll view's height.
void zym_castleChangeView::fitInfo() {
  const Node &line = node().at("Sprite_line"), &top = node().at("Center_Node_1");
  // Goes through world coordinates, so that parts with different parents can be compared in the
  // view's own space.
  auto heightOf = [this](const Node& part) {
    return node().toNode(part.toWorldFromAnchor({0, 0})).y;
  };
  Node& frame = node().at("Size_Panel_1");
  const double low = heightOf(line);
  const double height = heightOf(top) - node().at("Panel_fake").height() - low;
  frame.setPosition(frame.x(), low);
  frame.setSize({frame.width(), height});
  ScrollView& scroll = node().at<ScrollView>("ScrollView_info");
  scroll.setPosition(scroll.x(), low + 10);
  // Starting 10 above the frame's bottom and being 20 shorter leaves a margin of 10 at both ends.
  scroll.setSize({scroll.width(), height - 20});
}

void zym_castleChangeView::updataDressInfo() {
  ScrollView& scroll = node().at<ScrollView>("ScrollView_info");
  scroll.removeAllChildren();
  // These two calls come before the check because they also hide their own parts when no dress is
  // chosen.
  showActions();
  openTimeUp();
  if (!curDressData_) return;
  zoomCastle();
  const Value dress = curDressData_->dressID();
  const Ref<Node> panels[] = {bonuses(node(), "dressup_text_10", wornBonusLines(dress, kInk)),
                              bonuses(node(), "dressup_text_11", ownedBonusLines(dress, kInk))};
  // The content is never shorter than the visible area, so short panels hang from the top. Two
  // panels of 148 in a view of 400 have their top edges at 400 and 252.
  double y = std::max(panels[0]->height() + panels[1]->height(), scroll.height());
  scroll.setInnerSize({scroll.width(), y});
  for (const Ref<Node>& panel : panels) {
    panel->setAnchor(0.5, 1);
    panel->setPosition(scroll.width() / 2, y);
    scroll.addChild(panel);
    y -= panel->height();
  }
  scroll.jumpToTop();
}

void zym_castleChangeView::showActions() {
  Node &inUse = node().at("Text_useing"), &wear = node().at("Button_uesing"),
       &time = node().at("Node_use"), &more = node().at("Button_more"),
       &wearTimed = node().at("Button_Acquisition"), &obtainIt = node().at("Button_obtain");
  // Everything is hidden first, so each branch below only has to show the parts of its own state.
  for (Node* part : {&inUse, &wear, &time, &more, &wearTimed, &obtainIt}) part->setVisible(false);
  Text& tip = node().at<Text>("Text_tip");
  tip.setText("");
  if (!curDressData_) return;
  const int dress = curDressData_->dressID();
  const std::string trigger = castleSkinRead::getConditionTrigger(dress);
  tip.setText(trigger.empty() ? i18n("dressup_text_19") : trigger);

  const Value worn = module<dressCtrl>().getCurDressID(std::to_string(curDressType_));
  const bool isEarned = dressltCtrl::getObtainType(dress) == gDressObtainType::Conditional;
  const bool isClassic = dressltCtrl::isClassic(dress);
  const Table dresses = module<dressCtrl>().getWardrobeOf(curDressType_);
  Value held;
  for (const Value& record : dresses.values())
    if (held.isNothing() && record["dressID"].num() == dress && record["itemID"].isNothing())
      held = record;

  const bool isWorn = !worn.isNothing() && worn.num() == dress;
  // With nothing recorded as worn, the classic dress counts as the worn one.
  if ((worn.isNothing() && isClassic) || (isWorn && dressltCtrl::isForever(dress))) {
    inUse.setVisible(true);
    inUse.setY(41);
  } else if (isWorn) {
    inUse.setVisible(true);
    // A dress worn for a limited time has its label lowered to 27 to make room for the time. An
    // earned one shows neither the time nor the button for more, so its label stays at 41 like
    // that of a permanent dress.
    inUse.setY(isEarned ? 41 : 27);
    time.setVisible(!isEarned);
    more.setVisible(!isEarned);
  } else if (held.isNothing()) {
    obtainIt.setVisible(true);
  } else if (isClassic || held["forever"].isTrue()) {
    wear.setVisible(true);
  } else {
    wearTimed.setVisible(true);
    wearTimed.at("Image_time").setVisible(!isEarned);
    wearTimed.at("Text_useTime").setVisible(!isEarned);
    wearTimed.at("Text_Acquisition").setY(isEarned ? 34 : 24);
    more.setVisible(!isEarned);
  }
}

// Runs on each tick of the timer as well as on each choice. It hides the time first and shows it
// again only if some is left, so the text disappears once the time has run out.
void zym_castleChangeView::openTimeUp() {
  Text &time = node().at<Text>("Text_time"), &left = node().at<Text>("Text_useTime");
  time.setVisible(false);
  if (!curDressData_ || curDressData_->forever()) return;
  const double seconds = module<dressCtrl>().getRemainTimeOfDress(curDressData_->dressID());
  if (seconds <= 0) return;
  const std::string text = VornDConvertSecondToString(seconds);
  time.setVisible(true);
  time.setText(text);
  left.setText(text);
  Node& button = node().at("Button_Acquisition");
  // The width of the text changes as the time runs down, so the icon and text are centred again
  // after each update.
  VornDToCenterEx({&button.at("Image_time"), &left}, button.width() / 2, VornDFIsRA(), 5);
  VornDToCenter(&node().at("Node_use"), 10, VornDFIsRA(), false, true);
}

// Both wearing buttons lead here. A record with an item id stands for an item that has to be
// activated, while other records are worn by their dress id.
void zym_castleChangeView::use() {
  if (!curDressData_) return;
  if (auto item = curDressData_->itemID()) return askToActivateDress(*item);
  askToWearDress(curDressData_->dressID());
}

void zym_castleChangeView::obtain() {
  if (!curDressData_) return;
  const int skin = dressltCtrl::skinOf(curDressData_->dressID());
  const auto earned = std::ranges::find(castleEffect_conditionalFakeItem, skin, &Earned::skin);
  const bool isEarned = earned != std::end(castleEffect_conditionalFakeItem);
  auto panel = VornDCreatePanel(isEarned ? "castleSourceView" : "castleExchangeDressView");
  // Skin 8057002 opens castleSourceView with {8057002, 20000001}. A skin that isn't in the table
  // passes only itself.
  isEarned ? panel->initData({skin, earned->item}) : panel->initData({skin});
  panel->show();
}
