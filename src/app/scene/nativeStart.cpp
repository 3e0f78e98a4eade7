#include "app/scene/nativeStart.h"

#include "app/facade/account/sdkAccount.h"
#include "app/facade/native/userSDKManager.h"

void startNativeServices() {
  userSDKManager::resetTimeInfo();
  userSDKManager::registCallBackFunc();
  userSDKManager::setReloadListener();
  userSDKManager::setOnMessageListener();
  userSDKManager::setOnNoticeBoardListener();
}

void resumeNativeServices() { userSDKManager::onEnterForegroundEvent(); }
