#include "app/facade/chat/chatStart.h"

#include "app/common/services/atLogin.h"
#include "app/facade/chat/chatAudioMgr.h"
#include "app/facade/chat/chatMgrs.h"
#include "app/state/chat/chatDataModuleAPI.h"
#include "app/state/chat/mailCtrl.h"

void startChat() {
  gChatMgrs().reset();
  gChatMgrs().registerMessageListener();
  chatMgr<chatAudioMgr>().setAudioTarget();
  module<mailCtrl>();  // answers those who page through mails
  module<chatDataModuleAPI>().begin();
}

static const FeatureEntry<AtLogin> start({[](Context&) { startChat(); }});
