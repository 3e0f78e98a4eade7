#include "app/facade/progress/unlocks.h"

#include "app/common/strings/textPattern.h"
#include "app/constdef/city/guideDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/city/zym_buildDef.h"
#include "app/constdef/edition.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/progress/playerVersions.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/city/zym_cityCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/overall/gametop.h"
#include "app/state/player/guideCtrl.h"
#include "app/state/player/lordInfoCtrl.h"

bool VornDIsPetBuildingLocked() {
  if (gzym()) return !module<zym_cityCtrl>().isBuildUnlocked(ZYM_BUILDID::PET);
  return gGetCastleLv() < VrnDGetConstValue("PET_UNLOCK_LV").num();
}

bool VornDIsHuntAndXunluoLocked() {
  return gGetCastleLv() < VrnDGetConstValue("HUNT_AND_XUNLUO").num();
}

bool gCityLayoutUnLocked() {
  return unlockRule("EDIT_MODE_UNLOCK_LV").isReached() &&
         gBuildLogic::isAllDirtyUnlocked(gCityCtrl());
}

bool gHeroCanDraw() { return unlockRule("HERODARWCARDUNLOCK").isReached(); }

bool VornDIsHeroRedPointOpenZYM() {
  constexpr int kHeroStep = 303000;
  return !gzym() || module<kestNewGuideCtrl>().isGuideStepComplete(kHeroStep);
}

bool gIsAllObstacleDemolished() { return gBuildLogic::isAllDirtyUnlocked(gCityCtrl()); }

bool VornDIsAutoUseResource() {
  constexpr int kCastleLv = 8;
  return gGetCastleLv() >= kCastleLv;
}

bool VornDIsNewWestQuset(int kid) { return VrnDGetConstValue("NEW_WEST_TASK_OPEN").num() <= kid; }

bool VornDCheckChangeName() {
  constexpr int kRenameItem = 500101;
  std::string name = module<lordInfoCtrl>().getBaseInfo().nickName();
  auto match = TextPattern("rider*").find(name);
  bool isGiven = match && name.substr(match->begin, match->end - match->begin) == "rider";
  return isGiven && module<backpackCtrl>().getItemCount(kRenameItem) >= 1;
}

bool VornDRescueTaskQueueExist() {
  return module<queueCtrl>().queryQueue(gQueueTypeDef::rescue_task).has_value();
}

bool VornDIsHeroine(const Value& heroId) {
  constexpr int kHeroine = 5502007;
  return heroId == kHeroine;
}

bool VornDIsClassBPlayerOfABTest() {
  constexpr long long before = 3492353, after = 3542353;
  long long id = module<gametop>().getPlayerID();
  return id > before && id < after && id % 2 == 0;
}

bool VornDIsBeautyOpenForClassB() {
  return askModule("beautyCtrl", "firstBeautyUnlocked").isTrue();
}
