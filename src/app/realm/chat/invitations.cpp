// Announces an alliance's call for members in the kingdom's chat.

#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/realm/alliance/callForMembers.h"
#include "app/realm/chat/speaking.h"
#include "app/state/player/ownUid.h"

namespace {

// The line is spoken under the player's own id. It carries a text id with the alliance's
// abbreviation as a value, not finished wording, and the alliance's id goes along separately.
const FeatureEntry<CallForMembers> crier({[](const AllianceProperty& alliance) {
  speak(gChatChannel::KINGDOM, ownUid(), gChatTypeDef::chat_content_text,
        Table{{"textType", gChatTextType::text_id},
              {"text", "chat_invitation"},
              {"values", Table{{"abbr", alliance.abbr()}}},
              {"alliance", Table{{"aid", alliance.aid()}}}});
}});

}  // namespace
