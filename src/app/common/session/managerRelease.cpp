#include "app/common/session/managerRelease.h"

#include "app/common/device/sdkHooks.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/messages/gameTimerManager.h"
#include "app/common/panels/g_fgMgr.h"
#include "app/common/session/gamePlayerHeadManager.h"

void VornDReleaseManagerData() {
  VornDManagerRemoveAllTimer();
  VorDRemoveAllMessage();
  g_fgMgr::clear();
  VornDRelseSDKData();
  VornDCleanHeadManager();
}

void VornDReloginReleaseManagerData() {
  VornDManagerRemoveAllTimer();
  VornDRelseSDKData();
  VornDCleanHeadManager();
}

void VornDRelseSDKData() { sdkHooks().releasePlayerData(); }
