// What all allies are told of, they read in their chat.

#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/realm/alliance/tellAllies.h"
#include "app/realm/chat/speaking.h"

namespace {

const FeatureEntry<AlliesAreTold> crier({[](long long uid, const Table& card) {
  Table content{{"textType", gChatTextType::text_custom}};
  content.merge(card);
  speak(gChatChannel::ALLIANCE, uid, gChatTypeDef::chat_content_text, content, {{"sysType", 1}});
}});

}  // namespace
