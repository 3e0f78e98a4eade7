#include "app/facade/chat/chatStart.h"

#include "app/common/messages/gameTimerManager.h"
#include "app/common/services/atLogin.h"
#include "app/constdef/chat/chatDef.h"
#include "app/facade/chat/chatAudioMgr.h"
#include "app/facade/chat/chatDataMgr.h"
#include "app/facade/chat/chatMgrs.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/chat/chatDataModuleAPI.h"
#include "app/state/chat/mailCtrl.h"

// Without them the chats would stand empty.
static void loadNewest() {
  constexpr double kPause = 5;  // seconds
  module<chatDataModuleAPI>().begin().then([](const Answer& answer) {
    if (!answer.isDone()) VornDDelayCallOnce("newestChatLines", &loadNewest, kPause);
  });
}

void startChat() {
  gChatMgrs().reset();
  module<chatCtrl>().forgetOwnLines();  // the next ones have the same numbers
  // The former player's choice; what the server knows of this one comes with the first messages.
  chatMgr<chatDataMgr>().setGChatChannel(gChatChannel::KINGDOM);
  gChatMgrs().registerMessageListener();
  chatMgr<chatAudioMgr>().setAudioTarget();
  module<mailCtrl>();  // answers those who page through mails
  loadNewest();
}

static const FeatureEntry<AtLogin> start({[](Context&) { startChat(); }});
