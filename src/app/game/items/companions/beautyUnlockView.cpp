// Announces a companion who has come to the court. She is shown next to her description.
#include <algorithm>

#include "app/common/dialogs/commonPromptBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/panels/g_fgMgr.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/facade/progress/popUpPrompts.h"
#include "app/game/items/companions/beauty3dScene.h"
#include "app/state/companions/beautyCtrl.h"
#include "app/state/companions/beautyltCtrl.h"
#include "engine/scene/stage.h"
#include "engine/text/text.h"

namespace {

constexpr double kTextX = 400, kTextWidth = 350, kHeightShare = 0.3, kLeastHeight = 400;
constexpr double kModelScale = 0.7;
constexpr double kRibbonWidth = 370, kTitleWidth = 310;

// Announces a companion whom the player doesn't know yet. One level of the castle may bring two
// companions; the second is announced once the player knows the first.
void announceNext() {
  constexpr const char* kPanel = "beautyUnlockView";
  const auto isThis = [](const fgPopWin& window) { return window.name == kPanel; };
  if (module<beautyCtrl>().newBeauty().isNothing() || g_fgMgr::hasTabByCondition(isThis)) return;
  g_fgMgr::add({.name = kPanel, .createFunc = [] {
                  const Value next = module<beautyCtrl>().newBeauty();
                  return next.isNothing() ? Handle<basePanel>() : openPanel(kPanel, {next});
                }});
}

class beautyUnlockView : public commonPromptBox {
 public:
  using commonPromptBox::initData;
  // `data`: a companion's id if the queue of windows opens the view, otherwise the content as for
  // `commonPromptBox`.
  void initData(const Args& data) override {
    if (data[0].isNumber()) return initOtherData(data[0]);
    commonPromptBox::initData(data);
  }

  void initOtherData(CompanionId beautyId) {
    isAddToPopManager = true;
    module<beautyCtrl>().setKnown(beautyId.integer()).then([](const Answer& answer) {
      if (answer.isDone()) announceNext();
    });
    setMaxHeight(std::max(kHeightShare * Stage::get().display().height, kLeastHeight));
    const double x = VornDFPosXForRight(kTextX);
    if (labelMsg && scrollMsg && labelTitle) {
      labelTitle->setX(x);
      touchPanel->at("Image_title").setX(x);
      scrollMsg->setX(x);
      labelMsg->setTextArea({kTextWidth, 0});
    }
    MsgBoxContent content;
    content.msg = beautyltCtrl::getDes(beautyId) + "\n" + beautyltCtrl::getSkillTypeDes(beautyId);
    content.yes = i18n("common_text_204");
    content.data.title = i18n("beauty_des_05", {{"name", beautyltCtrl::getDefaultName(beautyId)}});
    commonPromptBox::initData(content);
    showTitle(*this, labelTitle->text());
    fitTitle();
    showModel(beautyId);
    btnYes->setX(x);
  }

 private:
  // Fits the title between the companion and the close button.
  void fitTitle() {
    Node& ribbon = touchPanel->at("Image_title");
    ribbon.setSize(kRibbonWidth, ribbon.height());
    VornDAutoScaleLabel(labelTitle.get(), kTitleWidth);
  }

  void showModel(CompanionId beautyId) {
    Ref<Node> place = make<Node>();
    Handle<beauty3dScene> scene = createView<beauty3dScene>(place.get());
    scene->init();
    scene->setModel(beautyltCtrl::getBeautyModel(beautyId), 1);
    scene->playAnimation("daiji", true);
    scene->switchTouch(false);
    touchPanel->addChild(place, 2);
    scene->setModelScale(kModelScale);
    const bool isMirrored = VornDFIsRA();
    place->setPosition(isMirrored ? 530 : 130, -40);
    scene->setRotationY(isMirrored ? -35 : 20);
  }
};
VIEW_CLASS(beautyUnlockView, .height = 960);
VIEW_OPERATION(beautyUnlockView, initOtherData);
VIEW_SAMPLE(beautyUnlockView, [] { return Args{3}; });

const FeatureEntry<PopUpWindow> window(
    {.panel = "beautyUnlockView",
     .isDue = [] { return !module<beautyCtrl>().newBeauty().isNothing(); },
     .data = [] { return Args{module<beautyCtrl>().newBeauty()}; }});

}  // namespace
