#include "app/facade/guide/idleBuilder.h"

#include "app/common/messages/gameMessageManager.h"
#include "app/common/services/gameFlow.h"
#include "app/constdef/city/guideTaskDef.h"
#include "app/constdef/edition.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/city/gamePlay.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/state/city/cityBase.h"

namespace {

void startBuildingFromList() {
  if (!g_gameFlow::getObject("gamePlay")) VornDSendMessage("MESSAGE_GAME_FLOW_CREATE_GAME_PLAY");
  Table wanted = mildGuideManager::getVariate("buildListView");
  askCity("startBuild",
          {wanted["bid"], wanted["buildType"], wanted["isGuide"], wanted["customPos"]});
}

}  // namespace

void VornDJumpToRandomBuildingForBuilder() {
  cityBase::ProperBuild build = gCityCtrl().getProperBuildIdWhichCanUpgrade();
  if (build.dynamicId == -1) return startBuildingFromList();
  const int id = gzym() ? build.dynamicId : build.iid;
  mildGuideManager::starMildByNewPlayerQuestID(
      gNewPLayerTaskType::BUILD_UPGRADE,
      {{"bid", build.bid}, {"iid", id}, {"lv", 1}, {"dynamicId", id}});
}
