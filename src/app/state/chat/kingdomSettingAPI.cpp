/*
 * Compares the player's castle level with a minimum from the game's constants, one constant for
 * each way of writing.
 */
#include "app/state/chat/kingdomSettingAPI.h"

#include "app/state/base/constantRead.h"
#include "app/state/city/cityBase.h"

namespace {

kingdomSettingAPI::Permission from(const char* constant) {
  int level = constantRead::getValueByKey(constant).integer();
  // The needed level is returned in both cases: with a constant of 5, castle level 4 gives {false,
  // 5} and level 5 gives {true, 5}.
  return {playerCity().getCastleLv() >= level, level};
}

}  // namespace

kingdomSettingAPI::Permission kingdomSettingAPI::canChatInWorld() {
  return from("CHAT_WORLD_CASTLE_LV");
}
kingdomSettingAPI::Permission kingdomSettingAPI::canChatInAlliance() {
  return from("CHAT_ALLIANCE_CASTLE_LV");
}
kingdomSettingAPI::Permission kingdomSettingAPI::canUseKingdomBugle() {
  return from("CHAT_BUGLE_CASTLE_LV");
}
kingdomSettingAPI::Permission kingdomSettingAPI::canSendChatMail() {
  return from("CHAT_MAIL_CASTLE_LV");
}
kingdomSettingAPI::Permission kingdomSettingAPI::canLeaveMsgInAlliance() {
  return from("CHAT_BOARD_CASTLE_LV");
}
