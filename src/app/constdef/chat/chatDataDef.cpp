/*
 * Decides how each kind of chat row is displayed and translates between data types and the content
 * types used for sending. One table drives all of this: a data type is the position of its row, so
 * lookup by data type is plain indexing, while lookup by content type searches the rows. Small
 * helper functions build the rows, so that kinds which behave alike share one set of flags. The
 * parts before and after a text come from two separate lookups.
 */
#include "app/constdef/chat/chatDataDef.h"

#include <iterator>

#include "app/constdef/chat/chatDef.h"

// Only the system head has a fixed part, an icon with the default picture and size of ChatRichCfg.
// A custom head gives null, like an unknown type.
const ChatRichCfg* gChatHeadTypeCfg(int headType) {
  static constexpr ChatRichCfg system = {.richType = gChatRichType::icon};
  return headType == gChatHeadType::system ? &system : nullptr;
}

// Only default_ has a fixed part. The common and custom tails used by the table below give null
// here, so a caller must handle null for them too.
const ChatRichCfg* gChatTailTypeCfg(int tailType) {
  // With `text` left empty the key in `des` applies, and `c` keeps its default, so the link can be
  // tapped.
  static constexpr ChatRichCfg view = {.des = "common_text_477", .u = true};
  return tailType == gChatTailType::default_ ? &view : nullptr;
}

namespace {

// Nothing follows the text and the menu can copy it. Leaving out the content type makes it 0,
// which marks a system row.
constexpr ChatDataTypeCfg plain(std::string_view name, int contentType = 0) {
  return {.name = name, .contentType = contentType};
}
constexpr ChatDataTypeCfg uncopied(std::string_view name, int contentType = 0) {
  return {.name = name, .contentType = contentType, .noMenuCopy = true};
}
// Rows that open a screen. `opens` ends them with the common link, `ownTail` with a link that names
// what was shared.
constexpr ChatDataTypeCfg opens(std::string_view name, int contentType = 0) {
  return {.name = name,
          .contentType = contentType,
          .tailType = gChatTailType::common,
          .underline = true,
          .needCommonView = true};
}
// Unlike `opens`, this leaves `underline` off.
constexpr ChatDataTypeCfg ownTail(std::string_view name, int contentType = 0) {
  return {.name = name,
          .contentType = contentType,
          .tailType = gChatTailType::custom,
          .needCommonView = true};
}

using namespace gChatTypeDef;
// In the order of gChatDataType.
constexpr ChatDataTypeCfg configurations[] = {
    plain("dataType_text", chat_content_text),
    uncopied("dataType_emotion", chat_content_expression),
    uncopied("dataType_date"),
    uncopied("dataType_audio", chat_content_audio),
    uncopied("dataType_red_packet", chat_content_red_packet),
    opens("dataType_rally"),
    opens("dataType_fightReport", chat_content_fightReport),
    ownTail("dataType_equip_create", chat_content_equip_create),
    plain("dataType_equip_share", chat_content_equip_share),
    ownTail("dataType_hero_share"),
    plain("dataType_chat_content_enlist_hero_share", chat_content_enlist_hero_share),
    ownTail("dataType_pet"),
    opens("dataType_pyramid_share", chat_content_pyramid_share),
    opens("dataType_signup_pyramidwar_success"),
    opens("dataType_eliminateGame_share", chat_content_eliminateGame_share),
    opens("dataType_devil_valley_team", chat_content_devil_valley_team),
    plain("dataType_devil_valley_battle", chat_content_devil_valley_battle),
    uncopied("dataType_help_resurrect_solider", chat_content_help_resurrect_solider),
    uncopied("dataType_troy_treasure", chat_content_troy_treasure),
    opens("dataType_alliance_team_attr", chat_content_alliance_team_attr),
    opens("dataType_city_layout", chat_content_share_city_layout),
    opens("dataType_dress_share"),
    opens("dataType_share_voice_room"),
    opens("dataType_race_time"),
    opens("dataType_wish_askhelp"),
    opens("dataType_invite_time"),
    opens("dataType_groupbuy_good"),
    opens("dataType_hegemonWar"),
    opens("dataType_lengendWar"),
    plain("dataType_allianceOfficial"),
    opens("dataType_allianceTreasure"),
    opens("dataType_alliance_beast_call"),
    opens("dataType_alliance_beast_rally"),
    opens("dataType_alliance_beast_trial"),
    opens("dataType_open_escort_buff_alliance"),
    opens("dataType_remains_war_share_season_info"),
    opens("dataType_remains_war_share_settle_info"),
    opens("dataType_remains_war_team_invite"),
    opens("dataType_solomonKey_reward"),
    plain("dataType_christmas_tree_share"),
    opens("dataType_circus_troupe"),
    opens("dataType_beauty_town"),
    plain("dataType_party_share"),
    opens("dataType_worldcup_puzzle"),
    plain("dataType_chat_sys_op"),
    plain("dataType_chatroom_sys_op"),
};
// Catches a missing or surplus row: the last type is 45, so there must be 46 rows. It compares
// only the count, so two swapped rows would compile and give both types the wrong configuration.
static_assert(std::size(configurations) == gChatDataType::dataType_chatroom_sys_op + 1);

}  // namespace

// The range check comes before the indexing, so negative and too large types give null.
const ChatDataTypeCfg* gChatDataTypeCfg(int dataType) {
  return dataType >= 0 && dataType < int(std::size(configurations)) ? &configurations[dataType]
                                                                    : nullptr;
}

// An unknown type gives 0, the same as a system row, so the result can't tell the two apart.
int gChatDataType2MessageType(int dataType) {
  const ChatDataTypeCfg* row = gChatDataTypeCfg(dataType);
  return row ? row->contentType : 0;
}

// Returns the position of the first row with this content type, which is the data type itself: 19
// is found at position 6, dataType_fightReport. Content types other than 0 must therefore stay
// unique in the table.
int gChatMessageType2DataType(int contentType) {
  // Without the test for 0, a content type of 0 would match the first system row and turn the
  // message into a date row.
  for (int i = 0; i < int(std::size(configurations)); ++i)
    if (contentType && configurations[i].contentType == contentType) return i;
  return gChatDataType::dataType_text;
}
