/*
 * Opens another city, or a saved layout, in the city's view once the server has agreed. Both
 * public functions build two tables, the question for the server and the city to show, and pass
 * them to request(). Its flow asks, waits, and then either enters the city or shows a message with
 * the reason. The mode checks at the end ask the running city.
 */
#include "app/facade/city/cityVisits.h"

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/mainSceneBase.h"
#include "app/common/panels/sceneViews.h"
#include "app/common/services/gameFlow.h"
#include "app/constdef/city/zym_buildDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/errDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/facade/city/gamePlay.h"
#include "app/state/others/playerCityCtrl.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/worldMapDefine.h"

namespace {

constexpr const char* kFlow = "req_player_city_data";

int cityMode() { return askCity("getCityMode").integer(); }

// Closes all screens and shows a city, {cityMode, homePageInfo, layoutInfo}.
void enter(const Table& city) {
  VornDRemoveAllPanelFromManager();
  // Without a running city there is nothing to leave, so the main scene is told to show the city
  // view and gets the whole table along with the view type.
  if (!isCityRunning()) {
    Table message = city.copy();
    message.set("viewType", VIEW_TYPE_CITY);
    return VornDSendMessage("MESSAGE_MAINSCEN_ONSHOW", message);
  }
  VornDShowSwitcherView();
  // Stays empty unless the view goes from the normal city to a homepage; a change from one
  // homepage to another doesn't set it.
  Value needModuleGuide;
  MainSceneBase* scene = MainSceneBase::running();
  if (scene && cityMode() == gCityMode::city) {
    scene->setSavedViewType(VIEW_TYPE_CITY);
    if (city["cityMode"] == gCityMode::homepage) needModuleGuide = true;
  }
  VornDSendMessage("MESSAGE_GUIDE_STOP_CUR_GUIDE", {{"needModuleGuide", needModuleGuide}});
  Ref<Context> game = g_gameFlow::getObject("gamePlay");
  // The old city must be left before the new one is entered, as both run in the same gamePlay
  // object.
  game->invoke("leaveCity");
  game->invoke("enterCity", {Table{{"data", city}}});
}

void tellRefusal(const Value& err) {
  const char* text = err == gErrDef::Err_HOMEPAGE_ONLY_ALLIANCE_VISIT ? "Town_text_49"
                     : err == gErrDef::Err_COLLECT_WORDS_ACTIVITY_CASTLE_LV_NOT_ENOUGH
                         ? "dragonbattle_text_27"
                     : err == gErrDef::Err_HOMEPAGE_UNLOCK ? "Town_text_48"
                                                           : "common_text_2870";
  VornDShowMsgBox(i18n(text), i18n("common_text_204"));
}

void request(const Table& question, const Table& city) {
  // Without this, the answer to an older request could still open its city after a newer one was
  // made.
  g_gameFlow::getObject("stage")->stop(kFlow);
  callTabOnStage({{"s1",
                   [question](Context& c) {
                     VornDCreatrNewLoading();
                     // The server call runs as step s2 and leaves its answer in "reply", where s3
                     // finds it.
                     c.call(tabRequest(playerCityCtrl::visitOther, question), "s2", {"reply"});
                   }},
                  {"s3",
                   [city](Context& c) {
                     // The reply only decides whether to enter. The city that is shown comes from
                     // the table prepared before the question.
                     const Value err = c.v["reply"]["err"];
                     err == gErrDef::Err_None ? enter(city) : tellRefusal(err);
                   }},
                  {"final", [](Context&) { VornDCloseLoading(); }}},
                 kFlow);
}

// Returns {kid, uid}: the kingdom of the city, and its owner.
Table owner(const Table& data) {
  Value kid = data["kid"], uid = data["uid"];
  if (kid.isNothing() && worldMapDefine::currentMapKindomID)
    kid = *worldMapDefine::currentMapKindomID;
  return {{"kid", kid}, {"uid", uid.isNothing() ? VornDGetMyUid() : uid}};
}

// The edition and the running city are tested first, so that cityMode() never has to interpret an
// empty answer.
bool isInMode(int mode) { return gzym() && isCityRunning() && cityMode() == mode; }

}  // namespace

void VornDVisitPlayerCity(const Table& data) {
  Table info = owner(data);
  info.set("otherInfo", data["otherInfo"].table());
  request({{"targetKid", info["kid"]}, {"targetUid", info["uid"]}},
          {{"cityMode", gCityMode::homepage}, {"homePageInfo", info}});
}

void VornDViewCityLayout(const Table& data) {
  Table info = owner(data);
  info.set("layoutId", data["layoutId"].integer(1));
  request({{"targetKid", info["kid"]}, {"targetUid", info["uid"]}, {"layoutId", info["layoutId"]}},
          {{"cityMode", gCityMode::layout}, {"layoutInfo", info}});
}

bool VornDIsNormalCity() { return isInMode(gCityMode::city); }
bool VornDIsHomePageCity() { return isInMode(gCityMode::homepage); }
bool VornDIsLayoutViewCity() { return isInMode(gCityMode::layout); }
bool VornDIsLayoutEditCity() { return VornDIsNormalCity() && askCity("isInEditMode").isTrue(); }
