/*
 * Picks the row cell for a chat message by its data type: six types have a row of their own, and
 * the rest share one result.
 */
#include "app/constdef/chat/chatNodeDef.h"

#include "app/constdef/chat/chatDataDef.h"

int gChatDataType2NodeType(int dataType) {
  switch (dataType) {
    case gChatDataType::dataType_date:
      return gChatNodeType::date;
    case gChatDataType::dataType_emotion:
      return gChatNodeType::group_emoticon;
    case gChatDataType::dataType_audio:
      return gChatNodeType::group_audio;
    case gChatDataType::dataType_red_packet:
      return gChatNodeType::group_red_packet;
    case gChatDataType::dataType_help_resurrect_solider:
      return gChatNodeType::group_req_help;
    case gChatDataType::dataType_troy_treasure:
      return gChatNodeType::group_troy_treasure;
  }
  // 0 matches no gChatNodeType; group_text itself is 17.
  return 0;
}
