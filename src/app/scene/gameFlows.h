// The flows of the game from the login onwards. Other modules reach them by name:
//
//   g_gameFlow::getObject()->invoke("startLogin")                      also "stopGamePlay"
//   g_gameFlow::getObject("gamePlay")->invoke("enterCity", {data})     also "leaveCity"
//   g_gameFlow::getObject("gamePlay.city")->invoke("getCityMode")      isEntering, isMoving, …
//   g_gameFlow::getObject("gamePlay._mainUiMgr")->invoke("getStatus", {"btnWorldCity"})
#pragma once

#include "app/common/tabMachine/tab.h"

const Tab& gameRootTab();
