// The configuration of the chat's own notices.
#pragma once

#include <optional>
#include <string>

#include "engine/base/record.h"

struct ChatNoticeCfg : Record {
  RECORD(ChatNoticeCfg)
  FIELD(std::string, des)  // text key
};

namespace chatDesRead {

// Of a gSystemNoticeKingdomMsgTypeDef, and of a gChatSysMsgType.
std::optional<ChatNoticeCfg> getChatNoticeCfg(const Value& kingdomMsgType);
std::optional<ChatNoticeCfg> getChatSysCfg(const Value& chatSysMsgType);

}  // namespace chatDesRead
