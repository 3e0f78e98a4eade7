// Introduces the arena, once, and shows the way to it.
#include "app/common/device/settings.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/sound.h"
#include "app/constdef/city/guideTaskDef.h"
#include "app/constdef/city/zym_buildDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/facade/progress/popUpPrompts.h"
#include "app/state/arena/arenaCtrl.h"
#include "app/state/city/cityBase.h"
#include "engine/layout/timeline.h"
#include "engine/widgets/button.h"

namespace {

constexpr const char* kIsOpened = "Game:arenaTipView:isOpened~bool";

// The tip waits for the arena's building, and for the castle level at which the arena opens.
// Players who have already fought there don't get the tip.
const FeatureEntry<PopUpWindow> window(
    {.panel = "arenaTipView", .isDue = [] {
       return !VornDConfigGet(kIsOpened, {.byUID = true}).isTrue() &&
              playerCity().getBuildMaxLv(ZYM_BUILDID::HALL_OF_WAR) > 0 &&
              gGetCastleLv() >= CASTLE_LV8_LIMITED && module<arenaCtrl>().getHistoryMaxRank() == 0;
     }});

}  // namespace

class arenaTipView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    isAddToPopManager = true;
    showTitle(*this, i18n("Trial_new_text_01"));
    Button& go = node().at<Button>("Button_go");
    go.setTitle(i18n("common_text_477"));
    VornDAddNoMoveClick(go, own([this] { goThere(); }));
    VornDConfigSet(kIsOpened, true, {.byUID = true});
    playTimeline(node(), "arenaTipView", {.isLooped = false});
  }

 private:
  void goThere() {
    VornDPlaySound();
    closePanel();
    mildGuideManager::starMildByNewPlayerQuestID(gNewPLayerTaskType::JUMP_TO_BUILDING,
                                                 {{"bid", ZYM_BUILDID::HALL_OF_WAR}});
  }
};

VIEW_CLASS(arenaTipView, .height = 1136);
VIEW_SAMPLE(arenaTipView, [] { return Args{}; });
