/*
 * Decides which buttons a chat message offers when tapped. The channel and the sender first give a
 * menu type, which selects a fixed, ordered list of candidate operations. Each candidate then
 * passes through one test against the record, the player's alliance and the lists of silenced
 * players, and those that pass keep their order. Nothing is stored between calls, so the answer
 * reflects the state at the moment of the tap.
 */
#include "app/facade/chat/chatMenuMgr.h"

#include <span>

#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/chat/chatConst.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/condTypeDef.h"
#include "app/facade/chat/cards/chatCard.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/chat/condParser.h"
#include "app/state/player/lordLocalData.h"

CHAT_MANAGER(chatMenuMgr);

namespace {

using namespace chatConst::OpId;

constexpr int kSystemSpeaker = 1000;

// Operations on the player's own messages and on those of others, in the order of the buttons.
constexpr int kSelf[] = {OpCopy, OpCommonView};
// The order here is the order on screen, as getMenus filters this list without sorting it. An
// operation needs both an entry here or in kSelf and a case in isOffered to appear.
constexpr int kOther[] = {OpCopy,
                          OpTranslate,
                          OpOriginText,
                          OpCommonView,
                          OpUnShield,
                          OpShield,
                          OpReportHeadImg,
                          OpInvite,
                          OpJoin,
                          OpReport,
                          OpForbidLord,
                          OpBuy,
                          OpUnShieldThisLord,
                          OpShieldThisLord,
                          OpUnShieldThisAlliance,
                          OpShieldThisAlliance};

// The operations that a menu of this gMenuType can have. There are none for escort news.
std::span<const int> menuCfgs(int menuType) {
  switch (menuType) {
    case gMenuType::chat_self:
      return kSelf;
    case gMenuType::chat_other:
      return kOther;
  }
  // An escort menu type ends up here, and the empty span makes getMenus return no operations.
  return {};
}

int menuTypeOf(const ChatRecord& record) {
  // Tested before the sender, so that the player's own escort news gets no menu either.
  if (record.chatChannel() == gChatChannel::ESCORTKINGDOM ||
      record.chatChannel() == gChatChannel::ESCORTALLIANCE)
    return gMenuType::escort_log;
  return chatFunctions::getIsPlayerSelf(record.playerId()) == true ? gMenuType::chat_self
                                                                   : gMenuType::chat_other;
}

bool isPlainText(const ChatRecord& record) {
  return record.dataType() == gChatDataType::dataType_text &&
         record.textType() == gChatTextType::text_plain && !record.isSysMsg();
}

// Whether the message is the notice that a player was silenced. The menu of that notice doesn't
// offer to silence the player again.
bool isSilencingNotice(const ChatRecord& record) {
  Value content = record.serverMsg()["content"];
  return record.isSysMsg() && content["textType"] == gChatTextType::text_id &&
         content["text"] == "alliance_chat_notice_02";
}

bool isOffered(int opId, const ChatRecord& record) {
  // Null for a data type without configuration, so each use below checks it first.
  const ChatDataTypeCfg* kind = gChatDataTypeCfg(record.dataType());
  Value playerId = record.playerId(), allianceId = record.allianceId();
  int channel = record.chatChannel();
  bool isOfAlliance = allianceId.num() != 0;
  // These checks are lambdas so that they run only for the operations that need them.
  auto isLeader = [] { return condParser::verify(gCondType::allianceRank, gAllianceRank::R6); };
  auto isInAlliance = [] { return module<allianceMgr>().getAlliance().has_value(); };
  auto isLeaderOnBoard = [&] { return channel == gChatChannel::ALLIANCEMSG && isLeader(); };
  auto isSilenced = [&] { return condParser::verify(gCondType::playerInAllianceShiled, playerId); };
  auto isAllianceSilenced = [&] {
    return condParser::verify(gCondType::allianceInShield, allianceId);
  };
  switch (opId) {
    case OpCopy:
      // A type without configuration can still be copied, whereas OpCommonView below requires one.
      return !(kind && kind->noMenuCopy) && !record.isSysMsg();
    case OpCommonView:
      return kind && kind->needCommonView && opensSomething(record.dataType());
    case OpTranslate:
      return isPlainText(record) && !record.isShowTranslate().isTrue();
    case OpOriginText:
      return isPlainText(record) && record.isShowTranslate().isTrue();
    case OpUnShield:
      return condParser::verify(gCondType::playerInShiled, playerId);
    case OpShield:
      return !condParser::verify(gCondType::playerInShiled, playerId);
    case OpReportHeadImg: {
      std::string avatar = record.avatarUrl().text();
      // Only a picture that isn't one of the system's can be reported. A sender without an avatar
      // address has nothing to report.
      return !avatar.empty() && !lordLocalData::getIsSystemAvatar2(avatar);
    }
    case OpInvite:
      // Invite and join exclude each other: the first needs a sender without an alliance and a
      // player who has one, the second the reverse. An alliance id of 0 means no alliance.
      return !isOfAlliance && isInAlliance() &&
             condParser::verify(gCondType::alliancePermission, gAPermission::RECRUIT);
    case OpJoin:
      return isOfAlliance && !isInAlliance();
    case OpReport:
      return !record.isSysMsg() && record.dataType() != gChatDataType::dataType_emotion;
    case OpForbidLord:
      return channel == gChatChannel::ALLIANCE && isLeader() && !isSilenced() &&
             !isSilencingNotice(record);
    case OpUnShieldThisLord:
      return isLeaderOnBoard() && isSilenced();
    case OpShieldThisLord:
      return isLeaderOnBoard() && !isSilenced();
    case OpUnShieldThisAlliance:
    case OpShieldThisAlliance:
      // Offers one of the two operations. For a silenced alliance the comparison is true == true
      // for OpUnShieldThisAlliance, and true == false for OpShieldThisAlliance, which is left out.
      return isLeaderOnBoard() && isOfAlliance && isInAlliance() &&
             isAllianceSilenced() == (opId == OpUnShieldThisAlliance);
  }
  return false;
}

}  // namespace

std::vector<int> chatMenuMgr::getMenus(const ChatRecord& record) const {
  std::vector<int> menus;
  // Has to come before the loop. For another sender either OpShield or OpUnShield passes, so the
  // menu would otherwise not be empty.
  if (record.npcId().num() == kSystemSpeaker) return menus;
  for (int opId : menuCfgs(menuTypeOf(record)))
    if (isOffered(opId, record)) menus.push_back(opId);
  return menus;
}
