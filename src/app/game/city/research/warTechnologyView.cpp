#include "app/game/city/research/warTechnologyView.h"

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/city/guideDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/city/technologyDef.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/city/collegeDesRead.h"
#include "app/state/city/technologyCtrl.h"

VIEW_CLASS(warTechnologyView);
VIEW_OPERATION(warTechnologyView, jumpToTechnologyByID);
VIEW_SAMPLE(warTechnologyView, [] { return Args{}; });
VIEW_PHASE(warTechnologyView, researching, [] {
  askModule("queues", "start",
            {gQueueTypeDef::war_tech_research, 9000, Table{{"technologyID", 26002}}});
  askModule("queues", "shorten", {gQueueTypeDef::war_tech_research, 3600});
  return Args{};
});

namespace {

constexpr Rect kInsets{0, 0, 93, 9};
constexpr double kTreeTop = 860;

}  // namespace

void warTechnologyView::ctor(const Args&) {
  isHideCurrentSceneView = true;
  type_ = TECHNOLOGY_ATTR::wartechnology;
  bar_ = extendedChild<commonProgressBar>(*this, "CCS_commonProgressBar_time");
  bar_->setProgressBarCapInsets(kInsets);
  Button& details = node().at<Button>("Button_details");
  details.setTitle(i18n("common_text_059"));
  bindClick(details, [this] { openDetails(); });
  tree_ = VornDCreatePanelByFixName("warTechnologyScrollView").as<warTechnologyScrollView>();
  tree_->initData(Args{type_});
  placeTree();
  showTitle(*this, i18n("common_text_3905"));
  updateStudy();
  uiFit();
}

void warTechnologyView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_UPDATE_TECHNOLOGY", [this](const Table&) { updateStudy(); });
}

void warTechnologyView::onEnterPanel() {
  VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE", {{"guideModule", gGuideModule::WAR_TECH}});
  VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE_ZYM", {{"step", gGuideModuleStepCfg_zym::WAR_TECH}});
}

void warTechnologyView::placeTree() {
  tree_.node()->setAnchor(VornDFAP(1, 1));
  tree_.node()->setPosition(VornDFPosX(node().width()), kTreeTop);
  node().at("Top_Node").addChild(tree_.node(), -1);
}

void warTechnologyView::jumpToTechnologyByID(TechnologyId tid) { tree_->jumpToTechnologyByID(tid); }

Node* warTechnologyView::gameGuide_getTarget(std::string_view itemName, const Table& parameters) {
  if (itemName != "warSingle") return node().find(itemName);
  researchTreeSingle* single = tree_->getCollegeSingleById(parameters["tid"].integer());
  return single ? &single->btnBg() : nullptr;
}

// ---- the research

void warTechnologyView::updateStudy() {
  if (timer_) VornDManagerRemoveTimer(this, std::exchange(timer_, 0));
  const technologyCtrl::Studying studying =
      module<technologyCtrl>().studyingTechnology(gQueueTypeDef::war_tech_research);
  studied_ = studying.technology ? studying.technology->technologyID() : 0;
  type_ = studying.category;
  header_->setVisible(studied_);
  if (!studied_) return;
  queue_ = module<queueCtrl>().queryQueue(gQueueTypeDef::war_tech_research);
  setChildText(node(), "Text_studyName", collegeDesRead::getName(studied_));
  timer_ = VorndCreateTimer(this, [this](double) { openTimeUp(); });
  openTimeUp();
}

void warTechnologyView::openTimeUp() {
  const double left = queue_->getRemainTime(), total = queue_->totaltime();
  setChildText(node(), "Text_time", VornDConvertSecondToString(left));
  bar_->setProgressDate({total, total - left});
  bar_->setProgressText("");
  if (left > 0) return;
  VornDManagerRemoveTimer(this, std::exchange(timer_, 0));
  header_->setVisible(false);
}

void warTechnologyView::openDetails() {
  if (studied_)
    openPanel("collegeDetailsView", {studied_, type_, gQueueTypeDef::war_tech_research});
}
