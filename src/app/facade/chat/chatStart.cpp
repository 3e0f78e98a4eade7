#include "app/facade/chat/chatStart.h"

#include "app/common/services/atLogin.h"
#include "app/constdef/chat/chatDef.h"
#include "app/facade/chat/chatAudioMgr.h"
#include "app/facade/chat/chatDataMgr.h"
#include "app/facade/chat/chatMgrs.h"
#include "app/state/chat/chatDataModuleAPI.h"
#include "app/state/chat/mailCtrl.h"

void startChat() {
  gChatMgrs().reset();
  // The former player's choice; what the server knows of this one comes with the first messages.
  chatMgr<chatDataMgr>().setGChatChannel(gChatChannel::KINGDOM);
  gChatMgrs().registerMessageListener();
  chatMgr<chatAudioMgr>().setAudioTarget();
  module<mailCtrl>();  // answers those who page through mails
  module<chatDataModuleAPI>().begin();
}

static const FeatureEntry<AtLogin> start({[](Context&) { startChat(); }});
