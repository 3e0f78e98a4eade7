// The list of requirements in `buildCreateInfoPanel`, and where the player gets what is missing.
#include <algorithm>

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/msgNotice.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/services/reports.h"
#include "app/common/services/sound.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/facade/items/itemSources.h"
#include "app/game/city/buildings/buildCreateInfoPanel.h"
#include "app/game/city/buildings/buildTarget.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"
#include "app/state/shop/badgeExchangeCtrl.h"
#include "engine/scene/stage.h"

namespace {

// Height of one row. The height of the scrolled content and the place of each row are multiples of
// it.
constexpr double kRow = 40;
constexpr double kOver = 7, kUnder = 5;  // the gaps above and below the list
constexpr int kWarBugle = 300601, kGoldenArrow = 300501;

// A builder counts as busy as soon as a queue of its type exists; the remaining time isn't looked
// at.
bool isWorking(int qtype) { return module<queueCtrl>().queryQueue(qtype).has_value(); }
bool isMet(const Value& entry) { return entry["isreach"].isTrue(); }

}  // namespace

// ---- builders

buildCreateInfoPanel::Builders buildCreateInfoPanel::builders() const {
  // The second builder counts if it is owned through VIP or if the paid queue exists. The two
  // cases stay apart in the result, because only a hired builder can leave before the work ends.
  const bool isOwned = playerCity().isVipSecondBuildQueueAvailable();
  const bool isHired =
      playerCity().getCurCity().queryQueue(gQueueTypeDef::charge_build_queue).has_value();
  return {isOwned || isHired ? 2 : 1, isOwned};
}

// Returns the busy builders that the player must wait for. If one of two builders is free, there
// are none, unless the busy one works on a building that this work requires.
Table buildCreateInfoPanel::screenQueueList() {
  const Table queues = tableBuildInfo_.buildData._buildQueueList();
  // With one usable builder, a busy one blocks the work, so its queue is listed. With two, only
  // the case of exactly one queue needs a closer look: no queue means nobody is busy, and two mean
  // that both are.
  if (builders().usable != 2 || queues.size() != 1) return queues;
  const Value bid = Queue(queues[1]).data()["bid"];
  const Table needed = tableBuildInfo_.buildData._retPreCond();
  if (std::ranges::any_of(needed.values(),
                          [&](const Value& e) { return e["bid"].num() == bid.num(); }))
    return queues;
  // The empty list is also written back to the build data, so this call does more than read.
  tableBuildInfo_.buildData._buildQueueList(Table());
  return {};
}

// Changes `buildType_` only if the work takes time and the free builder is busy. Otherwise the
// obstacle found among the resources, tools and badges stands.
void buildCreateInfoPanel::judgeBuilders() {
  const double seconds = tableBuildInfo_.buildData._costtime();
  if (seconds <= 0 || !isWorking(gGetFreeBuildQueueType())) return;
  const Builders have = builders();
  if (have.usable == 2 && isWorking(gGetChargeBuildQueueType())) {
    buildType_ = CANT_BY_BUILDER;
    return;
  }
  const buildLogic::IdleBuilder idle = buildLogic::getIdleBuildQueue();
  gReport("buildCreateInfoPanel",
          Table::list({have.usable, have.isSecondOwned, idle.qtype, idle.seconds, seconds}));
  // The idle builder is hired and its remaining time is shorter than the work. For example, 3600
  // seconds left are too few for work of 5400 seconds, so the hire must be extended. An owned
  // builder has no such limit.
  const bool leavesEarly =
      !have.isSecondOwned && idle.qtype == gGetChargeBuildQueueType() && idle.seconds < seconds;
  if (have.usable == 1 || leavesEarly) buildType_ = NEED_BUY_BUILDER;
}

// ---- the list

buildCreateSingle& buildCreateInfoPanel::addRow(int type, const Table& data, int index) {
  auto row = createView<buildCreateSingle>();
  // The callback is set only now: for a queue that has already ended, `initData` would call it, and
  // it rebuilds the rows, endlessly.
  row->initData(Table{{"singleType", type}, {"singleData", data}, {"index", index}});
  row->setBtnCallBcak(own([this](const BuildCondition& record) { scrollSingleCallBack(record); }));
  // The anchor is the middle of the top edge, so a row's y is its upper border. `placeList` and
  // `gameGuide_getTarget` calculate with this.
  row.node()->setAnchor(0.5, 1);
  scroll_->addChild(row.node());
  // `rows_` keeps the order of creation, which starts with the resources. The place on the screen
  // comes from `index` alone.
  rows_.push_back(row);
  return *row;
}

// Rebuilds all rows from the current build data and derives from them the obstacle, the missing
// badges, the price and the state of the buttons. Handles to earlier rows must not be used after
// this call.
void buildCreateInfoPanel::initScroll() {
  // The old size and scroll position must be read before the rows go, so that `placeList` can
  // restore the position. A list that fitted completely has no position worth keeping and counts
  // as 0.
  const double innerBefore = scroll_->innerSize().height;
  const double percentBefore = scroll_->height() >= innerBefore ? 0 : scroll_->percent();
  for (const Handle<buildCreateSingle>& row : rows_) row.node()->removeFromParent();
  rows_.clear();
  // The loops below only ever record obstacles, so the results of the previous run must be cleared
  // first.
  buildType_ = CAN_BUILD;
  needWarBadgeBuy_ = 0;
  needWarBadgeID_ = gBadgeItemID::COMMON_BADGE_ID;
  needWarBadgeType_ = gBadgeExchangeType::COMMON_BADGE_TYPE;

  const BuildData& data = tableBuildInfo_.buildData;
  const Table queues = screenQueueList(), needed = data._retPreCond(), badges = data._retCostWEs(),
              tools = data._retCostTools(), resources = data._retCostRes();
  // Without a value there is no such condition and no row; false means that the condition exists
  // but is unmet.
  const std::optional<bool> task = data._canUpgradeToWar();
  // Positions from top to bottom: queues, task, required buildings, badges, tools, resources. With
  // 1 queue, a task, 2 buildings, no badges, 1 tool and 3 resources, the groups start at 0, 1, 2,
  // 4, 4 and 5, and there are 8 rows.
  const int taskAt = queues.size(), neededAt = taskAt + (task ? 1 : 0),
            badgesAt = neededAt + needed.size(), toolsAt = badgesAt + badges.size(),
            resourcesAt = toolsAt + tools.size();
  // The two flags differ on purpose: a shortage that the player can still make up clears only the
  // first, while one that rules out the work for now also switches the buttons off.
  bool areAllMet = true, areButtonsOn = true;

  // Each group of rows with an unmet condition overwrites `buildType_`. The lowest group is added
  // first, so that the uppermost unmet condition counts.
  for (int i = 0; i < resources.size(); ++i) {
    // The tables count from 1, the rows from 0.
    const Value entry = resources[i + 1];
    buildCreateSingle& row = addRow(BUILD_CONDITION_TYPE_RES, entry.table(), resourcesAt + i);
    // On a lucky day, `luckOpen` is called for met resources too, so it must stay before the
    // check. A covered shortage doesn't set `CANT_BY_RES`, though it still counts against
    // `isEnough_`.
    const bool isCovered = luckyDayIsOpen_ && row.luckOpen(true);
    if (isMet(entry)) continue;
    areAllMet = false;
    if (isCovered) continue;
    buildType_ = CANT_BY_RES;
    if (kind_->type == BUILD_OPERATE_TYPE::UNLOCK) areButtonsOn = false;
  }
  for (int i = 0; i < tools.size(); ++i) {
    addRow(BUILD_CONDITION_TYPE_TOOL, tools[i + 1].table(), toolsAt + i);
    if (isMet(tools[i + 1])) continue;
    areAllMet = false;
    buildType_ = CANT_BY_TOOL;
  }
  for (int i = 0; i < badges.size(); ++i) {
    const Value entry = badges[i + 1];
    buildCreateSingle& row = addRow(BUILD_CONDITION_TYPE_WE, entry.table(), badgesAt + i);
    if (isMet(entry)) continue;
    areAllMet = false;
    buildType_ = CANT_BY_TOOL;
    // If 50 badges are needed and the player has 30, 20 are missing. If only 15 can still be
    // exchanged, the row is marked and the buttons go off. With several unmet badge rows, these
    // fields describe the last one.
    needWarBadgeBuy_ = entry["toolcount"].integer() - entry["curcount"].integer();
    needWarBadgeID_ = entry["toolid"];
    needWarBadgeType_ = badgeExchangeCtrl::kindOf(needWarBadgeID_);
    if (needWarBadgeBuy_ <= module<badgeExchangeCtrl>().getLeftCanBuyNum(needWarBadgeType_))
      continue;
    row.setMaxWarBadge();
    areButtonsOn = false;
  }
  // Queue rows don't touch the two flags: `isEnough_` can be true while the builders are busy.
  // Only `judgeBuilders` turns a busy builder into an obstacle.
  for (int i = 0; i < queues.size(); ++i)
    addRow(BUILD_CONDITION_TYPE_TIME, queues[i + 1].table(), i);
  // Must run after the resources, tools and badges, whose result it may overwrite, and before the
  // required buildings, which take precedence over it.
  judgeBuilders();
  if (task) {
    addRow(BUILD_CONDITION_TYPE_WANGTUBAYE, {{"isreach", *task}}, taskAt);
    // An unmet task blocks the buttons but leaves `buildType_` as it is.
    if (!*task) areAllMet = areButtonsOn = false;
  }
  for (int i = 0; i < needed.size(); ++i) {
    addRow(BUILD_CONDITION_TYPE_BUILD, needed[i + 1].table(), neededAt + i);
    if (isMet(needed[i + 1])) continue;
    areAllMet = areButtonsOn = false;
    buildType_ = CANT_BY_BUILD;
  }

  isEnough_ = areAllMet;
  showPrice();
  setBuildBtnTouchEnable(areButtonsOn);
  placeList(resourcesAt + resources.size(), innerBefore, percentBefore);
}

// Sizes the list to the screen, places the rows and restores the scroll position. It needs the
// finished `rows_`, so `initScroll` calls it last.
void buildCreateInfoPanel::placeList(int rowCount, double innerBefore, double percentBefore) {
  const double screen = Stage::get().display().height, inner = rowCount * kRow;
  const int fewest = screen < 960 ? 2 : 3;
  const double least = rowCount <= fewest ? fewest * kRow : (fewest + 0.5) * kRow;
  // Example: with a screen height of 1136, a `listHeight_` of 200 and 10 rows, 376 of 400 are
  // visible and the list scrolls; 5 rows need 200 and fit. Above `fewest` rows, `least` is half a
  // row below the content's height, so the view never exceeds the content.
  const double view =
      rowCount <= fewest ? inner : std::max(least, std::min(screen - 960 + listHeight_, inner));
  const double width = scroll_->width();
  scroll_->setVisible(true);
  scrollBg_->setVisible(true);
  scroll_->setSize(width, view);
  scroll_->setInnerSize({width, inner});
  // Rows hang from the top while y grows upwards: in a content height of 320, the row with index 2
  // gets y = 240.
  for (const Handle<buildCreateSingle>& row : rows_)
    row.node()->setPosition(width / 2, scroll_->innerSize().height - kRow * row->record().index());
  const bool scrolls = view < inner;
  scroll_->setBounces(scrolls);
  scroll_->setTouchEnabled(scrolls);
  // The background doesn't shrink with a very short list: one row on a tall screen needs 40 + 12 =
  // 52 but gets 120.
  scrollBg_->setSize(scrollBg_->width(), std::max(view + kOver + kUnder, least));
  // The old percentage only means the same place if the content is as high as before. If the
  // number of rows has changed, the list starts at the top.
  if (innerBefore == scroll_->innerSize().height && scrolls) {
    scroll_->jumpToPercent(percentBefore);
  } else {
    scroll_->jumpToTop();
  }
}

void buildCreateInfoPanel::reloadScroll() {
  initScroll();
  // The number of rows, and with it the height of the list, may have changed, so the rest of the
  // panel must be arranged again.
  layoutAll();
}

// ---- the guide

void buildCreateInfoPanel::removeGuideFinger() {
  // Undoes what `gameGuide_getTarget` did to a button. Which row it chose isn't remembered, so all
  // rows are reset.
  for (const Handle<buildCreateSingle>& row : rows_) {
    Button& jump = row->btnJump();
    mildGuideManager::deleteRunEffect(jump);
    jump.setGroupID(0);
    jump.setGroupsChildren(false);
  }
}

Node* buildCreateInfoPanel::gameGuide_getTarget(std::string_view name, const Table& parameters) {
  if (name != "Button_up_mild_guide") return node().find(name);
  // The search follows the order of creation, so an unmet resource is found before an unmet
  // building, although it stands lower in the list.
  auto unmet = std::ranges::find_if(rows_, [](const auto& row) { return !row->getIsMet(); });
  if (isEnough_ || unmet == rows_.end()) return up_.get();
  const double inner = scroll_->innerSize().height, view = scroll_->height();
  // Distance from the top of the content to the middle of the row. For index 5 of 8 rows, y is 120
  // and the distance 320 - 120 + 20 = 220; in a view of 140 the offset becomes 150, within the
  // limits 0 and 180.
  const double middle = inner - (*unmet).node()->y() + kRow / 2;
  scroll_->setOffset({0, std::clamp(middle - view / 2, 0.0, std::max(0.0, inner - view))});
  Button& jump = (*unmet)->btnJump();
  jump.setGroupID(kGuideGroup);
  jump.setGroupsChildren(true);
  return &jump;
}

// Relies on the rows that `initScroll` has made; without rows it returns true. It returns false at
// once, without waiting for the player's answer to the box.
bool buildCreateInfoPanel::doCheckAreaUnlockGuide() {
  auto unmet = std::ranges::find_if(rows_, [](const auto& row) { return !row->getIsMet(); });
  if (unmet == rows_.end()) return true;
  const Value resid = (*unmet)->getResId();
  VornDShowMsgBox(i18n("common_text_565"), i18n("common_text_054"), i18n("common_text_185"),
                  onYes([resid] { openPanel("resourceBuyView", {resid}); }));
  return false;
}

// ---- the rows' buttons

// Returns the costs in resources, with today's discount.
Table buildCreateInfoPanel::costList() const {
  Table costs;
  for (const Value& entry : tableBuildInfo_.buildData._retCostRes().values()) {
    // The discount goes into a copy. Written into the build data's own entry, it would be applied
    // again at the next call.
    Table cost = entry.table().copy();
    if (luckyDayIsOpen_)
      cost.set("rescount", module<luckyDayActivityCtrl>().getResultCost(
                               cost["resid"], cost["rescount"].num(),
                               gLuckyDayActivityEffectType::BUILD_UPGRADE));
    costs.push(cost);
  }
  return costs;
}

void buildCreateInfoPanel::resCallback(const Table& data) {
  openPanel("resourceBuyView", {data["costRes"]["id"], costList()});
}

void buildCreateInfoPanel::scrollSingleCallBack(const BuildCondition& record) {
  // Comes first, because the actions below may rebuild the rows or fill the panel with another
  // building.
  removeGuideFinger();
  const Table data = record.singleData();
  switch (record.singleType()) {
    case BUILD_CONDITION_TYPE_TIME:
      return speedUpQueue(data);
    case BUILD_CONDITION_TYPE_BUILD:
      return goToBuilding(data["bid"]);
    case BUILD_CONDITION_TYPE_RES:
      openPanel("resourceBuyView", {data["resid"], costList()});
      return;
    case BUILD_CONDITION_TYPE_TOOL:
      return buyItem(data);
    case BUILD_CONDITION_TYPE_WE:
      return buyBadges(record);
    case BUILD_CONDITION_TYPE_WANGTUBAYE:
      openPanel("wangtubayeView");
  }
}

void buildCreateInfoPanel::speedUpQueue(const Queue& queue) {
  // The queue may have ended while its row was still shown. Then there is nothing to speed up, and
  // the rebuilt list drops the outdated state.
  if (queue.getRemainTime() <= 0) return reloadScroll();
  backpackCtrl& bag = module<backpackCtrl>();
  // Items for building work in general and items for this type of queue both count. Only without
  // either does the player get the box that asks directly.
  if (bag.getSpeedUpItemList(gAbbrSpeedUpType::BUILD_UPGRADE).size() > 0 ||
      bag.getSpeedUpItemList(queue.qtype()).size() > 0) {
    VornDPlaySound();
    openPanel("commonSpeedUpByItemBox", {queue.qtype()});
    return;
  }
  VornDShowSpeedUpBox(queue.table, own([this](int answer) {
                        if (answer == MSGBOX_CALLBACK_SPEEDUP) reloadScroll();
                      }));
}

void buildCreateInfoPanel::goToBuilding(BuildingId bid) {
  const BuildTarget target = buildTargetOf(bid);
  curBuildIndex_ = target.index;
  // Must be sent before `initUpgradeData`, while `tableBuildInfo_` still holds the slot of the
  // current work.
  VornDSendMessage("MESSAGE_MAINCITYVIEW_REMOVE_BUILD_PREVIEW_NEW",
                   {{"index", tableBuildInfo_.buildIndex}});
  if (!target.canBeUpgraded) {
    isSkip_ = false;
    // A building that already stands, or a free slot for it, gives the camera a goal. Without
    // either, the player only gets a notice.
    const bool hasPlace = target.entity || module<cityBuildMgr>().hasUnUsedSlots(bid);
    // Keeps the panel alive until this function ends, because the camera may only move after the
    // panel has closed.
    const Ref<Node> kept(&node());
    VornDRemoveAllPrePanelFromManager(this);
    if (!hasPlace) return msgNotice::notice(i18n("common_text_4364"));
    return VornDSendMessage("MESSAGE_MAINCITYVIEW_OFFSET_BUILD_TIP_HAND",
                            {{"offsetType", MAINCITYVIEW_OFFSET_TYPE_BUILD_TIP_HAND},
                             {"bid", bid},
                             {"isRecover", true}});
  }
  // The same panel now shows the upgrade of the required building, and the city is to stay there
  // when the panel closes.
  isSkip_ = true;
  initUpgradeData(
      {{"bid", bid}, {"iid", target.iid}, {"buildEntity", target.entity}, {"index", target.index}});
  VornDSendMessage("MESSAGE_MAINCITYVIEW_OFFSET_BUILD",
                   {{"noScaleDuration", true},
                    {"noOffsetDuration", true},
                    {"offsetType", MAINCITYVIEW_OFFSET_TYPE_BUILD},
                    {"buildIndex", target.index},
                    {"scale", target.zoom}});
}

void buildCreateInfoPanel::buyItem(const Table& item) {
  const int id = item["toolid"].integer();
  // Only these two items have a purchase view here; for others the button does nothing.
  if (id != kWarBugle && id != kGoldenArrow) return;
  openPanel("propBuyView", {id == kWarBugle ? gItemType::WAR_BUGLE : gItemType::GOLDEN_ARROW,
                            Table{{"itemID", id}, {"needCount", item["toolcount"]}}});
}

void buildCreateInfoPanel::buyBadges(const BuildCondition& record) {
  // `initScroll` marks a row this way if more badges are missing than can still be exchanged, so
  // the player is told the limit instead of being sent to the exchange.
  if (record.maxWarBadge()) {
    const int most = module<badgeExchangeCtrl>().getMostLimit(needWarBadgeType_);
    VornDShowMsgTip(i18n("common_text_1947", {{"max", most}}));
    return;
  }
  const Value badge = record.singleData()["toolid"];
  // If the screen for exchanging badges isn't built, the player sees other sources of badges.
  if (!ViewClass::find("badgeBourseView"))
    return VornDShowSourceView(badge, record.singleData()["toolcount"]);
  const bool isCommon = badge == gBadgeItemID::COMMON_BADGE_ID;
  auto exchange = VornDCreatePanel("badgeBourseView");
  // The kind of badge is selected before the panel is shown, so that it opens on the one that the
  // row requires.
  exchange->call(isCommon ? "changeNormalSelect" : "changeSeniorSelect");
  exchange->show();
}
