#include "app/constdef/chat/chatDataDef.h"

#include <iterator>

#include "app/constdef/chat/chatDef.h"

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
  return 0;
}

const ChatRichCfg* gChatHeadTypeCfg(int headType) {
  static constexpr ChatRichCfg system = {.richType = gChatRichType::icon};
  return headType == gChatHeadType::system ? &system : nullptr;
}

const ChatRichCfg* gChatTailTypeCfg(int tailType) {
  static constexpr ChatRichCfg view = {.des = "common_text_477", .u = true};
  return tailType == gChatTailType::default_ ? &view : nullptr;
}

namespace {

constexpr ChatDataTypeCfg plain(std::string_view name) { return {.name = name}; }
constexpr ChatDataTypeCfg uncopied(std::string_view name) {
  return {.name = name, .noMenuCopy = true};
}
// Rows that open a screen, by the usual link or by one that names the thing shown.
constexpr ChatDataTypeCfg opens(std::string_view name) {
  return {
      .name = name, .tailType = gChatTailType::common, .underline = true, .needCommonView = true};
}
constexpr ChatDataTypeCfg ownTail(std::string_view name) {
  return {.name = name, .tailType = gChatTailType::custom, .needCommonView = true};
}

}  // namespace

const ChatDataTypeCfg* gChatDataTypeCfg(int dataType) {
  // In the order of gChatDataType.
  static constexpr ChatDataTypeCfg configurations[] = {
      plain("dataType_text"),
      uncopied("dataType_emotion"),
      uncopied("dataType_date"),
      uncopied("dataType_audio"),
      uncopied("dataType_red_packet"),
      opens("dataType_rally"),
      opens("dataType_fightReport"),
      ownTail("dataType_equip_create"),
      plain("dataType_equip_share"),
      ownTail("dataType_hero_share"),
      plain("dataType_chat_content_enlist_hero_share"),
      ownTail("dataType_pet"),
      opens("dataType_pyramid_share"),
      opens("dataType_signup_pyramidwar_success"),
      opens("dataType_eliminateGame_share"),
      opens("dataType_devil_valley_team"),
      plain("dataType_devil_valley_battle"),
      uncopied("dataType_help_resurrect_solider"),
      uncopied("dataType_troy_treasure"),
      opens("dataType_alliance_team_attr"),
      opens("dataType_city_layout"),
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
  static_assert(std::size(configurations) == gChatDataType::dataType_chatroom_sys_op + 1);
  return dataType >= 0 && dataType < int(std::size(configurations)) ? &configurations[dataType]
                                                                    : nullptr;
}
