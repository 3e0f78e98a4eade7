/*
 * Clears the managers' shared data, either completely or for a new login.
 */
#include "app/common/managerRelease.h"

#include "app/common/g_fgMgr.h"
#include "app/common/gameMessageManager.h"
#include "app/common/gamePlayerHeadManager.h"
#include "app/common/gameTimerManager.h"
#include "app/common/sdkHooks.h"

void VornDReleaseManagerData() {
  VornDManagerRemoveAllTimer();
  VorDRemoveAllMessage();
  g_fgMgr::clear();
  VornDRelseSDKData();
  VornDCleanHeadManager();
}

// Unlike the full release, this doesn't clear message subscriptions or g_fgMgr, so subscribed
// targets stay subscribed.
void VornDReloginReleaseManagerData() {
  VornDManagerRemoveAllTimer();
  VornDRelseSDKData();
  VornDCleanHeadManager();
}

void VornDRelseSDKData() { sdkHooks().releasePlayerData(); }
