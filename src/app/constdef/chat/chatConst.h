// Operations on a chat message or its writer, the kinds of the input bar, and the older message
// states.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "app/constdef/chat/chatNodeDef.h"

namespace chatConst {

namespace OpId {
inline constexpr int OpOriginText = -5;
inline constexpr int OpCommonView = -4;
inline constexpr int OpTranslate = -3;
inline constexpr int OpCoordinate = -2;
inline constexpr int OpJoin = -1;
inline constexpr int OpInvite = 0;
inline constexpr int OpViewBattleReport = 1;
inline constexpr int OpViewInfo = 2;
inline constexpr int OpSendEmail = 3;
inline constexpr int OpSendFlower = 4;
inline constexpr int OpShield = 5;
inline constexpr int OpUnShield = 6;
inline constexpr int OpForbidLord = 7;
inline constexpr int OpShieldThisLord = 8;
inline constexpr int OpUnShieldThisLord = 9;
inline constexpr int OpViewAlliance = 10;
inline constexpr int OpShieldThisAlliance = 11;
inline constexpr int OpUnShieldThisAlliance = 12;
inline constexpr int OpCopy = 13;
inline constexpr int OpReport = 14;
inline constexpr int OpReportHeadImg = 15;
inline constexpr int OnKickOutAlliance = 16;
inline constexpr int OpViewPlayer = 17;
inline constexpr int OpBuy = 18;
inline constexpr int OpMuteUser = 19;
inline constexpr int OpKickUser = 20;
inline constexpr int OpSetOwner = 21;
inline constexpr int OpLookPlayer = 22;
inline constexpr int OpUnMuteUser = 23;
}  // namespace OpId

struct OpCfg {
  std::string_view name;  // the operation's name in OpId
  std::string_view des;   // text key of the button
  bool isCustom = false;  // a button for each place or player named in the message
};
// The configuration of an operation; null for an unknown id.
const OpCfg* OpConfig(int opId);
std::optional<int> opName2OpId(std::string_view name);

// Operations that every message offers, whatever its content: `OpSelf` if the player wrote the
// message, otherwise `OpNormalOther`.
inline constexpr int OpSelf[] = {OpId::OpCopy};
inline constexpr int OpNormalOther[] = {OpId::OpViewInfo, OpId::OpShield,    OpId::OpUnShield,
                                        OpId::OpCopy,     OpId::OpSendEmail, OpId::OpSendFlower};
// The picture of an operation's button; "" if it has none.
std::string_view rankingsImg(int opId);

// ---- lists of members and of players to choose from

namespace memberListDataType {
inline constexpr int dt_member = 1, dt_op = 2;
}  // namespace memberListDataType
namespace memberListOpType {
inline constexpr int op_add = 1, op_del = 2, op_ok = 3;
}  // namespace memberListOpType
namespace ctSelPlayerDataType {
inline constexpr int dt_player = 1, dt_groupBar = 2;
}  // namespace ctSelPlayerDataType
namespace selPlayerOpType {
inline constexpr int selPlayerOnly = 1, selPlayerJoinChatRoom = 2, selPlayerCreateChatRoom = 3,
                     selPlayerOnlineVoice = 4;
}  // namespace selPlayerOpType

// ---- kinds of input bar, named after what they offer

namespace ChatInputType {
inline constexpr int Input_Text = 1;
inline constexpr int Input_Text_Emo = 2;
inline constexpr int Input_Text_Emo_Horn = 3;
inline constexpr int Input_Text_Emo_Audio = 4;
inline constexpr int Input_Text_Audio = 5;
inline constexpr int Input_Text_Horn = 6;
inline constexpr int Input_Text_Emo_Audio_Horn = 7;
}  // namespace ChatInputType
constexpr bool hasEmoInput(int inputType) {
  return (inputType >= ChatInputType::Input_Text_Emo &&
          inputType <= ChatInputType::Input_Text_Emo_Audio) ||
         inputType == ChatInputType::Input_Text_Emo_Audio_Horn;
}

// ---- statuses of messages in the older chat

namespace netStatus {
inline constexpr int default_ = 0, sending = 1, uploading = 2, downloading = 3, translating = 4;
}  // namespace netStatus
namespace warnStatus {
inline constexpr int default_ = 0, warn_sending = 1, warn_uploading = 2, warn_downloading = 3,
                     warn_translating = 4;
}  // namespace warnStatus
namespace playStatus {
inline constexpr int default_ = 0, playing_audio = 1;
}  // namespace playStatus
namespace readStatus {
inline constexpr int default_ = 0, audio_unread = 1;
}  // namespace readStatus

// The picture that a gChatKeyWordEffectType sends across the chat; "" if it has none.
std::string getChatEffectPathByType(int effectType);

}  // namespace chatConst
