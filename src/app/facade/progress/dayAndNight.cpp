#include "app/facade/progress/dayAndNight.h"

#include "app/common/device/settings.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/sceneViews.h"
#include "app/common/services/sound.h"
#include "app/common/services/soundMgr.h"
#include "app/constdef/city/guideDef.h"
#include "app/constdef/edition.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/city/gamePlay.h"
#include "app/facade/progress/playerVersions.h"

namespace {

const char* nightSwitch() {
  bool hasNewSwitch = gzym() && VornDGuideVersion_zym() >= gGuideVersionDef_zym::version_1;
  return hasNewSwitch ? "Game:GameOptionsView:nightSwitchNew~bool"
                      : "Game:GameOptionsView:nightSwitch~bool";
}

}  // namespace

bool VornDIsNight() { return canChooseNight() && VornDConfigGet(nightSwitch()).isTrue(); }

bool canChooseNight() { return gBuildLogic::isAllDirtyUnlocked(gCityCtrl()); }

void chooseNight(bool isNight) {
  VornDConfigSet(nightSwitch(), isNight);
  VornDSendMessage("MESSAGE_MAINCITYVIEW_TOGGLE_DARK");
  VornDResetBackGroundMusic();
}

bool VornDGetIsNight() { return askObject(askCity("getDayNight"), "getIsNight").isTrue(); }

SceneMusic VornDGetMainCityBgm() {
  if (gzym() && VornDGetIsNight()) return {"mainCity_night", "BGM"};
  return {"bgm_guide_005", "BGMGuide"};
}

void VornDResetBackGroundMusic() {
  SceneMusic music;
  if (VornDCurrentSceneShowView("newCityView")) {
    music = VornDGetMainCityBgm();
  } else if (VornDCurrentSceneShowView("worldMapView")) {
    music = {"worldMap", "BGM"};
  } else {
    return;
  }
  VornDPlayMusic(getAudioFileNameByPlatform(music.name, music.soundClass), true);
}
