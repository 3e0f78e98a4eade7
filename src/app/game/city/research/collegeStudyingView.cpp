#include "app/game/city/research/collegeStudyingView.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/city/technologyDef.h"
#include "app/game/city/research/researchQueue.h"
#include "app/state/city/collegeDesRead.h"
#include "app/state/city/technologyCtrl.h"
#include "engine/scene/action.h"

VIEW_CLASS(collegeStudyingView);
VIEW_OPERATION(collegeStudyingView, jumpToTechnologyByID);
VIEW_SAMPLE(collegeStudyingView, [] { return Args{TECHNOLOGY_ATTR::military}; });
VIEW_PHASE(collegeStudyingView, resource, [] { return Args{TECHNOLOGY_ATTR::resource}; });
VIEW_PHASE(collegeStudyingView, cityDevelop, [] { return Args{TECHNOLOGY_ATTR::cityDevelop}; });
VIEW_PHASE(collegeStudyingView, anchor, [] { return Args{TECHNOLOGY_ATTR::anchor}; });
VIEW_PHASE(collegeStudyingView, special, [] { return Args{TECHNOLOGY_ATTR::special}; });
VIEW_PHASE(collegeStudyingView, soldier, [] { return Args{TECHNOLOGY_ATTR::soldier}; });
VIEW_PHASE(collegeStudyingView, leader, [] { return Args{TECHNOLOGY_ATTR::leader}; });
VIEW_PHASE(collegeStudyingView, hero, [] { return Args{TECHNOLOGY_ATTR::hero}; });
VIEW_PHASE(collegeStudyingView, advancedMilitary,
           [] { return Args{TECHNOLOGY_ATTR::advancedMilitary}; });

namespace {

constexpr double kHidden = -100, kSlideSeconds = 1.5, kTreeTop = 860;

struct Category {
  std::string_view type;
  const char *tree, *title;
};
constexpr Category kCategories[] = {
    {TECHNOLOGY_ATTR::military, "collegeWarScrollView", "common_text_045"},
    {TECHNOLOGY_ATTR::cityDevelop, "collegeDevelopScrollView", "common_text_331"},
    {TECHNOLOGY_ATTR::anchor, "collegeDefScrollView", "common_text_332"},
    {TECHNOLOGY_ATTR::resource, "collegeResScrollView", "common_text_123"},
    {TECHNOLOGY_ATTR::special, "collegeSpecialScrollView", "common_text_1962"},
    {TECHNOLOGY_ATTR::soldier, "collegeSoldierScrollView", "rechare_activename_662"},
    {TECHNOLOGY_ATTR::leader, "collegeCommanderScrollView", "common_text_4055"},
    {TECHNOLOGY_ATTR::hero, "collegeHeroScrollView", "hero_button_01"},
    {TECHNOLOGY_ATTR::advancedMilitary, "collegeAdvancedMilitaryScrollView", "advancedMilitary"},
};

}  // namespace

void collegeStudyingView::ctor(const Args&) {
  statusY_ = status_->y();
  status_->setVisible(false);
  bindClick(*speed_, [this] { btnSpeed(); });
  showStatus();
}

void collegeStudyingView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_UPDATE_TECHNOLOGY", [this](const Table&) { showStatus(); });
}

void collegeStudyingView::initData(const Args& data) {
  const std::string type = data[0].text();
  const auto found = std::ranges::find(kCategories, type, &Category::type);
  if (found == std::end(kCategories)) return;
  tree_ = VornDCreatePanelByFixName(found->tree).as<collegeScrollView>();
  if (tree_.get()) {
    tree_->initData(Args{type});
    placeTree();
  }
  showTitle(*this, i18n(found->title));
}

void collegeStudyingView::placeTree() {
  tree_.node()->setAnchor(VornDFAP(1, 1));
  tree_.node()->setPosition(VornDFPosX(node().width()), kTreeTop);
  node().at("Top_Node").addChild(tree_.node(), 0);
}

void collegeStudyingView::jumpToTechnologyByID(TechnologyId tid) {
  if (tree_.get()) tree_->jumpToTechnologyByID(tid);
}

Node* collegeStudyingView::gameGuide_getTarget(std::string_view itemName, const Table& parameters) {
  if (itemName != "collegeScrollSingle") return node().find(itemName);
  researchTreeSingle* single =
      tree_.get() ? tree_->getCollegeSingleById(parameters["tid"].integer()) : nullptr;
  return single ? &single->btnBg() : nullptr;
}

// ---- the strip with the running research

void collegeStudyingView::showStatus() {
  if (timer_) VornDManagerRemoveTimer(this, std::exchange(timer_, 0));
  const auto studied = module<technologyCtrl>().studyingTechnology().technology;
  status_->setVisible(studied.has_value());
  if (!studied) {
    status_->stopActions();
    isMoving_ = false;
    return status_->setY(statusY_ + kHidden);
  }
  if (!isMoving_) moveStatus();
  status_->at("Sprite_Tech_Icon").showFrame(collegeDesRead::getIcon(studied->technologyID()));
  timer_ = VorndCreateTimer(this, [this](double) { tick(); });
  tick();
}

void collegeStudyingView::moveStatus() {
  isMoving_ = true;
  const auto place = [this](double away) { status_->setY(statusY_ + kHidden * away); };
  place(1);
  status_->run(sequence({tween(kSlideSeconds, 1, 0, place).eased(curve::quadEaseOut),
                         [this] { isMoving_ = false; }}));
}

void collegeStudyingView::showButton(const char* picture, const std::string& title) {
  speed_->setImages(picture);
  speed_->setTitle(title);
}

void collegeStudyingView::tick() {
  const std::optional<Queue> queue = researchQueue::running();
  if (!queue) return;
  time_->setText(
      i18n("common_text_766", {{"time", VornDConvertSecondToString(queue->getRemainTime())}}));
  bar_->setPercent(researchQueue::percentDone(*queue));
  isFree_ = researchQueue::isFree(*queue);
  if (isFree_) return showButton("zym_common_btn_claim_long.png", i18n("common_text_049"));
  const researchQueue::Offer offer = researchQueue::offer(*queue);
  showButton(offer.picture, offer.title);
}

void collegeStudyingView::btnSpeed() {
  if (isFree_) return researchQueue::finishFree();
  if (const std::optional<Queue> queue = researchQueue::running())
    researchQueue::takeOffer(
        *queue, [this](const researchQueue::Offer& next) { showButton(next.picture, next.title); });
}
