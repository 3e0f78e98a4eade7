/*
 * Builds one page with a 3D model for each outfit stage and keeps the title, arrows, tip and
 * button in step with the selected stage. Stages count from 1 and pages from 0, and their order is
 * reversed in right-to-left layouts, so pageOf and stageOf do all conversions between them. The
 * constructor works out the model's shift and scale before initData creates the pages that use
 * them. Swipes and arrow taps both change the selected stage and end in refreshView, while
 * onReplace stores the choice and hands it to the caller's handler.
 */
#include "app/game/items/companions/beautyWardrobeView.h"

#include <algorithm>

#include "app/common/device/settings.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/game/items/companions/beauty3dScene.h"
#include "app/state/companions/beautyltCtrl.h"
#include "engine/scene/stage.h"
#include "engine/widgets/panel.h"

VIEW_CLASS(beautyWardrobeView);
VIEW_SAMPLE(beautyWardrobeView, [] { return Args{1, 2}; });
VIEW_PHASE(beautyWardrobeView, closed, [] { return Args{3, 1}; });

namespace {

// Must agree with the number of values in eClothStage, as it sets the number of pages and the
// limit of each clamp.
constexpr int maxClothStage = 3;
// The model has its full size on screens of the height `kTallest`, and its smallest size on screens
// that are shorter by `kRange`.
constexpr double kTallest = 1366, kRange = 516;
constexpr double maxOffsetY = 50, maxOffsetScale = 0.3, kFeet = 239;

}  // namespace

// `p` runs from 0 on the tallest screens to 1 on the shortest. A height of 1108 gives (1366 -
// 1108) / 516 = 0.5, so the model stands 25 lower and is drawn at a scale of 0.85. The clamp keeps
// heights outside the range at the two extremes.
void beautyWardrobeView::ctor(const Args&) {
  const double p = std::clamp((kTallest - Stage::get().display().height) / kRange, 0.0, 1.0);
  offsetY_ = p * maxOffsetY;
  offsetScale_ = p * maxOffsetScale;
  bindBtnClose();
  tip_->setMarkup(true);
  pages_->setTurningDistance(50);
  pages_->onTurn([this](int page) {
    curSelectedClothStage_ = stageOf(page);
    refreshView();
  });
  // The left arrow leads to the previous page in both layouts. In right-to-left order that page
  // holds the next higher stage, hence the changed sign.
  bindClick(*left_, [this] { turn(VornDFIsRA() ? 1 : -1); });
  bindClick(*right_, [this] { turn(VornDFIsRA() ? -1 : 1); });
  bindClick(*replace_, [this] { onReplace(); });
}

// Stages 1, 2, 3 lie on pages 0, 1, 2, or on pages 2, 1, 0 in right-to-left layouts. stageOf is
// the exact inverse, and a change to one needs the same change in the other.
int beautyWardrobeView::pageOf(int stage) {
  return VornDFIsRA() ? maxClothStage - stage : stage - 1;
}

int beautyWardrobeView::stageOf(int page) { return VornDFIsRA() ? maxClothStage - page : page + 1; }

// The highest reached stage must be known before the pages are made, because createOneBeautyPanel
// compares each stage with it. An outfit number outside 1 to 3 is clamped to the nearest stage.
void beautyWardrobeView::initData(const Args& data) {
  beautyId_ = data[0];
  beauty_ = module<beautyCtrl>().getBeautyMgr().getBeauty(beautyId_);
  curOldClothStage_ = curSelectedClothStage_ = std::clamp(data[1].integer(), 1, maxClothStage);
  curMaxClothStage_ = beauty_.getCurMaxClothStage();
  for (int page = 0; page < maxClothStage; ++page)
    pages_->addPage(createOneBeautyPanel(stageOf(page)));
  pages_->setCurrentPage(pageOf(curSelectedClothStage_));
  refreshView();
}

// Touch is switched off on both the panel and its 3D scene, so neither handles the player's
// touches itself. The scene is told at init whether the stage is still beyond the companion's
// reach.
Ref<Node> beautyWardrobeView::createOneBeautyPanel(int stage) {
  Ref<Panel> page = make<Panel>(pages_->size());
  page->setTouchEnabled(false);
  Ref<Node> place = make<Node>();
  place->setPosition(page->width() / 2, kFeet - offsetY_);
  page->addChild(place);
  Handle<beauty3dScene> scene = createView<beauty3dScene>(place.get());
  scene->init(stage > curMaxClothStage_);
  scene->setModel(beautyltCtrl::getBeautyModel(beautyId_), stage);
  scene->playAnimation("daiji", true);
  scene->switchTouch(false);
  scene->setModelScale(1 - offsetScale_);
  return page;
}

// Derives everything from the selected stage, so it can be called after any change. The worn
// outfit keeps its button visible but disabled; an outfit not yet reached shows the love it needs
// instead, unless it is the worn one.
void beautyWardrobeView::refreshView() {
  const int stage = curSelectedClothStage_, page = pageOf(stage);
  setChildText(node(), "Text_Title", beauty_.getName());
  left_->setVisible(page > 0);
  right_->setVisible(page < maxClothStage - 1);
  const bool isReached = stage <= curMaxClothStage_, isWorn = stage == curOldClothStage_;
  tip_->setVisible(!isReached);
  if (!isReached)
    tip_->setText(
        i18n_html("beauty_des_15",
                  {{"favor", stage == level_2 ? beauty_.getCloth2Love() : beauty_.getCloth3Love()}},
                  {{"favor", inColor("#F63F3F")}}));
  replace_->setVisible(isWorn || isReached);
  replace_->setTouchEnabled(!isWorn);
  replace_->setBright(!isWorn);
  replace_->setTitle(i18n(isWorn ? "dressup_text_21" : "lucky_bless_button_06"));
}

// At either end the clamp leaves the stage as it was and no scroll starts. Otherwise the new stage
// is stored at once, so a second tap counts from it even while the pages are still moving.
void beautyWardrobeView::turn(int by) {
  const int stage = std::clamp(curSelectedClothStage_ + by, 1, maxClothStage);
  if (stage != curSelectedClothStage_) pages_->scrollToPage(pageOf(stage));
  curSelectedClothStage_ = stage;
  refreshView();
}

// The choice is saved per user under the companion's id before the handler hears of it. The panel
// closes in either case, but an unreached stage is neither saved nor reported.
void beautyWardrobeView::onReplace() {
  if (curSelectedClothStage_ <= curMaxClothStage_) {
    VornDConfigSet("Game:BeautyView:cloth:" + beautyId_.text() + "~integer", curSelectedClothStage_,
                   {.byUID = true});
    handleReplace_(curSelectedClothStage_);
  }
  closePanel();
}
