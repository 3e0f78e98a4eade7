#include "app/facade/progress/dayAndNight.h"

#include "app/common/device/settings.h"
#include "app/common/panels/sceneViews.h"
#include "app/common/services/sound.h"
#include "app/common/services/soundMgr.h"
#include "app/constdef/city/guideDef.h"
#include "app/constdef/edition.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/city/gamePlay.h"
#include "app/facade/progress/playerVersions.h"

bool VornDIsNight() {
  if (!gBuildLogic::isAllDirtyUnlocked(gCityCtrl())) return false;
  bool hasNewSwitch = gzym() && VornDGuideVersion_zym() >= gGuideVersionDef_zym::version_1;
  return VornDConfigGet(hasNewSwitch ? "Game:GameOptionsView:nightSwitchNew~bool"
                                     : "Game:GameOptionsView:nightSwitch~bool")
      .isTrue();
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
