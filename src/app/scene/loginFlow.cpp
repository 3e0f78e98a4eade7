#include "app/scene/loginFlow.h"

#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/mainSceneBase.h"
#include "app/common/services/gameFlow.h"
#include "app/common/tabMachine/g_t.h"
#include "app/constdef/loginDef.h"
#include "app/facade/purchases/purchaseFlow.h"
#include "app/scene/cityArt.h"
#include "app/state/overall/gametop.h"
#include "engine/pictures/spriteFrames.h"

namespace {

constexpr double kWholeRange = 100;
constexpr double kSecondsToLook = 0.45;  // so that the full bar is seen

void addProgress(int range, double percent) {
  if (MainSceneBase* scene = MainSceneBase::running()) scene->addLoginProgress(range, percent);
}

// The city's pictures, read without holding up the frame. They stay until the game play ends.
const Tab& picturesTab() {
  static const Tab tab{
      // The login's own picture is on the screen first.
      {"s1", [](Context& c) { c.call(g_t::skipFrames(2), "s2"); }},
      {"s3",
       [](Context& c) {
         SpriteFrames::get().loadSheetLater(cityArt::sheet(), {}, [end = c.ending()](bool) {
           addProgress(gLoginRangeTbl::loadImages, kWholeRange);
           end();
         });
       }},
      {"event", g_t::empty_event},
  };
  return tab;
}

}  // namespace

const Tab& loginTab() {
  static const Tab tab{
      {"s1",
       [](Context& c) {
         paymentManager::init();
         addProgress(gLoginRangeTbl::gameUpdate, kWholeRange);
         c.call(picturesTab(), "s2");
       }},
      {"s3",
       [](Context& c) {
         gametop::EnterGame();
         VornDSendMessage("MESSAGE_MAINSCEN_LOGINSUCCESS");
         addProgress(gLoginRangeTbl::connectServer, kWholeRange);
         c.call(g_t::delay(kSecondsToLook), "s4");
       }},
      {"s5",
       [](Context& c) {
         MainSceneBase* scene = MainSceneBase::running();
         if (!scene) return;
         scene->showView({{"isFromLogin", true}});
         scene->removeLoginView();
         g_gameFlow::getObject()->invoke("startGamePlay");
         VornDSendMessage("MESSAGE_MAINSCEN_LOGINFINSH");
       }},
  };
  return tab;
}
