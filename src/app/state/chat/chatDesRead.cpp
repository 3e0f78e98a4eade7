#include "app/state/chat/chatDesRead.h"

#include "app/state/base/configTable.h"

namespace {

const ConfigTable notices("chatNotice");
const ConfigTable systemMessages("chatSystemMessage");

std::optional<ChatNoticeCfg> row(const ConfigTable& table, const Value& id) {
  return table.has(id) ? std::optional<ChatNoticeCfg>(table.row(id)) : std::nullopt;
}

}  // namespace

std::optional<ChatNoticeCfg> chatDesRead::getChatNoticeCfg(const Value& kingdomMsgType) {
  return row(notices, kingdomMsgType);
}
std::optional<ChatNoticeCfg> chatDesRead::getChatSysCfg(const Value& chatSysMsgType) {
  return row(systemMessages, chatSysMsgType);
}
