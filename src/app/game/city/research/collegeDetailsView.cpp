/*
 * Shows one technology as a card in one of three states: idle with the next level's requirements,
 * under research with a running clock, or at the top level. Messages and taps lead mostly to
 * updateView, which reloads technology_ and details_, stops the clock and picks the state. That
 * leaves its findings in isFree_, isResearching_, cantStudying_ and queue_. The handlers of the
 * two research buttons act on these fields, so they update the card before reading them. Resource
 * changes take a shorter path through refreshPrice, and a separate timer keeps the lucky day's
 * text current.
 */
#include "app/game/city/research/collegeDetailsView.h"

#include <algorithm>
#include <cmath>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/effects/drawingNodes.h"
#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/panelDef.h"
#include "app/facade/city/cityResources.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/costs/livePrice.h"
#include "app/facade/costs/priceColors.h"
#include "app/facade/items/collegeDetailsSingle.h"
#include "app/game/city/research/researchQueue.h"
#include "app/state/base/playerBonus.h"
#include "app/state/city/collegeDesRead.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"
#include "app/state/shop/badgeExchangeCtrl.h"
#include "engine/scene/secondTap.h"

using namespace TECHNOLOGY_SINGLE_TYPE;

VIEW_CLASS(collegeDetailsView, .height = 960);
VIEW_SAMPLE(collegeDetailsView, [] { return Args{22002, TECHNOLOGY_ATTR::cityDevelop}; });
VIEW_PHASE(collegeDetailsView, researching, [] { return Args{23006, TECHNOLOGY_ATTR::military}; });
VIEW_PHASE(collegeDetailsView, locked, [] { return Args{24033, TECHNOLOGY_ATTR::military}; });
VIEW_PHASE(collegeDetailsView, topLevel, [] { return Args{24011, TECHNOLOGY_ATTR::military}; });
// The queue is cancelled before the view opens, because initScroll would otherwise list the
// running research as an obstacle and set cantStudying_ to QUEUE.
VIEW_PHASE(collegeDetailsView, free, [] {
  module<queueCtrl>().cancelQueueReq(gQueueTypeDef::technology_upgrade_queue);
  return Args{27111, TECHNOLOGY_ATTR::special};
});
VIEW_PHASE(collegeDetailsView, luckyDay, [] {
  module<queueCtrl>().cancelQueueReq(gQueueTypeDef::technology_upgrade_queue);
  module<luckyDayActivityCtrl>().setEffect(gLuckyDayActivityEffectType::TECHNOLOGY_RESEARCH);
  return Args{21001, TECHNOLOGY_ATTR::resource};
});
// The third argument replaces the default queue, so the running research, the research time and
// the free finish are all looked up in the war queue.
VIEW_PHASE(collegeDetailsView, war, [] {
  return Args{26002, TECHNOLOGY_ATTR::wartechnology, gQueueTypeDef::war_tech_research};
});

namespace {

// kButtonX is the instant button's distance from the middle while another button shares the row.
// Both uses pass it through VornDFSign, so that the side follows the mirrored layout.
constexpr double kButtonX = 134, kGap = 5, kValueGap = 10;
constexpr double kLuckySpace = 10;
// The element of `upgradeIngTechnology` that is only set during the research.
constexpr int kIsStudied = 3;

// An empty list counts as met, so a technology without building or technology requirements is
// open.
bool areMet(const Table& conditions) {
  return std::ranges::all_of(conditions.values(),
                             [](const Value& c) { return c["isContentmented"].isTrue(); });
}

// The result is negative when the player holds more than is needed, so callers check
// isContentmented first. With 1000 needed and 700 held it is 300.
double lackOf(const Table& condition) {
  return condition["consumeResource"].num() - condition["currentResource"].num();
}

}  // namespace

// The numbers after the two sizes follow the order of Card: des, luckyDay, buttons, buttonY,
// freeTip. The top level leaves out the last three, which stay 0 because its buttons and tip are
// hidden. The object is built once and handed out by reference, so it must outlive the call, hence
// the static.
const collegeDetailsView::Look& collegeDetailsView::look() const {
  static const Look look{.idle = {{570, 650}, {570, 649}, 482, 420, 106, -3, -183},
                         .researching = {{570, 400}, {570, 399}, 232, 32, 128, -30, -27},
                         .topLevel = {{570, 327}, {570, 327}, 190, 40},
                         .levelColor = {255, 222, 126},
                         .topLevelColor = {0, 190, 30},
                         .enabled = {255, 255, 255},
                         .enabledGold = {255, 255, 0},
                         .disabled = {175, 175, 175}};
  return look;
}

// The animation becomes a child of the clock picture, so its position is relative to that picture
// and half the width and height put it in the middle.
void collegeDetailsView::initUI() {
  const LayoutAnimation glass = VornDCreatAnimation("collegeXueyuashalou");
  Node& clock = node().at("Image_speedUp_time");
  glass.node->setPosition(clock.width() / 2, clock.height() / 2);
  clock.addChild(glass.node);
}

// Five rows fill the visible list. From seven rows on, each is 6% lower: in a list 500 high, six
// rows take 100 each and seven take 94 each.
double collegeDetailsView::rowHeight(int rows) const {
  const double height = list_->height() / 5;
  return rows > 6 ? 0.94 * height : height;
}

void collegeDetailsView::ctor(const Args&) {
  bindBtnClose();
  const struct {
    const char *label, *text;
  } texts[] = {{"Text_curTitle", "common_text_279"},    {"Text_nextTitle", "common_text_280"},
               {"Text_maxLv", "common_text_339"},       {"Text_studying", "common_text_062"},
               {"Text_studyingNow", "common_text_335"}, {"Text_speedUp", "common_text_018"}};
  for (const auto& [label, text] : texts) setChildText(node(), label, i18n(text));
  node().at("Text_maxLv").setVisible(false);
  // While the research is free, this button does the same as the instant one, so a free start
  // doesn't go through the checks for missing resources. isFree_ is read at the tap, not when the
  // handler is bound.
  bindClick(*studying_,
            [this] { isFree_ ? btnStudyingNowClickCallBack() : btnStudyingClickCallBack(); });
  bindClick(*studyingNow_, [this] { btnStudyingNowClickCallBack(); });
  bindClick(*speedUp_, [this] { btnSpeedUpClickCallBack(); });
  initUI();
  updateLuckyDay();
}

void collegeDetailsView::onMessageListener() {
  followBonuses(*this, [this] { updateView(); });
  VornDAddMessages(this,
                   {"MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK", "MESSAGE_SERVER_LUCKY_BLESS_INFO_CHANGED",
                    "MESSAGE_ITEM_SPEED_UP_BACK"},
                   [this](const Table&) { updateView(); });
  // A change of resources usually touches the price alone. The rows and cantStudying_ stay as they
  // are until the next full update, which refreshPrice starts when the cost has dropped to zero.
  VornDAddMessages(this, {"MESSAGE_RESOURCE_UPDATE", "MESSAGE_LORDINFO_UPDATE_BASE"},
                   [this](const Table&) { refreshPrice(); });
  // The flag has to change first, because updateView reads luckyDayIsOpen_ for the missing amounts
  // and for the height of the list.
  VornDAddMessage(this, "MESSAGE_SERVER_LUCKY_DAY_UPDATE", [this](const Table&) {
    updateLuckyDay();
    updateView();
  });
  // A refusal, or an answer for another technology, only updates the card.
  VornDAddMessage(this, "MESSAGE_UPDATE_TECHNOLOGY_BACK", [this](const Table& reply) {
    const bool isRefused = !reply["err"].isNothing() && reply["err"] != gErrDef::Err_None;
    isRefused || reply["technologyID"].num() != tid_ ? updateView() : researched();
  });
}

void collegeDetailsView::initData(const Args& data) {
  tid_ = data[0].integer();
  type_ = data.size() > 1 ? data[1].text() : "";
  // Without a third argument queueType_ keeps its default, the college's queue.
  if (data.size() > 2 && !data[2].isNothing()) queueType_ = data[2].integer();
  updateView();
}

// Can be called at any time and as often as needed: it ends the loading mark of a request, then
// derives the whole card anew from the current data.
void collegeDetailsView::updateView() {
  VornDCloseLoading(this);
  const technologyCtrl& research = module<technologyCtrl>();
  // If the technology isn't found, the data of the last update stays in place and the card is
  // drawn from that.
  if (const std::optional<Technology> found = research.getTechnoDataByID(tid_, type_)) {
    technology_ = *found;
    details_ = research.getTechnologyDetails(tid_, technology_.currentLevel(), true);
  }
  // Each pass through showResearching starts a new timer, so the old one must go first or the
  // ticks would add up. The exchange also clears the id, which marks the timer as gone.
  if (timer_) VornDManagerRemoveTimer(this, std::exchange(timer_, 0));
  showHeader();
  const bool isTop = technology_.currentLevel() >= technology_.maxLevel();
  // A technology at its top level never counts as being researched, whatever its details say.
  isResearching_ = !isTop && details_.upgradeIngTechnology()[kIsStudied].isTrue();
  node().at("Image_Line").setVisible(isResearching_);
  for (const char* line : {"Image_5", "Image_9"}) node().at(line).setVisible(!isResearching_);
  // The order of the idle steps matters. updateBtnState enables the buttons, which showPrice
  // inside showIdle relies on for the colour, and initScroll comes last because a busy queue
  // overrides the cantStudying_ that updateBtnState has set.
  if (isTop) {
    showMaxLevelView();
  } else if (isResearching_) {
    showResearching();
  } else {
    updateBtnState();
    showIdle();
    initScroll();
  }
  showFreeTip();
}

// ---- description of the technology

void collegeDetailsView::showHeader() {
  Node& des = *des_;
  des.at("Sprite_icon")
      .showFrame(VornDCheckPNG(collegeDesRead::getIcon(tid_), "science_def_a_1.png"));
  Text& name = des.at<Text>("Text_name");
  name.setText(collegeDesRead::getName(tid_));
  setChildText(des, "Text_des", collegeDesRead::getDes(tid_));
  const int level = technology_.currentLevel(), most = technology_.maxLevel();
  Text& levels = des.at<Text>("Text_lv");
  levels.setText(std::to_string(level) + "/" + std::to_string(most));
  levels.setTextColor(level >= most ? look().topLevelColor : look().levelColor);
  // Resets the background that updateBtnState may have changed to the locked one, since the other
  // two states don't set it themselves.
  des.at("Image_barBgLv").showFrame("zym_tezhong_common_di3.png");
  setChildText(des, "Text_curValue", details_.currentLevelEffect());
  setChildText(des, "Text_nextValue", details_.nextLevelEffect());
  for (const char* effect : {"cur", "next"}) {
    const std::string text = std::string("Text_") + effect;
    VornDAlignNodeArray({&des.at(text + "Title"), &des.at(text + "Value")}, VornDFIsRA(),
                        {kValueGap});
  }
}

// Keeps the card in the middle of the screen.
void collegeDetailsView::layOut(const Card& card) {
  box_->setY((node().height() - card.size.height) / 2);
  node().at("Panel_touch").setSize(card.size);
  Node& ground = node().at("Image_bg2");
  ground.setSize(card.ground);
  ground.setY(card.size.height / 2);
  node().at("Button_close").setY((card.size.height + card.ground.height) / 2 - kGap);
  des_->setY(card.des);
  luckyDes_->setY(card.luckyDay);
  buttons_->setY(card.buttons);
  for (Button* button : {&*studying_, &*studyingNow_, &*speedUp_}) button->setY(card.buttonY);
  freeTip_->setY(card.size.height / 2 + card.freeTip);
}

void collegeDetailsView::showMaxLevelView() {
  // Image_9 has just been shown by updateView, which treats this state as not researching, so it
  // has to be hidden here afterwards.
  for (const char* gone :
       {"Node_btn", "Node_condition", "Text_nextTitle", "Text_nextValue", "Image_9"})
    node().at(gone).setVisible(false);
  node().at("Text_maxLv").setVisible(true);
  layOut(look().topLevel);
}

void collegeDetailsView::showFreeTip() {
  // The time is in seconds and is cut to whole minutes, so 59 seconds give 0 and hide the tip,
  // while 300 give 5.
  const int minutes = int(module<technologyCtrl>().getFreeSpeedUpTime() / 60);
  Text& tip = freeTip_->at<Text>("Text_freeTip");
  tip.setMarkup(true);
  tip.setText(researchQueue::freeTip());
  freeTip_->setVisible(minutes > 0 && technology_.currentLevel() < technology_.maxLevel());
}

// ---- under research

void collegeDetailsView::showResearching() {
  // The queue may be empty even though the details report a research. The card then shows no
  // running time, and the handlers that need queue_ return early.
  queue_ = researchQueue::running(queueType_);
  layOut(look().researching);
  condition_->setVisible(false);
  studying_->setVisible(false);
  for (const char* part : {"LoadingBar_time", "Image_barBgTime"}) node().at(part).setVisible(true);
  studyingNow_->setEnabled(true);
  refreshColor(true);
  if (!queue_) return;
  // The timer is stored before the first tick, so that a research whose time has already run out
  // can stop it at once. The direct call fills in the time and price without waiting for the
  // timer.
  timer_ = VorndCreateTimer(this, [this](double) { tick(); });
  tick();
}

// Recomputes everything that depends on the remaining time. Once that time is within the free
// limit, the speed-up button disappears and the instant button moves to the middle and becomes
// free.
void collegeDetailsView::tick() {
  const double left = queue_->getRemainTime();
  const double free = module<technologyCtrl>().getFreeSpeedUpTime();
  isFree_ = left <= free;
  const bool hasItems =
      module<backpackCtrl>().getSpeedUpItemList(gAbbrSpeedUpType::TECH).size() > 0;
  speedUp_->setVisible(hasItems && !isFree_);
  studyingNow_->setX(hasItems && !isFree_ ? VornDFSign(kButtonX) : 0);
  setChildText(node(), "Text_speedUp_time", VornDConvertSecondToString(left));
  bar_->setPercent(researchQueue::percentDone(*queue_));
  if (isFree_) {
    gold_->setText(i18n("common_text_049"));
    setChildText(node(), "Text_speedUp", i18n("common_text_049"));
    gold_->setTextColor(kGoldEnough);
  } else {
    // Gold is charged only for the time beyond the free limit: with 1000 seconds left and 300
    // free, 700 seconds are converted. The branch above guarantees that the difference is
    // positive.
    const double gold = std::floor(serviceFunctions::timeConvertToGold(left - free));
    gold_->setText(Value(gold).text());
    gold_->setTextColor(VornDEnoughRes(gIDDef::GOLD, gold) ? kGoldEnough : kGoldShort);
  }
  centreButtonTexts();
  if (left <= 0 && timer_) VornDManagerRemoveTimer(this, std::exchange(timer_, 0));
}

// Must run again after each change of a button's text, since the width of the icon and text
// together decides where both stand.
void collegeDetailsView::centreButtonTexts() {
  const struct {
    const char *icon, *text;
    Button& button;
  } pairs[] = {{"Image_speedUp_time", "Text_speedUp_time", *speedUp_},
               {"icon_small_gold_4", "Text_gold", *studyingNow_},
               {"Sprite_studying_time", "Text_studying_time", *studying_}};
  for (const auto& [icon, text, button] : pairs)
    VornDToCenterEx({&node().at(icon), &node().at(text)}, button.width() / 2, VornDFIsRA(), kGap,
                    true);
}

// ---- costs of the next level

double collegeDetailsView::luckyCost(const Table& resource) const {
  return module<luckyDayActivityCtrl>().getResultCost(
      resource["rid"], resource["consumeResource"].num(),
      gLuckyDayActivityEffectType::TECHNOLOGY_RESEARCH);
}

// How much of the resource is missing at today's price.
double collegeDetailsView::missingOf(const Table& resource) const {
  if (resource["isContentmented"].isTrue()) return 0;
  if (!luckyDayIsOpen_) return lackOf(resource);
  // With 1000 needed, 850 held and a lucky price of 800, nothing is missing, so the negative
  // difference is cut to 0. With 700 held, 100 are missing instead of the usual 300.
  return std::max(0.0, luckyCost(resource) - gGetResCount(resource["rid"]));
}

// Buildings and other technologies disable both buttons. Missing resources or badges leave them
// enabled and are noted in cantStudying_, so that a tap can offer to buy them.
void collegeDetailsView::updateBtnState() {
  const bool isOpen = areMet(details_.build()) && areMet(details_.tech());
  cantStudying_ = NONE;
  for (const Value& resource : details_.resources().values())
    if (missingOf(resource.table()) > 0) cantStudying_ = RES;
  needWarBadgeBuy_ = 0;
  // Missing badges take precedence over missing resources. Only the first kind that is short is
  // kept for the badge check, whereas buyMissing goes through all of them.
  for (const Value& badge : details_.wartool().values()) {
    if (badge["isContentmented"].isTrue()) continue;
    cantStudying_ = WAR;
    needWarBadgeBuy_ = int(lackOf(badge.table()));
    needWarBadgeID_ = badge["rid"];
    break;
  }
  studying_->setEnabled(isOpen);
  studyingNow_->setEnabled(isOpen);
  refreshColor(isOpen);
  VornDSetNodeGray(&des_->at("Sprite_icon"), !technology_.isOpened());
  des_->at("Image_barBgLv")
      .showFrame(isOpen ? "zym_tezhong_common_di3.png" : "zym_tezhong_common_di4.png");
}

// Sets the gold text to its plain enabled colour. tick and showPrice run later and replace it
// according to whether the player can pay.
void collegeDetailsView::refreshColor(bool isOpen) {
  const Color color = isOpen ? look().enabled : look().disabled;
  for (const char* name : {"Text_studying", "Text_studyingNow"})
    node().at<Text>(name).setTextColor(color);
  if (gzym()) node().at<Text>("Text_studying_time").setTextColor(color);
  gold_->setTextColor(isOpen ? look().enabledGold : look().disabled);
  VornDSetNodeGray(&node().at("icon_small_gold_4"), !isOpen);
}

void collegeDetailsView::showIdle() {
  layOut(look().idle);
  condition_->setVisible(true);
  studying_->setVisible(true);
  for (const char* part : {"LoadingBar_time", "Image_barBgTime", "Button_speedUp"})
    node().at(part).setVisible(false);
  studyingNow_->setX(VornDFSign(kButtonX));
  const technologyCtrl& research = module<technologyCtrl>();
  const double seconds = research.getResearchTime(details_.technologyTime(), queueType_);
  const bool wasFree = isFree_;
  isFree_ = seconds <= research.getFreeSpeedUpTime() && details_.cost() <= 0;
  // The condition asks whether isBeforeFree_ has been set, not whether it is true. The first idle
  // update stores the current state, so nothing seems to have changed; later ones store the state
  // before the update.
  isBeforeFree_ = isBeforeFree_ ? wasFree : isFree_;
  setChildText(node(), "Text_studying_time", VornDConvertSecondToString(seconds));
  showPrice();
}

void collegeDetailsView::showPrice() {
  gold_->setText(isFree_ ? i18n("common_text_049") : thousandsText(details_.cost()));
  // A disabled button keeps the grey price from refreshColor, so the colours for enough or too
  // little gold apply to an enabled one only.
  if (studyingNow_->isBright()) {
    const bool canPay = isFree_ || VornDEnoughRes(gIDDef::GOLD, details_.cost());
    gold_->setTextColor(canPay ? kGoldEnough : kGoldShort);
  }
  centreButtonTexts();
}

// Updates the price, which includes the missing resources. If the research has become free, the
// whole card changes.
void collegeDetailsView::refreshPrice() {
  // A running research gets its price from tick, and a free one has no price to update.
  if (isResearching_ || isFree_) return;
  details_ = module<technologyCtrl>().getTechnologyDetails(tid_, technology_.currentLevel(), true);
  details_.cost() > 0 ? showPrice() : updateView();
}

void collegeDetailsView::initScroll() {
  list_->removeAllChildren();
  const technologyCtrl::Studying busy = module<technologyCtrl>().studyingTechnology(queueType_);
  struct Row {
    Value condition;
    int kind;
  };
  std::vector<Row> rows;
  // A research already running in this queue becomes the first row and the reason why a normal
  // start is refused, ahead of any missing resource or badge.
  if (busy.technology) {
    cantStudying_ = QUEUE;
    rows.push_back({busy.technology->table, QUEUE});
  }
  const std::pair<int, Table> kinds[] = {{BUILD, details_.build()},
                                         {TECHNOLOGY, details_.tech()},
                                         {WAR, details_.wartool()},
                                         {RES, details_.resources()}};
  for (const auto& [kind, conditions] : kinds)
    for (const Value& condition : conditions.values()) rows.push_back({condition, kind});
  // Each resource row receives the amounts of all resources, not just its own.
  Table needs;
  for (const Value& resource : details_.resources().values())
    needs.push(Table{{"curcount", resource["currentResource"]},
                     {"rescount", resource["consumeResource"]},
                     {"resid", resource["rid"]}});

  const double row = rowHeight(int(rows.size()));
  // The content is at least as high as the list, so a few rows start at its top edge. In a list
  // 500 high, three rows need 300 and get 500 without bouncing; eight need 8 * 94 = 752, or 762 on
  // a lucky day, and scroll.
  const double height =
      std::max(rows.size() * row + (luckyDayIsOpen_ ? kLuckySpace : 0), list_->height());
  list_->setInnerSize({list_->width(), height});
  list_->setBounces(height > list_->height());
  double y = height;
  // Showing a row may trigger an update that closes this view or replaces the list. The loop then
  // ends.
  const Weak<View> self(this);
  for (const auto& [condition, kind] : rows) {
    auto shown = createView<collegeDetailsSingle>();
    shown->setScroll(list_.get());
    // The anchor is the middle of the upper edge, so y is the top of the row and drops by one row
    // height per pass.
    shown.node()->setAnchor(0.5, 1);
    shown.node()->setPosition(list_->width() / 2, y);
    // The row must be in the list before showCondition runs, because the check below takes a row
    // without a parent as a sign that the list has been replaced.
    list_->addChild(shown.node());
    shown->showCondition(condition.table(), kind, kind == RES ? Value(needs) : Value(), queueType_);
    if (!self || !shown.node()->parent()) return;
    if (kind == RES && luckyDayIsOpen_) shown->luckOpen(true);
    y -= row;
  }
}

// ---- the lucky day

void collegeDetailsView::updateLuckyDay() {
  luckyDayIsOpen_ = researchQueue::isLuckyDay();
  luckyDes_->setVisible(luckyDayIsOpen_);
  if (!luckyDayIsOpen_) {
    if (luckyTimer_) VornDManagerRemoveTimer(this, std::exchange(luckyTimer_, 0));
    return;
  }
  if (luckyTimer_) return;
  const auto show = [this](double) { luckyDes_->setText(researchQueue::luckyText()); };
  luckyTimer_ = VorndCreateTimer(this, show);
  show(0);
}

// ---- the buttons

void collegeDetailsView::btnStudyingClickCallBack() {
  // refreshPrice doesn't touch cantStudying_, so resources may have arrived since it was set. The
  // full update makes the checks below use the current amounts.
  updateView();
  // The first of two quick taps may have finished a level for free. The second one isn't meant for
  // the next level.
  if (isSecondTap()) return;
  if (cantStudying_ == QUEUE)
    return void(VornDShowMsgBox(i18n("common_text_708"), i18n("common_text_204")));
  if (cantStudying_ == NONE) return research(UPGRADE_CONDITION::RESOURCES_ENOUGH);
  // Reached when resources or badges are missing. The purchase goes ahead only if the badge check
  // agrees.
  if (VornDEnoughWarBadge(needWarBadgeBuy_, needWarBadgeID_)) buyMissing();
}

// Adds up the gold for all missing resources and badges and offers them in one purchase. Resources
// count at the lucky price on a lucky day, so the player isn't charged for the part that the
// discount covers.
void collegeDetailsView::buyMissing() {
  double gold = 0;
  Table missing;
  for (const Value& resource : details_.resources().values()) {
    const double need = missingOf(resource.table());
    if (need <= 0) continue;
    gold += serviceFunctions::resConvertToGold(resource["rid"], need);
    missing.push(Table{{"resid", resource["rid"]}, {"rescount", need}});
  }
  for (const Value& badge : details_.wartool().values()) {
    if (badge["isContentmented"].isTrue()) continue;
    gold += module<badgeExchangeCtrl>().getCostGoldByCount(lackOf(badge.table()), badge["rid"]);
    missing.push(Table{{"resid", badge["rid"]}, {"rescount", lackOf(badge.table())}});
  }
  auto shop = VornDCreatePanel("buildCreateResBuy");
  shop->initData(
      Args{Table{{"resToGold", gold}, {"retCostRes", missing}}, RESBUYVIEW_TYPE::STUDY_SCIENCE});
  // The research is requested from the panel's callback with the condition for insufficient
  // resources, in contrast to the direct start in btnStudyingClickCallBack.
  shop->call(
      "setBuyResCallBack",
      {Value(own([this](const Args&) { research(UPGRADE_CONDITION::RESOURCES_NOT_ENOUGH); }))});
  shop->show();
}

// Requests the research. The loading mark blocks taps until the answer updates the card.
void collegeDetailsView::research(int condition) {
  VornDCreatrNewLoading(this);
  const int id = technology_.technologyID();
  module<technologyCtrl>().research(id, condition, Table::list({id}));
}

void collegeDetailsView::instantResearch() {
  VornDCreatrNewLoading(this);
  const int id = technology_.technologyID();
  module<technologyCtrl>().instantResearch(id, Table::list({id}));
}

// Serves both states: it finishes a running research or completes the next level at once. The
// update comes first because the research may have ended, or become free, since the card was
// drawn.
void collegeDetailsView::btnStudyingNowClickCallBack() {
  updateView();
  if (isResearching_) {
    if (!queue_) return;
    if (isFree_) {
      researchQueue::finishFree(queueType_);
      return closePanel();
    }
    VornDShowSpeedUpBox(queue_->table, own([this](int answer) {
                          if (answer == MSGBOX_CALLBACK_SPEEDUP) closePanel();
                        }),
                        i18n("common_text_765"));
    return;
  }
  if (isSecondTap()) return;
  if (isFree_) return instantResearch();
  // The price can change while the box is open. followPrice therefore gets a function instead of a
  // number, and the answer reads details_.cost() again, which refreshPrice keeps up to date.
  followPrice(VornDShowBuyBox(i18n("common_text_707"), details_.cost(), i18n("common_text_335"),
                              own([this](int answer) {
                                if (answer == MSGBOX_CALLBACK_YES &&
                                    VornDEnoughWarBadge(needWarBadgeBuy_, needWarBadgeID_) &&
                                    VornDEnoughGold(details_.cost()))
                                  instantResearch();
                              })),
              own([this] { return double(details_.cost()); }));
}

void collegeDetailsView::btnSpeedUpClickCallBack() {
  if (!queue_) return;
  auto box = VornDCreatePanel("commonSpeedUpByItemBox");
  box->initData({queue_->qtype()});
  // The answer may come without a value, so it is tested for being empty before its first element
  // is read. Anything but a speed-up leaves the card open.
  box->call("setHandle", {Value(own([this](const Args& answer) {
              if (!answer.empty() && answer[0] == MSGBOX_CALLBACK_SPEEDUP) closePanel();
            }))});
  box->show();
}
