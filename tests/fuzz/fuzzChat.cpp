// Chat records from strangers. The first byte is the kind of chat, the rest JSON in place of what
// the game server sends.
#include <cstdint>

#include "app/facade/chat/parsers/chatDataParser.h"
#include "engine/system/json.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  if (size < 1) return 0;
  std::string_view text(reinterpret_cast<const char*>(data) + 1, size - 1);
  Value record = json::parse(text);
  chatDataParser::wrapChatData(data[0] % 10, record.table());
  // Reads the input once more, now as a text that a player has written.
  chatDataParser::wrapServerData(Table{{"contentType", 4}, {"content", text}});
  freeRetired();
  return 0;
}
