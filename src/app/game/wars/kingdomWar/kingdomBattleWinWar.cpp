// The end of a conquest war. Players who fought away from home have to log in again.
#include "app/common/effects/effectNodes.h"
#include "app/common/effects/grayNodes.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/atLogin.h"
#include "app/common/services/sound.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/edition.h"
#include "app/constdef/world/conquestWarDef.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/facade/account/login.h"
#include "app/game/wars/kingdomWar/warResultPicture.h"
#include "app/state/base/soundFileRead.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/overall/gametop.h"
#include "app/state/player/lordInfoCtrl.h"
#include "engine/widgets/button.h"

class kingdomBattleWinWar : public touchBaseView {
 public:
  void ctor(const Args&) override {
    constexpr double kStays = 10;
    node().at("Image_win").showFrame(warResultPicture(true));
    node().at("Image_lost").showFrame(warResultPicture(false));
    bindClick(node().at("Button_price"), [this] { doReLogin(false); });
    setCloseCallBack([this] {
      doReLogin(false);
      return false;
    });
    playFlag();
    VornDCreateDelayTimer(
        this, [this] { doReLogin(true); }, kStays);
  }

  void initData(const Args& isWin) override {
    constexpr int kSound = 106;
    setIsWin(isWin[0].isTrue());
    VornDPlaySound(soundFileRead::getInnerBuildSound(kSound));
  }

  void setIsWin(bool isWin) {
    node().at("Center_Node_logo").setVisible(isWin);
    node().at("Center_Node_logo_0").setVisible(!isWin);
    if (!gzym()) VornDSetGray(&node().at("Top_Flag"), !isWin, true);
  }

 private:
  void playFlag() {
    constexpr int kRepeatsFrom = 150;
    VornDCreatAnimation("kingdomResultFlag", &node().at("FileNode_Flag_Win"));
    Ref<Timeline> opening = VornDCreatAnimation("kingdomBattleWinWar", &node(), false).action;
    if (gzym()) {
      opening->onLastFrame([opening = opening.get()] { opening->play({.from = kRepeatsFrom}); });
      return;
    }
    opening->onEvent("play_particle1", [this] { sparkle("particle_shengji_01.plist", 40); });
    opening->onEvent("play_particle2", [this] { sparkle("particle_renwu_02.plist", 43); });
  }

  void sparkle(const char* effect, double y) {
    node()
        .at("Node_Particle")
        .addChild(VornDCreateEffectNode({{.plist = effect, .pos = {0, y}}},
                                        "effect_map/Heroicsystem_EF/"),
                  -1);
  }

  void doReLogin(bool isTimer) {
    if (module<lordInfoCtrl>().getPlayerBattleGround() == gPlayerBattleGround::CUR_KINGDOM) {
      if (isTimer) closePanel();
      return;
    }
    gametop::Logout();
    VornDShowLoginView();
  }
};

VIEW_CLASS(kingdomBattleWinWar);
VIEW_SAMPLE(kingdomBattleWinWar, [] { return Args{true}; });
VIEW_PHASE(kingdomBattleWinWar, lost, [] { return Args{false}; });

namespace {

// The war's last known state. The result is shown when the state changes from open to finished.
struct KnownWar : PlayerModule {
  int state = module<conquestWarCtrl>().getConquestWarState();
};

const FeatureEntry<AtLogin> result({[](Context&) {
  static const Ref<Object> owner = make<Object>();
  module<KnownWar>();
  VornDAddMessage(
      owner.get(), "MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_REFRESH", [](const Table&) {
        using namespace gConquestWarState;
        const int state = module<conquestWarCtrl>().getConquestWarState();
        const int before = std::exchange(module<KnownWar>().state, state);
        // The panel would log out a player who is on the battlefield of another war.
        if (before == OPENING && state == FINISH && !module<lordInfoCtrl>().isOnWarMap())
          openPanel("kingdomBattleWinWar", {module<conquestWarCtrl>().getIsLastBattleWin()});
      });
}});

}  // namespace
