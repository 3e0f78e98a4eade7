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

// Loads the newest messages. Retries until they have come, as the chats would stay empty otherwise.
static void loadNewest() {
  constexpr double kPause = 5;  // seconds
  module<chatDataModuleAPI>().begin().then([](const Answer& answer) {
    if (!answer.isDone()) VornDDelayCallOnce("newestChatLines", &loadNewest, kPause);
  });
}

void startChat() {
  gChatMgrs().reset();
  module<chatCtrl>().forgetOwnLines();  // the player's messages are numbered from 1 again
  // Forgets which channel the previous player chose. This player's choice comes from the server
  // with the first messages.
  chatMgr<chatDataMgr>().setGChatChannel(gChatChannel::KINGDOM);
  gChatMgrs().registerMessageListener();
  chatMgr<chatAudioMgr>().setAudioTarget();
  module<mailCtrl>();  // created now, as it answers requests for older mails
  loadNewest();
}

static const FeatureEntry<AtLogin> start({[](Context&) { startChat(); }});
