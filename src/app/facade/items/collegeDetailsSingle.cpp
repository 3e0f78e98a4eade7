/*
 * Shows one condition of research as a row and offers a button while it is unmet. showCondition()
 * stores the record and its kind, fills the texts for that kind, and starts the timers that the
 * kind needs. Resource rows then judge themselves anew in refreshStock(), on a timer, a message or
 * a lucky-day switch, and updateState() tells the screens when the result no longer agrees with
 * the record. A tap on the button goes to jump(), which picks the remedy by kind.
 */
#include "app/facade/items/collegeDetailsSingle.h"

#include <algorithm>

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/language/valueTexts.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/timeTabs.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/guideTaskDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/technologyDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/city/cityResources.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/facade/items/itemSources.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/collegeDesRead.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/city/technologyCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/items/resDesRead.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"
#include "engine/scene/secondTap.h"

VIEW_CLASS(collegeDetailsSingle, .isPart = true);
VIEW_OPERATION(collegeDetailsSingle, luckOpen);
VIEW_SAMPLE(collegeDetailsSingle, [] {
  return Args{Table{{"bid", BUILDID::COLLEGE}, {"consumeLevel", 20}, {"isContentmented", false}},
              TECHNOLOGY_SINGLE_TYPE::BUILD};
});
VIEW_PHASE(collegeDetailsSingle, resource, [] {
  return Args{Table{{"rid", gIDDef::FOOD},
                    {"consumeResource", 1200000},
                    {"consumeResourceWithoutLuckyBless", 1400000},
                    {"isContentmented", false}},
              TECHNOLOGY_SINGLE_TYPE::RES};
});
VIEW_PHASE(collegeDetailsSingle, busyQueue, [] {
  // The queue has to run before the row is created: isNearlyDone() counts a missing queue as done,
  // and runTimers() would start no countdown.
  askModule("queues", "start",
            {gQueueTypeDef::technology_upgrade_queue, 3600, Table{{"technologyID", 21001}}});
  return Args{Table{{"technologyID", 21001}}, TECHNOLOGY_SINGLE_TYPE::QUEUE};
});

namespace {

using namespace TECHNOLOGY_SINGLE_TYPE;

constexpr double kBuildingHeight = 46, kIconHeight = 50, kHourglassScale = 0.75;
constexpr double kTextWidth = 240, kGap = 4, kLuckyLineLength = 616;

}  // namespace

collegeDetailsSingle::Look collegeDetailsSingle::look() const {
  return {"common_choose_right.png", "common_choose_wrong.png", {175, 175, 175}, {190, 40, 40}};
}

void collegeDetailsSingle::ctor(const Args&) {
  useController = true;
  // These parts belong to some kinds or states only. showMet() brings back the button,
  // showResource() the amounts and the strike, and luckOpen() the lucky line and its text.
  for (Node* later :
       {static_cast<Node*>(&*jump_), static_cast<Node*>(&*need_), static_cast<Node*>(&*needBefore_),
        &*strike_, &*luckyLine_, static_cast<Node*>(&*lucky_)})
    later->setVisible(false);
  // Lets the list around the row receive the touch too, so that it can be scrolled by a drag that
  // begins on the button. Such a drag is no tap, hence the test of isDragged below.
  jump_->setSwallowsTouches(false);
  jump_->onTouch([this](const Touch& touch) {
    if (touch.phase != TouchPhase::Ended || touch.isDragged) return;
    if (!VornDIsNodeVisibleOnScroll(*jump_, scroll_.get(), touch)) return;
    if (isSecondTap()) return;  // the next row may have moved up under the finger
    VornDPlaySound();
    jump();
  });
}

void collegeDetailsSingle::initData(const Args& data) {
  showCondition(data[0].table(), data[1].integer(), data[2],
                data[3].integer(gQueueTypeDef::technology_upgrade_queue));
}

void collegeDetailsSingle::showCondition(const ResearchCondition& data, int type,
                                         const Value& resNeedList, int queueType) {
  // The record, kind and queue are stored first, because the show methods and isNearlyDone() read
  // them from the fields.
  data_ = data;
  type_ = type;
  queueType_ = queueType;
  // Without a table the row keeps the needs it already had.
  if (resNeedList.isTable()) needs_ = resNeedList.table();
  showMet(data_.isContentmented());
  // A resource row in a right-to-left language moves this text away from 0, so a row that is
  // filled again has to start over.
  text_->setX(0);
  switch (type_) {
    case BUILD:
      showBuilding();
      break;
    case TECHNOLOGY:
    case TECHNOLOGY_SPECIAL:
      showTechnology();
      break;
    case QUEUE:
      icon_->showFrame("Spring_icon01.png");
      icon_->setScale(kHourglassScale);
      showQueueButton();
      break;
    case WAR:
      showBadge();
      break;
    case RES:
      showIcon(resDesRead::getIcon(data_.rid()), kIconHeight);
      jump_->setTitle(i18n("common_text_337"));
      break;
  }
  // Runs after the texts are set, since it measures them. A resource row is left out, because
  // refreshStock() limits its width by scaling the whole group of amounts.
  fitTexts();
  if (type_ == RES) showResource();
  runTimers();
}

void collegeDetailsSingle::fitTexts() {
  // The button isn't fitted here, because it fits its title by itself.
  if (type_ != RES) VornDGetAutoHeightLabel(*text_, kTextWidth);
}

// ---- the look

void collegeDetailsSingle::colorTexts(Color color) {
  for (Text* text : {&*text_, &*need_, &*needBefore_}) text->setTextColor(color);
}

// The mark and the button exclude each other: a met condition shows the mark, an unmet one the
// button.
void collegeDetailsSingle::showMet(bool isMet) {
  const Look look = this->look();
  state_->showFrame(isMet ? look.met : look.unmet);
  colorTexts(isMet ? look.metColor : look.unmetColor);
  jump_->setVisible(!isMet);
  state_->setVisible(isMet);
}

// Compares the fresh result with the stored record, which it doesn't change. If the record says
// unmet and the stock has since grown to the amount needed, the message goes out, and again on
// each later call until showCondition() brings a new record. After false, a caller must not touch
// the row any more.
bool collegeDetailsSingle::updateState(bool isMet) {
  showMet(isMet);
  if (isMet == data_.isContentmented()) return true;
  VornDSendMessage("MESSAGE_UPDATE_TECHNOLOGY");
  return false;
}

void collegeDetailsSingle::showIcon(const std::string& frame, double height) {
  icon_->showFrame(frame);
  // Scales by height and keeps the proportions: a picture 92 high in a space of 46 gets 0.5. A
  // height of 0 leaves the scale at 1 and avoids a division by zero.
  icon_->setScale(icon_->height() > 0 ? height / icon_->height() : 1);
}

void collegeDetailsSingle::showBuilding() {
  showIcon(buildDescribeRead::getIcon(data_.bid()), kBuildingHeight);
  const std::string name = buildDescribeRead::getName(data_.bid());
  const int level = data_.consumeLevel(), warLv = buildLogic::transformBuildLvToWarLv(level);
  // A war level of 0 counts for the MIRACLE building only. For the others 0 means that the plain
  // level is shown, and war levels start at 1.
  const bool isWarLv = warLv >= (data_.bid() == BUILDID::MIRACLE ? 0 : 1);
  text_->setText(isWarLv ? i18n("common_text_1957", {{"build", name}, {"lv", warLv}})
                         : i18n("common_text_334", {{"name", name}, {"lv", level}}));
  jump_->setTitle(i18n("common_text_477"));
}

void collegeDetailsSingle::showTechnology() {
  showIcon("icon_building_research.png", kIconHeight);
  const std::string name = collegeDesRead::getName(data_.tid());
  const int level = data_.consumeLevel();
  // Research in the war queue has a text of its own, whose placeholders have other names, so the
  // two parameter lists can't be merged.
  text_->setText(queueType_ == gQueueTypeDef::war_tech_research
                     ? i18n("common_text_3908", {{"name", name}, {"level", level}})
                     : i18n("common_text_336", {{"science", name}, {"lv", level}}));
  jump_->setTitle(i18n("common_text_477"));
}

void collegeDetailsSingle::showBadge() {
  showIcon(itemDesRead::getIcon(data_.rid()), kIconHeight);
  // With 3 badges in hand and 10 needed, the name is followed by "3/10".
  text_->setText(itemDesRead::getName(data_.rid()) + "   " + Value(data_.currentResource()).text() +
                 "/" + Value(data_.consumeResource()).text());
  jump_->setTitle(i18n("common_text_337"));
}

// ---- a busy queue

bool collegeDetailsSingle::isNearlyDone() const {
  const std::optional<Queue> queue = module<queueCtrl>().queryQueue(queueType_);
  // No queue counts as nearly done, as there is nothing left to wait for. The limit itself is
  // included: with 300 free seconds, 300 remaining give true and 301 give false.
  return !queue || queue->getRemainTime() <= module<technologyCtrl>().getFreeSpeedUpTime();
}

void collegeDetailsSingle::showQueueButton() {
  const bool isFree = isNearlyDone();
  // The title and the picture change together, and both must agree with what jump() does, which
  // asks isNearlyDone() again at the tap.
  jump_->setTitle(i18n(isFree ? "common_text_049" : "common_text_018"));
  const char* frame =
      isFree ? "zym_common_btn_claim_small_s.png" : "zym_common_btn_red_small_s.png";
  jump_->setImages(frame, frame, frame);
}

// ---- a resource

void collegeDetailsSingle::showResource() {
  const std::string needed = thousandsText(data_.consumeResource());
  const std::optional<double> before = data_.consumeResourceWithoutLuckyBless();
  // A missing earlier cost, or one equal to the present cost, means no blessing. In the sample,
  // 1400000 differs from 1200000, so the old amount appears struck out.
  const bool isBlessed = before && *before != data_.consumeResource();
  for (Text* amount : {&*need_, &*needBefore_}) amount->setDirectionMark(TextDirectionMark::None);
  need_->setVisible(true);
  // The slash after the stock belongs to whichever amount comes next: to the old amount if there
  // is one, otherwise to this one.
  need_->setText(isBlessed ? " " + needed : leftToRight("/" + needed));
  needBefore_->setVisible(isBlessed);
  strike_->setVisible(isBlessed);
  needBefore_->setText(isBlessed ? leftToRight("/" + thousandsText(*before)) : "");
  // Comes last, because it reads the visibility of needBefore_ and the widths of both amounts.
  refreshStock();
}

double collegeDetailsSingle::luckyCost() const {
  return module<luckyDayActivityCtrl>().getResultCost(
      data_.rid(), data_.consumeResource(), gLuckyDayActivityEffectType::TECHNOLOGY_RESEARCH);
}

// Lays out the whole row again and not just the stock, because a stock with more digits pushes the
// amounts after it along.
void collegeDetailsSingle::refreshStock() {
  constexpr double kStrikeHeight = 3;
  const double stock = gGetResCount(data_.rid());
  text_->setText(thousandsText(stock));
  const bool isBlessed = needBefore_->isVisible();
  NodeArray row{&*text_};
  if (isBlessed) row.push_back(&*needBefore_);
  row.push_back(&*need_);
  Paddings gaps(row.size(), 0);
  // In right-to-left languages, too, the player's stock stands to the left of the amount needed.
  if (VornDFIsRA()) std::ranges::reverse(row);
  // The gap goes to the earlier of the two amounts in either order: index 1 is needBefore_ from
  // left to right, index 0 is need_ in the reversed row.
  if (isBlessed) gaps[VornDFIsRA() ? 0 : 1] = kGap;
  row.front()->setX(0);
  VornDAlignNodeArray(row, VornDFIsRA(), gaps);
  double width = 0;
  for (const Node* amount : row) width += amount->width();
  // Squeezes a row with three amounts into the text's width: 300 becomes 240 with a scale of 0.8.
  // Otherwise the scale returns to 1, which also undoes an earlier squeeze.
  amounts_->setScaleX(isBlessed && width > kTextWidth ? kTextWidth / width : 1);
  if (isBlessed) {
    // The strike takes its width and place from the old amount, so it has to wait until the row is
    // aligned.
    strike_->setSize(needBefore_->width(), kStrikeHeight);
    strike_->setX(needBefore_->x());
  }

  luckyLine_->setX(need_->x());

  // Judges by the regular cost, the one that the record is about. The layout is finished before
  // this, because the row may be gone afterwards.
  if (!updateState(data_.consumeResource() <= stock)) return;
  if (!luckyLine_->isVisible()) return;
  // While the lucky line shows, its cost decides the look, without a message. With a stock of
  // 1000000, a regular cost of 1200000 and a lucky one of 900000, the row first turns unmet above
  // and is then shown as met here, without the button.
  const bool isMet = luckyCost() <= stock;
  jump_->setVisible(!isMet);
  state_->setVisible(isMet);
  state_->showFrame(isMet ? "common_choose_right.png" : "common_choose_wrong.png");
  colorTexts(isMet ? look().metColor : look().unmetColor);
}

double collegeDetailsSingle::luckOpen(bool isOpen) {
  const double cost = isOpen ? luckyCost() : data_.consumeResource();
  luckyLine_->setVisible(isOpen);
  lucky_->setVisible(isOpen);
  if (isOpen) {
    // Stretches the line to the width of the amount: 154 wide gives 154 / 616 = 0.25.
    luckyLine_->setScaleX(need_->width() / kLuckyLineLength);
    lucky_->setText(thousandsText(cost));
    // Changes just the entry of this row's resource. jump() hands the same table to the screen for
    // buying resources.
    for (const Value& need : needs_.values())
      if (need["resid"].num() == data_.rid()) need.table().set("rescount", cost);
  }
  // Needs the line's visibility set above, which tells refreshStock() which cost decides.
  if (type_ == RES) refreshStock();
  return cost;
}

// ---- timers and messages of the row

void collegeDetailsSingle::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_RESOURCE_UPDATE", [this](const Table&) {
    // Food is left out because its row already checks the stock on a timer.
    if (type_ == RES && data_.rid() != gIDDef::FOOD) refreshStock();
  });
}

Tab collegeDetailsSingle::tabMain() {
  // Starts the timers if showCondition() ran before the flow existed.
  return {{"s1", [this](Context&) { runTimers(); }}, {"event", g_t::empty_event}};
}

// Starts the countdown of a row that waits for a queue. The row for food checks the stock every
// second, because food grows all the time without any message.
void collegeDetailsSingle::runTimers() {
  const Ref<Context> flow = c();
  // Without a running flow there is nothing to attach timers to; the first state of tabMain()
  // calls this again.
  if (!flow) return;
  // This runs from both showCondition() and tabMain(), and for each new condition. Ending the old
  // timers first keeps two countdowns from writing to the same text.
  flow->abort("tabTimer");
  flow->abort("tabResTimer");
  if (type_ == RES && data_.rid() == gIDDef::FOOD) {
    flow->call(Tab{{"updateInterval", 1}, {"update", [this](Context&, double) { refreshStock(); }}},
               "tabResTimer");
  }
  const std::optional<Queue> queue =
      type_ == QUEUE ? module<queueCtrl>().queryQueue(queueType_) : std::nullopt;
  if (!queue) return;
  // Reads the remaining time anew on each tick, because allies may shorten it.
  flow->call(VornDTabCountDown(queue->getFinishTime(), *text_,
                               [this, queue = *queue, wasFree = isNearlyDone()](double) mutable {
                                 // The button is redrawn only when the limit is crossed, in either
                                 // direction, not on each tick. Its title changes with it, so the
                                 // texts are fitted again.
                                 if (isNearlyDone() != wasFree) {
                                   wasFree = !wasFree;
                                   showQueueButton();
                                   fitTexts();
                                 }
                                 return i18n(
                                     "common_text_338",
                                     {{"name", collegeDesRead::getName(data_.technologyID())},
                                      {"time", VornDConvertSecondToString(queue.getRemainTime())}});
                               }),
             "tabTimer");
}

// ---- the way to what is missing

void collegeDetailsSingle::jump() {
  using namespace gNewPLayerTaskType;
  switch (type_) {
    case QUEUE: {
      const std::optional<Queue> queue = module<queueCtrl>().queryQueue(queueType_);
      // The queue may have ended since the row was drawn.
      if (!queue) return;
      // The order matters: a free finish comes first, then the general speed-up box if the player
      // owns no speed-up items, and otherwise the box for using them.
      if (isNearlyDone()) {
        module<queueCtrl>().speedUpQueueReq(queue->qtype(), SPEEDUP_TYPE::FREE);
      } else if (module<backpackCtrl>().getSpeedUpItemList().size() == 0) {
        VornDShowSpeedUpBox(queue->table, {}, i18n("common_text_706"));
      } else {
        openPanel("commonSpeedUpByItemBox", {queue->qtype()});
      }
      return;
    }
    case RES:
      openPanel("resourceBuyView", {data_.rid(), needs_});
      return;
    case WAR:
      VornDShowSourceView(data_.rid());
      return;
    case BUILD: {
      const int bid = data_.bid() ? data_.bid() : BUILDID::COLLEGE;
      // A record without a building leads to the college. The level is at least 1, so a building
      // still at level 0 is asked for with 1, and one at level 7 with 7.
      mildGuideManager::starMildByNewPlayerQuestID(
          BUILD_UPGRADE, {{"bid", bid}, {"lv", std::max(1, gGetBuildLv(bid))}});
      return;
    }
    default:
      // Serves both kinds of technology. With isNotExit the errand goes on from the topmost screen
      // on the next tick, so the panel removed right below is gone by then and the errand starts
      // from the screen beneath it.
      mildGuideManager::starMildByNewPlayerQuestID(
          type_ == TECHNOLOGY_SPECIAL ? RESEARCH_TECHNOLOGY_SPECIAL : RESEARCH_TECHNOLOGY,
          {{"technologyId", data_.tid()}, {"isNotExit", true}});
      VornDRemoveTopPanelFromManager();
  }
}
