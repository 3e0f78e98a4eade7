#include "app/scene/nativeStart.h"

#include "app/facade/account/login.h"
#include "app/facade/account/sdkAccount.h"
#include "app/facade/chat/sdk/chatSDKManager.h"
#include "app/facade/native/achievementModule.h"
#include "app/facade/native/deepLinkingModule.h"
#include "app/facade/native/facebookFriendModule.h"
#include "app/facade/native/notificationManager.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/native/workNotices.h"
#include "app/facade/purchases/purchaseFlow.h"
#include "app/facade/purchases/saleQueue.h"
#include "app/state/overall/gametop.h"
#include "engine/system/clock.h"

namespace {
// The server ends the session of a player who is away for longer than this. They then have to log
// in again, and their open screens are gone.
constexpr double kSessionSeconds = 3600;
double leftAt = 0;
}  // namespace

void startNativeServices() {
  userSDKManager::resetTimeInfo();
  userSDKManager::registCallBackFunc();
  chatSDKManager::registCallBackFunc();
  userSDKManager::setReloadListener();
  userSDKManager::setOnMessageListener();
  userSDKManager::setOnNoticeBoardListener();
  userSDKManager::setFabricEnable(true);
  deepLinking::init();
  achievementModule::init();
  facebookFriendModule::init();
  notificationManager::registerNotification();
  workNotices::remove();  // notices may be left from a run that the phone ended in the background
  paymentManager::start();
}

void pauseNativeServices() {
  leftAt = deviceTime();
  if (gametop::isLoggedIn()) workNotices::schedule();
}

void resumeNativeServices() {
  workNotices::remove();
  userSDKManager::onEnterForegroundEvent();
  chatSDKManager::onEnterForegroundEvent();
  paymentManager::onEnterForeground();
  facebookFriendModule::onEnterForeground();
  if (!gametop::isLoggedIn()) return;
  if (deviceTime() - leftAt > kSessionSeconds) return VornDShowLoginView();
  deepLinking::getUrlAndRun();
}
