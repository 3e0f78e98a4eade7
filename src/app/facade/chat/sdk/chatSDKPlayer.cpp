// What the native chat shows of the player.
#include "app/common/language/i18n.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/constdef/player/dressDef.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/sdk/chatSDKManager.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/chat/allianceMsg.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/chat/chatSkinRead.h"
#include "app/state/chat/kingdomSettingAPI.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/overall/gametop.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/KWKingdomCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/system/json.h"

namespace {

// The id of the bubble, frame or head wear that belongs to the player's dress of that type; `usual`
// if the player wears none.
int looks(std::string_view dressType, std::optional<int> (*idOf)(int cid), int usual) {
  // Falls back to `usual` in two cases: no dress of the type is worn, or `idOf` finds no id for
  // the one that is worn.
  const Value dress = module<dressCtrl>().getCurDressID(dressType);
  return dress.isNothing() ? usual : idOf(dress.integer()).value_or(usual);
}

// The chats that the player can't write in yet, each with a message that names the castle level
// needed.
Table forbiddenTypes() {
  // Each row pairs a permission check with the type name sent to the native chat and the text key
  // of the refusal. A further chat needs just one more row.
  const struct {
    kingdomSettingAPI::Permission (*ask)();
    const char *type, *text;
  } questions[] = {
      {&kingdomSettingAPI::canChatInWorld, "kingdom", "common_text_3669"},
      {&kingdomSettingAPI::canChatInAlliance, "alliance", "common_text_3667"},
      {&kingdomSettingAPI::canUseKingdomBugle, "horn", "common_text_3670"},
  };
  Table refused;
  for (const auto& question : questions) {
    const kingdomSettingAPI::Permission permission = question.ask();
    // Only refusals are listed, so an empty result means that all three chats are open. If the
    // horn needs level 10, the entry has type "horn" and a message with 10 as its `lv`.
    if (!permission.isAllowed)
      refused.push(Table{{"type", question.type},
                         {"message", i18n(question.text, {{"lv", permission.level}})}});
  }
  return refused;
}

}  // namespace

Table chatSDKManager::getLordInfo() {
  // Returns before any player data is read; callers can tell this case by `playerId` 0.
  if (!gametop::isLoggedIn()) return {{"playerId", 0}};
  const lordInfoCtrl& lord = module<lordInfoCtrl>();
  const LordBase base = lord.getBaseInfo();
  const allianceMgr& alliance = module<allianceMgr>();
  const bool isKing = chatFunctions::getIsSelfKing();
  // `home` is 0 if no source kingdom is known, and `originalKId` then falls back to the current
  // one. With `kid` 12, a `home` of 0 gives 12 and a `home` of 5 gives 5.
  const int kid = module<gametop>().getKingdomID(), home = lord.getSourceKid();
  int bubble = looks(gDressType::CHAT_TEXT_FRAME, &chatSkinRead::getBubbleIDByCid,
                     gBubbleId::BUBBLE_ID_NORMAL);
  int headWear = looks(gDressType::CHAT_AVATAR_CROWN, &chatSkinRead::getHeadWearIDByCid,
                       gHeadWearId::HEAD_ID_NORMAL);
  // A king gets the royal bubble and head wear only in place of the normal ones, so a dress that
  // the player chose wins. The test is on the resulting id, so a worn dress without an id of its
  // own counts as normal too. The avatar frame has no such royal variant.
  if (isKing && bubble == gBubbleId::BUBBLE_ID_NORMAL) bubble = gBubbleId::BUBBLE_ID_KING;
  if (isKing && headWear == gHeadWearId::HEAD_ID_NORMAL) headWear = gHeadWearId::HEAD_ID_KING;
  // `forbiddenTypes` is stored as JSON text, so it is encoded a second time when the whole table
  // is sent. It is written as [] if nothing is refused. `isForbidden` is the reverse of `canChat`,
  // and a pyramid kingdom shows a fixed translated name instead of its kingdom name.
  return {
      {"playerId", base.uid()},
      {"allianceId", alliance.getOwnAid()},
      {"allianceName", alliance.getAllianceProperty("abbr")},
      {"allianceFullName", alliance.getAllianceProperty("name")},
      {"nickName", base.nickName()},
      {"isKing", isKing},
      {"isLegendKing", chatFunctions::getIsSelfLegendKing()},
      {"isHegemon", chatFunctions::getIsSelfHegemon()},
      {"alv", module<memberMgr>().getOwnMember().minfo().rank()},
      {"bubbleId", bubble},
      {"avatarFrameId", looks(gDressType::CHAT_AVATAR_FRAME, &chatSkinRead::getHeadIDByCid,
                              gAvatarFrameId::AVATAR_FRAME_ID_NORMAL)},
      {"headWearId", headWear},
      {"isVip", lord.getVip().isVip},
      {"vipLv", lord.getVip().vipLv},
      {"imageId", base.imageId()},
      {"avatarUrl", lord.getAvatar()},
      {"isAllianceForbidden", module<allianceMsg>().isLordInShieldList(base.uid())},
      {"isForbidden", !module<chatCtrl>().canChat()},
      {"kid", kid},
      {"kname", worldMapDefine::isPyramidKingdomID(kid)
                    ? i18n("new_battlefield_title_01")
                    : module<KWKingdomCtrl>().getKingdomName(true)},
      {"originalKId", home == 0 ? kid : home},
      {"forbiddenTypes", json::write(forbiddenTypes(), json::Empty::List)},
  };
}
