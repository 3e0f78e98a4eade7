#include "app/scene/nativeStart.h"

#include "app/facade/account/sdkAccount.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/purchases/purchaseFlow.h"

void startNativeServices() {
  userSDKManager::resetTimeInfo();
  userSDKManager::registCallBackFunc();
  userSDKManager::setReloadListener();
  userSDKManager::setOnMessageListener();
  userSDKManager::setOnNoticeBoardListener();
  paymentManager::start();
}

void resumeNativeServices() {
  userSDKManager::onEnterForegroundEvent();
  paymentManager::onEnterForeground();
}
