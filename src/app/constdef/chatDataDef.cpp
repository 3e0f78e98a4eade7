/*
 * Answers, from a message's data type, which message type it corresponds to and how it is
 * presented. The presentation comes in two steps: gChatDataTypeCfg gives the row of the data type,
 * and the tail type in that row can be passed to gChatTailTypeCfg for the rich text piece at the
 * end; gChatHeadTypeCfg does the same for a head type. The configurations are constants built at
 * compile time, so the functions share no changing state and can be called in any order. A lookup
 * that finds nothing gives null, or 0 for the message type.
 */
#include "app/constdef/chatDataDef.h"

#include <iterator>

#include "app/constdef/chatDef.h"

// The names mostly differ in their prefix alone, but not always: dataType_emotion becomes
// chat_content_expression, and dataType_city_layout becomes chat_content_share_city_layout. The
// mapping is therefore written out, and a new data type needs its own case to get a message type.
int gChatDataType2MessageType(int dataType) {
  switch (dataType) {
    case gChatDataType::dataType_text:
      return gChatTypeDef::chat_content_text;
    case gChatDataType::dataType_emotion:
      return gChatTypeDef::chat_content_expression;
    case gChatDataType::dataType_audio:
      return gChatTypeDef::chat_content_audio;
    case gChatDataType::dataType_fightReport:
      return gChatTypeDef::chat_content_fightReport;
    case gChatDataType::dataType_equip_create:
      return gChatTypeDef::chat_content_equip_create;
    case gChatDataType::dataType_equip_share:
      return gChatTypeDef::chat_content_equip_share;
    case gChatDataType::dataType_pyramid_share:
      return gChatTypeDef::chat_content_pyramid_share;
    case gChatDataType::dataType_chat_content_enlist_hero_share:
      return gChatTypeDef::chat_content_enlist_hero_share;
    case gChatDataType::dataType_red_packet:
      return gChatTypeDef::chat_content_red_packet;
    case gChatDataType::dataType_eliminateGame_share:
      return gChatTypeDef::chat_content_eliminateGame_share;
    case gChatDataType::dataType_devil_valley_team:
      return gChatTypeDef::chat_content_devil_valley_team;
    case gChatDataType::dataType_devil_valley_battle:
      return gChatTypeDef::chat_content_devil_valley_battle;
    case gChatDataType::dataType_help_resurrect_solider:
      return gChatTypeDef::chat_content_help_resurrect_solider;
    case gChatDataType::dataType_troy_treasure:
      return gChatTypeDef::chat_content_troy_treasure;
    case gChatDataType::dataType_alliance_team_attr:
      return gChatTypeDef::chat_content_alliance_team_attr;
    case gChatDataType::dataType_city_layout:
      return gChatTypeDef::chat_content_share_city_layout;
  }
  // Reached by data types without a case, such as dataType_date, and by numbers that are no data
  // type at all; the caller can't tell these apart from the result.
  return 0;
}

// The object is static because its address is returned: it outlives the call, stays the same each
// time and must not be freed. Head types other than system give null, so check before reading a
// member.
const ChatRichCfg* gChatHeadTypeCfg(int headType) {
  static constexpr ChatRichCfg system = {.richType = gChatRichType::icon};
  return headType == gChatHeadType::system ? &system : nullptr;
}

// Only default_ has a shared configuration. For any other tail type the null means that nothing is
// configured here, not that the message has no tail.
const ChatRichCfg* gChatTailTypeCfg(int tailType) {
  static constexpr ChatRichCfg view = {.des = "common_text_477", .u = true};
  return tailType == gChatTailType::default_ ? &view : nullptr;
}

// The data type is the index into the table, so the order of the rows decides which one is found,
// and name plays no part: 0 gives dataType_text, 5 gives dataType_rally. Members that a row leaves
// out keep their defaults. Rows with a common tail also set underline and needCommonView; those
// with a custom tail set needCommonView but no underline. The rows with noMenuCopy are the six
// types for which gChatDataType2NodeType returns a row of its own.
const ChatDataTypeCfg* gChatDataTypeCfg(int dataType) {
  // In the order of gChatDataType.
  static constexpr ChatDataTypeCfg configurations[] = {
      {.name = "dataType_text"},
      {.name = "dataType_emotion", .noMenuCopy = true},
      {.name = "dataType_date", .noMenuCopy = true},
      {.name = "dataType_audio", .noMenuCopy = true},
      {.name = "dataType_red_packet", .noMenuCopy = true},
      {.name = "dataType_rally",
       .tailType = gChatTailType::common,
       .underline = true,
       .needCommonView = true},
      {.name = "dataType_fightReport",
       .tailType = gChatTailType::common,
       .underline = true,
       .needCommonView = true},
      {.name = "dataType_equip_create", .tailType = gChatTailType::custom, .needCommonView = true},
      {.name = "dataType_equip_share"},
      {.name = "dataType_hero_share", .tailType = gChatTailType::custom, .needCommonView = true},
      {.name = "dataType_chat_content_enlist_hero_share"},
      {.name = "dataType_pet", .tailType = gChatTailType::custom, .needCommonView = true},
      {.name = "dataType_pyramid_share",
       .tailType = gChatTailType::common,
       .underline = true,
       .needCommonView = true},
      {.name = "dataType_signup_pyramidwar_success",
       .tailType = gChatTailType::common,
       .underline = true,
       .needCommonView = true},
      {.name = "dataType_eliminateGame_share",
       .tailType = gChatTailType::common,
       .underline = true,
       .needCommonView = true},
      {.name = "dataType_devil_valley_team",
       .tailType = gChatTailType::common,
       .underline = true,
       .needCommonView = true},
      {.name = "dataType_devil_valley_battle"},
      {.name = "dataType_help_resurrect_solider", .noMenuCopy = true},
      {.name = "dataType_troy_treasure", .noMenuCopy = true},
      {.name = "dataType_alliance_team_attr",
       .tailType = gChatTailType::common,
       .underline = true,
       .needCommonView = true},
      {.name = "dataType_city_layout",
       .tailType = gChatTailType::common,
       .underline = true,
       .needCommonView = true},
      {.name = "dataType_dress_share",
       .tailType = gChatTailType::common,
       .underline = true,
       .needCommonView = true},
      {.name = "dataType_share_voice_room",
       .tailType = gChatTailType::common,
       .underline = true,
       .needCommonView = true},
      {.name = "dataType_race_time",
       .tailType = gChatTailType::common,
       .underline = true,
       .needCommonView = true},
      {.name = "dataType_wish_askhelp",
       .tailType = gChatTailType::common,
       .underline = true,
       .needCommonView = true},
      {.name = "dataType_invite_time",
       .tailType = gChatTailType::common,
       .underline = true,
       .needCommonView = true},
      {.name = "dataType_groupbuy_good",
       .tailType = gChatTailType::common,
       .underline = true,
       .needCommonView = true},
      {.name = "dataType_hegemonWar",
       .tailType = gChatTailType::common,
       .underline = true,
       .needCommonView = true},
      {.name = "dataType_lengendWar",
       .tailType = gChatTailType::common,
       .underline = true,
       .needCommonView = true},
      {.name = "dataType_allianceOfficial"},
      {.name = "dataType_allianceTreasure",
       .tailType = gChatTailType::common,
       .underline = true,
       .needCommonView = true},
      {.name = "dataType_alliance_beast_call",
       .tailType = gChatTailType::common,
       .underline = true,
       .needCommonView = true},
      {.name = "dataType_alliance_beast_rally",
       .tailType = gChatTailType::common,
       .underline = true,
       .needCommonView = true},
      {.name = "dataType_alliance_beast_trial",
       .tailType = gChatTailType::common,
       .underline = true,
       .needCommonView = true},
      {.name = "dataType_open_escort_buff_alliance",
       .tailType = gChatTailType::common,
       .underline = true,
       .needCommonView = true},
      {.name = "dataType_remains_war_share_season_info",
       .tailType = gChatTailType::common,
       .underline = true,
       .needCommonView = true},
      {.name = "dataType_remains_war_share_settle_info",
       .tailType = gChatTailType::common,
       .underline = true,
       .needCommonView = true},
      {.name = "dataType_remains_war_team_invite",
       .tailType = gChatTailType::common,
       .underline = true,
       .needCommonView = true},
      {.name = "dataType_solomonKey_reward",
       .tailType = gChatTailType::common,
       .underline = true,
       .needCommonView = true},
      {.name = "dataType_christmas_tree_share"},
      {.name = "dataType_circus_troupe",
       .tailType = gChatTailType::common,
       .underline = true,
       .needCommonView = true},
      {.name = "dataType_beauty_town",
       .tailType = gChatTailType::common,
       .underline = true,
       .needCommonView = true},
      {.name = "dataType_party_share"},
      {.name = "dataType_worldcup_puzzle",
       .tailType = gChatTailType::common,
       .underline = true,
       .needCommonView = true},
      {.name = "dataType_chat_sys_op"},
      {.name = "dataType_chatroom_sys_op"},
  };
  // Stops the build when a row is missing or surplus: 46 rows require the last type to be 45. It
  // can't notice two swapped rows, nor a type added after dataType_chatroom_sys_op without a row.
  // When appending a type, add its row and name the new last type here.
  static_assert(std::size(configurations) == gChatDataType::dataType_chatroom_sys_op + 1);
  // Both ends are checked because the number may lie outside the table: 45 gives the last row,
  // while -1 and 46 give null. The size is cast to int so that the comparison stays signed.
  return dataType >= 0 && dataType < int(std::size(configurations)) ? &configurations[dataType]
                                                                    : nullptr;
}
