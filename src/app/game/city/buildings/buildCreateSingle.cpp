#include "app/game/city/buildings/buildCreateSingle.h"

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/language/valueTexts.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/items/resDesRead.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"

namespace {

constexpr Color kMet{0, 190, 30}, kUnmet{255, 0, 0}, kLucky{0, 255, 0};
constexpr double kLuckLine = 616, kRoomOfCountdown = 230, kNeedGap = 10;

}  // namespace

VIEW_CLASS(buildCreateSingle);
VIEW_SAMPLE(buildCreateSingle, [] {
  return Args{Table{{"singleType", BUILD_CONDITION_TYPE_RES},
                    {"singleData", Table{{"resid", 1002}, {"rescount", 12500}, {"isreach", false}}},
                    {"index", 1}}};
});

void buildCreateSingle::initData(const BuildCondition& record) {
  record_ = record;
  if (timer_) VornDManagerRemoveTimer(this, std::exchange(timer_, 0));
  bindClick(*jump_, own([this] { tell(); }));
  needNode_->setVisible(false);
  des_->setVisible(true);
  luckOpen(false);
  isMet_ = record_.singleData()["isreach"].isTrue();
  showMet(isMet_);
  bg_->setVisible(record_.index() % 2 == 1);
  switch (record_.singleType()) {
    case BUILD_CONDITION_TYPE_BUILD:
      return showBuilding();
    case BUILD_CONDITION_TYPE_RES:
      return showResource();
    case BUILD_CONDITION_TYPE_TOOL:
    case BUILD_CONDITION_TYPE_WE:
      return showItem();
    case BUILD_CONDITION_TYPE_TIME:
      return showQueue();
    case BUILD_CONDITION_TYPE_WANGTUBAYE:
      return showTask();
  }
}

void buildCreateSingle::showMet(bool isMet) {
  state_->setFrame(isMet ? "common_choose_right.png" : "common_choose_wrong.png");
  for (Text* text : {&*des_, &*needOrigin_, &*need_}) text->setTextColor(isMet ? kMet : kUnmet);
  const bool hasWay =
      record_.singleType() != BUILD_CONDITION_TYPE_WANGTUBAYE || ViewClass::find("wangtubayeView");
  jump_->setVisible(!isMet && hasWay);
}

void buildCreateSingle::showIcon(const std::string& frame, double height) {
  icon_->setFrame(frame);
  icon_->setScale(height / icon_->height());
}

void buildCreateSingle::showButton(const char* title) { jump_->setTitle(i18n(title)); }

void buildCreateSingle::showBuilding() {
  const Table data = record_.singleData();
  const Value bid = data["bid"];
  const int lv = data["blv"].integer();
  const std::string name = buildDescribeRead::getName(bid);
  const bool isWonder = bid == BUILDID::MIRACLE && lv == CASTLE_MAXLV_NOWAR;
  showIcon(buildDescribeRead::getIcon(bid), 50);
  if (data["reason"] == "lock" || isWonder) {
    des_->setText(i18n("common_text_4362", {{"building", name}}));
  } else if (const int warLv = buildLogic::transformBuildLvToWarLv(lv); warLv > 0) {
    des_->setText(i18n("common_text_1957", {{"build", name}, {"lv", warLv}}));
  } else {
    des_->setText(i18n("common_text_334", {{"name", name}, {"lv", lv}}));
  }
  showButton("common_text_382");
}

void buildCreateSingle::showResource() {
  const Table data = record_.singleData();
  showIcon(resDesRead::getIcon(data["resid"]), 40);
  des_->setText(thousandsText(data["rescount"]));
  showButton("common_text_337");

  Value before = data["_rescountWithoutLuckyBless"];
  if (before.isNothing() || before == data["rescount"]) before = data["_rescountWithoutGuard"];
  if (before.isNothing()) return;
  des_->setVisible(false);
  needNode_->setVisible(true);
  needOrigin_->setText(thousandsText(before));
  need_->setText(thousandsText(data["rescount"]));
  redLine_->setSize(needOrigin_->width(), 3);
  redLine_->setPosition(needOrigin_->position());
  VornDAlignNodeArray({needOrigin_.get(), need_.get()}, VornDFIsRA(), {kNeedGap});
}

void buildCreateSingle::showItem() {
  const Table data = record_.singleData();
  showIcon(itemDesRead::getIcon(data["toolid"]), 40);
  des_->setText(itemDesRead::getName(data["toolid"]) + "   " + data["curcount"].text() + "/" +
                data["toolcount"].text());
  showButton("common_text_337");
}

void buildCreateSingle::showTask() {
  showIcon("icon_building_serverquest.png", 40);
  des_->setText(i18n("Empiretask_text_38", {{"taskname", i18n("Empiretask_name_25")}}));
  showButton("common_text_382");
}

// ---- a busy builder

void buildCreateSingle::showQueue() {
  showIcon("Spring_icon01.png", 50);
  jump_->setImages("common_btn_red_fourth.png");
  jump_->setCapInsets({5, 5, 47, 50});
  showButton("common_text_018");
  timer_ = VorndCreateTimer(this, [this](double) { tick(); });
  tick();
}

void buildCreateSingle::tick() {
  const Queue queue = record_.singleData();
  const Table data = queue.data();
  auto cell = playerCity().getBuildCell(data["bid"], data["iid"]);
  const int state = cell ? cell->info().state() : BUILD_STATE::NORMAL;
  const char* key = state == BUILD_STATE::BUILDING      ? "common_text_753"
                    : state == BUILD_STATE::DEMOLISHING ? "common_text_754"
                                                        : "common_text_755";
  const std::string work = i18n(key, {{"name", buildDescribeRead::getName(data["bid"])}});
  std::string left = VornDConvertSecondToString(queue.getRemainTime());
  des_->setFontSize(20);
  des_->setText(work + " " + left);
  if (des_->width() > kRoomOfCountdown) {
    des_->setFontSize(17);
    // The no-break space keeps the time in one piece if the text needs a second line.
    if (const auto blank = left.find(' '); blank != left.npos) left.replace(blank, 1, "\u00A0");
    des_->setText(work + "  " + left);
  }
  if (queue.getRemainTime() > 0 || !timer_) return;
  VornDManagerRemoveTimer(this, std::exchange(timer_, 0));
  tell();
}

// Calls the callback. It may remove this row from the panel, so `kept` keeps the row alive until
// the callback returns.
void buildCreateSingle::tell() {
  const Ref<Node> kept(&node());
  const auto callBack = callBack_;
  if (callBack) callBack(record_);
}

// ---- called by the panel

bool buildCreateSingle::luckOpen(bool open) {
  luckLine_->setVisible(open);
  luckValue_->setVisible(open);
  if (!open || record_.singleType() != BUILD_CONDITION_TYPE_RES) return true;
  const double amount = module<luckyDayActivityCtrl>().getResultCost(
      getResId(), record_.singleData()["rescount"].num(),
      gLuckyDayActivityEffectType::BUILD_UPGRADE);
  const double width = des_->contentSize().width;
  luckLine_->setScaleX(width / kLuckLine);
  luckValue_->setText(thousandsText(amount));
  luckValue_->setX(VornDFPosX(534 - (width + 60)));
  isMet_ = amount <= playerCity().getResCount(getResId());
  showMet(isMet_);
  luckValue_->setTextColor(isMet_ ? kLucky : kUnmet);
  return isMet_;
}

void buildCreateSingle::setMaxWarBadge() {
  jump_->setBright(false);
  record_.maxWarBadge(true);
}
