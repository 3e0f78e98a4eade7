#include "app/game/alliance/allianceBuildings/allianceBuildMainInfoView.h"

#include <algorithm>
#include <cmath>

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/facade/native/userSDKManager.h"
#include "app/game/alliance/allianceBuildings/buildingPicture.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/pictures/sprite.h"

VIEW_CLASS(allianceBuildMainInfoView);
VIEW_SAMPLE(allianceBuildMainInfoView,
            [] { return Args{module<allianceTerritoryAPI>().getAllianceMainBuildingInfo()[1]}; });
VIEW_PHASE(allianceBuildMainInfoView, flag, [] {
  for (const TerritoryBuilding& building : module<allianceTerritoryAPI>().getBuildings())
    if (building.buildingState() == gAllianceBuildingWorldState::dismantle) return Args{building};
  return Args{};
});
VIEW_PHASE(allianceBuildMainInfoView, missing,
           [] { return Args{module<allianceTerritoryAPI>().getAllianceMainBuildingInfo()[2]}; });

namespace World = gAllianceBuildingWorldState;

namespace {

constexpr const char* kAlarm = "#be2828";
constexpr double kGap = 5;
constexpr Size kPicture{380, 280};

bool isPalace(int bid) {
  return bid == gAllianceBuilding::PALACE || bid == gAllianceBuilding::LOW_PALACE;
}
bool isCannon(int bid) {
  return bid == gAllianceBuilding::CANNON || bid == gAllianceBuilding::HEIGHT_CANNON;
}

bool mayRecycle(int bid) {
  if (isPalace(bid)) return allianceDesRead::getOwnRank() == gAllianceRank::R6;
  return module<permissionCtrl>().hasPlayerPermission(isCannon(bid) ? gAPermission::BANDD_CANNON
                                                                    : gAPermission::BANDD_FLAG);
}

std::string question(int bid) {
  if (isPalace(bid)) return i18n("common_text_2998", {{"h", TIME_LIMITED_4_HOURS}});
  return i18n(isCannon(bid) ? "AllianceArea_text_102" : "common_text_3026");
}

}  // namespace

void allianceBuildMainInfoView::ctor(const Args&) {
  bindClick(*recycle_, [this] { askToRecycle(); });
  bindClick(node().at("Button_help"),
            [] { userSDKManager::showSingleFAQ(userSDKManager::FAQSingleType::ALLIANCE_BUILD); });
  fit();
}

void allianceBuildMainInfoView::fit() { about_->setBounces(false); }

void allianceBuildMainInfoView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIANCE_BUILDING_CHANGE", [this](const Table& message) {
    if (entry_.table.isEmpty() || message["bid"].num() != entry_.bid() ||
        message["id"].num() != entry_.id().num())
      return;
    if (message["notifyType"] == "destroy") return closePanel();
    initData(Args{entry_});
  });
}

void allianceBuildMainInfoView::initData(const Args& data) {
  entry_ = data[0];
  entry_.update();
  state_ = entry_.buildingState();
  speed_ = entry_.buildSpeed();
  stop();
  time_->setVisible(false);
  const int bid = entry_.bid();
  showTitle(*this, allianceDesRead::getBuildName(bid));
  Text& about = about_->inner().at<Text>("Text_des");
  about.setText(allianceDesRead::getBuildDes(bid));
  const double height = std::max(about_->height(), VornDGetAutoHeightLabelNew(about));
  about_->setInnerSize({about_->width(), height});
  about.setY(height);
  about_->jumpToTop();
  showBuildingPicture(node().at<Sprite>("Sprite_build"), worldMapDefine::getAllianceBuildModel(bid),
                      kPicture);
  flag_->removeAllChildren();
  const bool isFlag = bid == gAllianceBuilding::FLAG;
  flag_->setVisible(isFlag);
  if (isFlag) showFlag();
  if (state_ == World::NONE) {
    showMissing();
  } else {
    showStanding();
  }
}

void allianceBuildMainInfoView::showFlag() {
  allianceDesRead::getFlagWithParticle(0, Ref<Node>(&*flag_));
}

void allianceBuildMainInfoView::stop() {
  if (timer_) node().cancel(std::exchange(timer_, 0));
}

void allianceBuildMainInfoView::showStatus(const char* key, std::optional<double> points,
                                           std::string color) {
  std::string text = i18n(key);
  if (points) text += " " + thousandsText(*points) + "/" + thousandsText(entry_.HPMax());
  status_->setText(
      VornDWrapHtmlTagByStyle(text, inColor(color.empty() ? statusColor : std::move(color))));
}

void allianceBuildMainInfoView::showTime(const char* caption, double seconds) {
  time_->setVisible(true);
  setChildText(*time_, "Text_timeTitle", *caption ? i18n(caption) : std::string());
  setChildText(*time_, "Text_time", VornDConvertSecondToString(seconds));
  VornDToCenter(&*time_, kGap, VornDFIsRA());
}

// ---- not on the map

void allianceBuildMainInfoView::showMissing() {
  node().at("Text_notice").setVisible(false);
  node().at("Image_state").setVisible(entry_.remainCDTime() > 0);
  recycle_->setTouchEnabled(false);
  recycle_->setBright(false);
  VornDSetButtonGrayTextColor(*recycle_);
  if (entry_.remainCDTime() <= 0) return showStatus("common_text_2992");
  showStatus("common_text_2992", entry_.currentHP(), kAlarm);
  timer_ = node().every(1, [this](double) { tickWait(); });
  tickWait();
}

void allianceBuildMainInfoView::tickWait() {
  entry_.update();
  const double left = entry_.remainCDTime();
  if (entry_.status() != state_ || left <= 0) return initData(Args{entry_});
  showTime("common_text_3000", left);
}

// ---- on the map

void allianceBuildMainInfoView::showStanding() {
  node().at("Image_state").setVisible(true);
  recycle_->setTouchEnabled(true);
  VornDSetButtonGrayTextColor(*recycle_);
  recycle_->setBright(state_ != World::dismantle);
  const double points = entry_.currentHP();
  const char* notice = "union_build_text_02";
  caption_ = "";
  switch (state_) {
    case World::build:
      showStatus(speed_ > 0 ? "union_build_text_06" : "union_build_tips_03", points);
      notice = "union_build_text_10";
      if (speed_ > 0) caption_ = "common_text_1663";
      break;
    case World::dismantle:
      showStatus("union_build_text_03", points);
      notice = "union_build_text_11";
      caption_ = "union_build_title_01";
      break;
    case World::recovering:
      showStatus("union_build_text_05", points);
      notice = "union_build_text_08";
      caption_ = "union_build_title_02";
      break;
    default:
      showStatus(points < entry_.HPMax() ? "union_build_text_12" : "union_build_text_01", points);
  }
  Text& line = node().at<Text>("Text_notice");
  line.setText(i18n(notice));
  line.setVisible(true);
  end_ = speed_ > 0 ? entry_.buildStateTime() : 0;
  if (end_ <= serviceFunctions::systemTime()) return;
  timer_ = node().every(1, [this](double) { tickHP(); });
  tickHP();
}

void allianceBuildMainInfoView::tickHP() {
  const double left = end_ - serviceFunctions::systemTime();
  if (left <= 0) return stop();
  const double points = left * speed_;
  if (state_ == World::dismantle) showStatus("union_build_text_03", std::ceil(points));
  if (state_ == World::build)
    showStatus("union_build_text_06", std::floor(entry_.HPMax() - points));
  if (state_ == World::recovering)
    showStatus("union_build_text_05", std::floor(entry_.HPMax() - points));
  showTime(caption_, left);
}

// ---- pulling the building down

void allianceBuildMainInfoView::askToRecycle() {
  const int bid = entry_.bid();
  if (!mayRecycle(bid)) {
    const std::string tip =
        isPalace(bid) ? i18n("common_text_2997", {{"name", i18n("common_text_526")},
                                                  {"build", allianceDesRead::getBuildName(bid)}})
                      : i18n("notice_0073");
    return void(VornDShowMsgTip(tip));
  }
  if (state_ == World::dismantle) return void(VornDShowMsgTip(i18n("union_build_tips_01")));
  VornDShowMsgBox(question(bid), i18n("common_text_054"), {}, onYes(own([this] {
                    if (state_ == World::dismantle)
                      return void(VornDShowMsgTip(i18n("union_build_tips_01")));
                    module<allianceTerritoryAPI>().demolishAllianceBuilding(entry_.id().integer(),
                                                                            entry_.bid());
                    closePanel();
                  })));
}
