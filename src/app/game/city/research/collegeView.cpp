#include "app/game/city/research/collegeView.h"

#include <algorithm>
#include <cmath>

#include "app/common/dialogs/msgBox.h"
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
#include "app/common/panels/panelTitle.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/guideDef.h"
#include "app/constdef/city/technologyDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/costs/priceColors.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/game/city/research/researchQueue.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/collegeDesRead.h"
#include "app/state/city/technologyCtrl.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"
#include "engine/scene/secondTap.h"

VIEW_CLASS(collegeView);
VIEW_SAMPLE(collegeView, [] { return Args{}; });
VIEW_PHASE(collegeView, idle, [] {
  module<queueCtrl>().cancelQueueReq(gQueueTypeDef::technology_upgrade_queue);
  return Args{};
});
VIEW_PHASE(collegeView, luckyDay, [] {
  module<luckyDayActivityCtrl>().setEffect(gLuckyDayActivityEffectType::TECHNOLOGY_RESEARCH);
  return Args{};
});

namespace {

constexpr int kMostButtons = 8, kTopLevel = 30, kGuidedButton = 4;
constexpr double kTallScreen = 1140, kGap = 5, kValueGap = 10;
constexpr double kFirstRow = 198, kSecondRow = 48;  // y of the recommended technologies

constexpr std::string_view kOrder[] = {TECHNOLOGY_ATTR::hero,
                                       TECHNOLOGY_ATTR::resource,
                                       TECHNOLOGY_ATTR::cityDevelop,
                                       TECHNOLOGY_ATTR::anchor,
                                       TECHNOLOGY_ATTR::military,
                                       TECHNOLOGY_ATTR::special,
                                       TECHNOLOGY_ATTR::advancedMilitary};

std::string outOf(int level, int most) {
  return std::to_string(level) + "/" + std::to_string(most);
}

}  // namespace

std::span<const std::string_view> collegeView::order() const { return kOrder; }

void collegeView::ctor(const Args&) {
  studyingNowX_ = studyingNow_->x();
  bindClick(*studyingNow_, [this] { btnStudyingNow(); });
  bindClick(*speedUp_, [this] { btnSpeedUp(); });
  // The buttons are placed relative to the upper edge of the scrolled content, whatever the height
  // of the screen.
  node().at("Node_categories").setY(scroll_->innerSize().height);
  for (Node* button : VornDGetChildsArrayByName(
           &node(), "CCS_collegeMainSingle_",
           {.count = std::min(kMostButtons, int(order().size())), .isShown = true}))
    tableBtn_.push_back(createView<collegeMainSingle>(button));
  luckyDes_->setVisible(false);
  Node& first = node().at("Panel_ItemR1");
  Node* second = first.parent()->add(first.clone());
  second->setName("Panel_ItemR2");
  second->setY(kSecondRow);
  initUI();
  UIFit();
  initData({});
  updateLuckyDay();
  VornDCreatAnimation("collegeView", &node());
}

void collegeView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_UPDATE_TECHNOLOGY", [this](const Table&) { initData({}); });
  VornDAddMessage(this, "MESSAGE_SERVER_LUCKY_DAY_UPDATE",
                  [this](const Table&) { updateLuckyDay(); });
}

void collegeView::onEnterPanel() {
  VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE", {{"guideModule", gGuideModule::TECH_GUIDE}});
  VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE_ZYM",
                   {{"step", gGuideModuleStepCfg_zym::TECH_GUIDE}});
}

void collegeView::initData(const Args&) {
  showCollege();
  for (std::size_t i = 0; i < tableBtn_.size(); ++i) {
    tableBtn_[i]->initData(order()[i]);
    tableBtn_[i]->initScroll(scroll_.get());
  }
  showResearch();
}

void collegeView::showCollege() {
  const int level = gGetBuildLv(BUILDID::COLLEGE),
            warLv = buildLogic::transformBuildLvToWarLv(level);
  const std::string name = buildDescribeRead::getName(BUILDID::COLLEGE);
  showTitle(*this, warLv > 0 ? i18n("common_text_1957", {{"build", name}, {"lv", warLv}})
                             : i18n("common_text_334",
                                    {{"name", name}, {"lv", std::min(level, kTopLevel)}}));
}

// ---- the running research, or the recommended technologies

void collegeView::showResearch() {
  if (timer_) VornDManagerRemoveTimer(this, std::exchange(timer_, 0));
  const technologyCtrl::Studying studying = module<technologyCtrl>().studyingTechnology();
  studied_ = studying.technology ? studying.technology->technologyID() : 0;
  type_ = studying.category;
  for (const Handle<collegeMainSingle>& button : tableBtn_)
    button->setEffectVisible(studied_ && button->type() == type_);
  for (const char* part : {"FLIP_sprite_15", "FLIP_sprite_16", "Panel_Researching"})
    node().at(part).setVisible(studied_);
  node().at("Top_EF").setVisible(studied_ && node().height() > kTallScreen);
  panelRecommend_->setVisible(!studied_);
  studied_ ? showStudied() : showRecommended();
}

void collegeView::showStudied() {
  for (const char* part : {"Image_27", "Text_not_research_tip"}) node().at(part).setVisible(false);
  for (const char* part : {"Text_Recommend_Title", "Image_47"}) node().at(part).setVisible(true);
  const technologyCtrl& research = module<technologyCtrl>();
  const Technology technology = *research.getTechnoDataByID(studied_, type_);
  const TechnologyDetails details =
      research.getTechnologyDetails(studied_, technology.currentLevel(), true);
  Node& panel = *panelResearching_;
  title_->setText(collegeDesRead::getName(studied_));
  setChildText(panel, "Text_Tech_Name", collegeDesRead::getDes(studied_));
  setChildText(panel, "Text_Lv", outOf(technology.currentLevel(), technology.maxLevel()));
  panel.at("Image_Tech_Icon").showFrame(collegeDesRead::getIcon(studied_));
  setChildText(panel, "Text_curValue", details.currentLevelEffect());
  setChildText(panel, "Text_nextValue", details.nextLevelEffect());
  for (const char* effect : {"cur", "next"}) {
    const std::string name = std::string("Text_") + effect;
    VornDAlignNodeArray({&panel.at(name + "Title"), &panel.at(name + "Value")}, VornDFIsRA(),
                        {kValueGap});
  }
  queue_ = researchQueue::running();
  timer_ = VorndCreateTimer(this, [this](double) { tick(); });
  tick();
}

void collegeView::showRecommended() {
  queue_.reset();
  const technologyCtrl::Recommended found = module<technologyCtrl>().getRecommendTechData();
  title_->setText(i18n("recommend_tec_01"));
  Node& second = node().at("Panel_ItemR2");
  updateRcommendTech(node().at("Panel_ItemR1"), found.first, 1);
  updateRcommendTech(second, found.second, 2);
  second.setY(found.first ? kSecondRow : kFirstRow);
  const bool hasAny = found.first || found.second;
  for (const char* part : {"Image_27", "Text_not_research_tip"})
    node().at(part).setVisible(!hasAny);
  for (const char* part : {"Text_Recommend_Title", "Image_47"}) node().at(part).setVisible(hasAny);
}

void collegeView::updateRcommendTech(Node& row, const std::optional<Table>& record, int index) {
  row.setVisible(record.has_value());
  if (!record) return;
  const Table& technology = *record;
  const Value tid = technology["technologyID"], category = technology["technologyTypeKeyStr"];
  const Table type = module<technologyCtrl>().getTechTypeName(technology["technologyType"]);
  setChildText(row, "Text_Tech_Type", i18n(type["title"].text()));
  row.at("FLIP_Image_Banner").showFrame(type["bannerPng"].text());
  row.at("Image_Tech_Icon").showFrame(collegeDesRead::getIcon(tid));
  setChildText(row, "Text_Tech_Name", collegeDesRead::getName(tid));
  setChildText(row, "Text_Tech_Desc", collegeDesRead::getDes(tid));
  setChildText(
      row, "Text_Lv",
      outOf(technology["currentLevel"].integer(), technology["technologyMaxLevel"].integer()));
  // The guide finds the buttons of the rows by their numbers.
  const std::string numbered = "Button_Touch" + std::to_string(index);
  Node* touch = row.find(numbered);
  if (!touch) touch = &row.at("Button_Touch");
  touch->setName(numbered);
  bindClick(*touch, [tid, category] {
    if (isSecondTap()) return;  // the first tap has ended the research that was shown there
    openPanel("collegeDetailsView", {tid, category});
  });
}

// ---- the running research

void collegeView::showOffer(const char* picture, const std::string& title) {
  speedUp_->setImages(picture);
  speedUpText_->setText(title);
}

void collegeView::tick() {
  Text& tip = node().at<Text>("Text_freeTip");
  tip.setMarkup(true);
  tip.setText(researchQueue::freeTip());
  if (!queue_) return;
  const double left = queue_->getRemainTime();
  if (left <= 0 && timer_) VornDManagerRemoveTimer(this, std::exchange(timer_, 0));
  speedUpTime_->setText(VornDConvertSecondToString(left));
  bar_->setPercent(researchQueue::percentDone(*queue_));
  const bool isFree = researchQueue::isFree(*queue_);
  speedUp_->setVisible(!isFree);
  studyingNow_->setX(isFree ? 0 : studyingNowX_);
  if (isFree) {
    showOffer("zym_common_btn_green_long.png", i18n("common_text_049"));
    gold_->setText(i18n("common_text_049"));
    gold_->setTextColor(kGoldEnough);
  } else {
    const double gold = std::floor(
        serviceFunctions::timeConvertToGold(left - module<technologyCtrl>().getFreeSpeedUpTime()));
    gold_->setText(Value(gold).text());
    gold_->setTextColor(VornDEnoughRes(gIDDef::GOLD, gold) ? kGoldEnough : kGoldShort);
    const researchQueue::Offer offer = researchQueue::offer(*queue_);
    showOffer(offer.picture, offer.title);
  }
  VornDToCenterEx({&node().at("Image_speedUp_time"), &*speedUpTime_}, speedUp_->width() / 2,
                  VornDFIsRA(), kGap, true);
  VornDToCenterEx({&node().at("icon_small_gold_4"), &*gold_}, studyingNow_->width() / 2,
                  VornDFIsRA(), kGap, true);
}

void collegeView::btnSpeedUp() {
  if (!queue_) return;
  researchQueue::takeOffer(
      *queue_, [this](const researchQueue::Offer& next) { showOffer(next.picture, next.title); });
}

void collegeView::btnStudyingNow() {
  if (!timer_) return;
  const std::optional<Queue> queue = researchQueue::running();
  if (!queue) return;
  if (researchQueue::isFree(*queue)) return researchQueue::finishFree();
  VornDShowSpeedUpBox(queue->table, {}, i18n("common_text_765"));
}

// ---- the lucky day

void collegeView::updateLuckyDay() {
  if (luckyTimer_) VornDManagerRemoveTimer(this, std::exchange(luckyTimer_, 0));
  const bool isLucky = researchQueue::isLuckyDay();
  luckyDes_->setVisible(isLucky);
  if (!isLucky) return;
  const auto show = [this](double) { luckyDes_->setText(researchQueue::luckyText()); };
  luckyTimer_ = VorndCreateTimer(this, show);
  show(0);
}

// ---- the guide

Node* collegeView::gameGuide_getTarget(std::string_view itemName, const Table& parameters) {
  if (itemName == "collegeMainSingle") {
    const std::string category = collegeDesRead::getType(parameters["tid"]);
    mildGuideManager::setVariate("collegeMainSingle", {{"collegeType", category}});
    for (const Handle<collegeMainSingle>& button : tableBtn_)
      if (button->type() == category) return button->guideTarget();
    return nullptr;
  }
  if (itemName == "CCS_collegeMainSingle_1")
    return &tableBtn_[kGuidedButton - 1].node()->at("Button_study");
  return node().find(itemName);
}
