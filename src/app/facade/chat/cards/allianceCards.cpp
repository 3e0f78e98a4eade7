// Cards shared between alliance members, and invitations to an alliance.
#include "app/common/language/i18n.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/facade/chat/cards/cardOpening.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/sdk/VoiceChatSDKManager.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/world/navigation.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/allianceWorks/allianceTreasureCtrl.h"
#include "app/state/allianceWorks/allianceTreasureltCtrl.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/tellLoss.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/world/worldMapDefine.h"

using namespace cardOpening;
using namespace gChatDataType;
using namespace gChatSysMsgType;

namespace {

// The notice carries the treasure's id and quality; its name is made from both.
std::string treasure(const Notice& n) {
  return i18n("allitreas_text_21",
              {{"name", allianceTreasureltCtrl::getTreasureName(n.v["teasureID"].integer(),
                                                                n.v["quality"].integer())}});
}

// The checks run from the general to the particular, and the first that fails ends the tap. tip()
// returns nothing, so `return tip(...)` shows the reason and leaves the handler in one statement.
void onMenuCommonView_allianceTreasure(const SharedCard&) {
  if (worldMapDefine::isInWarForbid()) return;
  if (module<conquestWarCtrl>().isPlayerConquestWarMigration()) return tip("common_text_3302");
  // The level of the depot decides whether the player can use treasures yet.
  if (!allianceTreasureCtrl::isOpenWith(gGetDepotLv())) return tip("allitreas_text_03");
  auto store = VornDCreatePanel("allianceStoreHouseView");
  store->show();
  // The storehouse opens on its own page; this call then switches it to the list of treasures that
  // need help.
  store->call("gotoBtn", {ALLIANCE_TREASURE_HELP_LIST});
}
// Nothing refers to this constant by name. It takes effect by being in
// FeatureEntry<ChatCard>::all(), where chatCard() and cardOfMessage() look for it. The same holds
// for the other entries below.
const FeatureEntry<ChatCard> treasureHelp({.dataType = dataType_allianceTreasure,
                                           .open = onMenuCommonView_allianceTreasure,
                                           .messages = {{alliance_treasure, treasure}}});

// ---- the alliance's beast

std::string unreadable(const Notice&) { return i18n("common_text_4425"); }

// The tap opens the war hall and needs nothing from the card. The text is the same for every such
// message, as unreadable() ignores the notice.
const FeatureEntry<ChatCard> beastRally({.dataType = dataType_alliance_beast_rally,
                                         .open = onMenuCommonView_rally,
                                         .messages = {{alliance_beast_rally, unreadable}}});

void onMenuCommonView_alliance_beast(const SharedCard&) {
  jump("onMenuCommonView_alliance_beast", [] {
    // Looked up when the delayed call runs, not at the tap. Without an altar the player gets a tip
    // and the panels stay open, since they are removed only after the map has been told where to
    // go.
    auto altar = module<allianceTerritoryAPI>().getMainBuildingPos(gAllianceBuilding::ALTAR);
    if (!altar) return tip("alliance_beast_notice_04");
    VornDGotoWorldMapPoint(Table{{"x", altar->x}, {"y", altar->y}}, true);
    VornDRemoveAllPanelFromManager();
  });
}
const FeatureEntry<ChatCard> beastCall({.dataType = dataType_alliance_beast_call,
                                        .open = onMenuCommonView_alliance_beast,
                                        .messages = {{alliance_beast_call, unreadable}}});
// Opens in the same way as beastCall; the type and the message are what differ.
const FeatureEntry<ChatCard> beastTrial({.dataType = dataType_alliance_beast_trial,
                                         .open = onMenuCommonView_alliance_beast,
                                         .messages = {{alliance_beast_trial, unreadable}}});

// ---- members

std::string appointed(const Notice& n) {
  // The notice holds the office as a value, which is turned into its name here.
  return i18n(
      "alliance_office_text_23",
      {{"name", n.v["name"]}, {"office", allianceDesRead::getOfficialName(n.v["official"])}});
}
// Without `open`, opensSomething() is false for this type, so the message shows no link.
const FeatureEntry<ChatCard> official({.dataType = dataType_allianceOfficial,
                                       .messages = {{alliance_official_appoint, appointed}}});

std::string askedForWish(const Notice&) { return i18n("Town_text_84"); }

void onMenuCommonView_dataType_wish_askhelp(const SharedCard& s) {
  // This card keeps nothing of the message's content, so the player and the kid are taken from the
  // record.
  Value playerId = s.record.playerId(), kid = s.record.serverMsg()["kid"];
  // isSealed() has already told the player why, so no second tip is needed.
  if (isSealed(s)) return;
  // The level itself is enough: if unlockLevel() is 10, a castle of level 9 is refused and one of
  // level 10 passes.
  if (gGetCastleLv() < unlockLevel())
    return tip("hero_assign_des_08",
               {{"build", gGetBuildName(BUILDID::CASTLE)}, {"lv", unlockLevel()}});
  auto alliance = module<allianceMgr>().getAlliance();
  // Three cases share one tip: the player has no alliance, the one who asked isn't a member of it,
  // or the wish is the player's own. The test for no alliance has to come first, as the next one
  // uses the alliance.
  if (!alliance || !alliance->hasMember(playerId) ||
      chatFunctions::getIsPlayerSelf(playerId) == true)
    return tip("notice_0162");
  // Points the home page module at the other player before the fountain is created for the same
  // player.
  askModule("homePageCtrl", "initData", {Table{{"targetKid", kid}, {"targetUid", playerId}}});
  auto fountain = VornDCreatePanel("wishFountainView");
  fountain->show();
  fountain->initData({kid, playerId, s.record.nickName(), true});
}
// If this client lacks the fountain's screen, `needs` makes opensSomething() false and the message
// has no link.
const FeatureEntry<ChatCard> wish({.dataType = dataType_wish_askhelp,
                                   .open = onMenuCommonView_dataType_wish_askhelp,
                                   .messages = {{wish_askhelp, askedForWish}},
                                   .keeps = ChatCard::Keeps::Nothing,
                                   .needs = "wishFountainView"});

void onMenuCommonView_alliance_team_attr(const SharedCard& s) {
  // The panel gets the card's attrInfo, not the whole card.
  openPanel("allianceTeamAttrDetailView", {s.card["attrInfo"], true});
}
// No system message belongs to this card, so cardOfMessage() never returns it; it is found by its
// type.
const FeatureEntry<ChatCard> team({.dataType = dataType_alliance_team_attr,
                                   .open = onMenuCommonView_alliance_team_attr});

std::string voiceRoomOpened(const Notice& n) {
  return i18n("common_text_3298", {{"roomName", n.v["roomName"]}});
}

void onMenuCommonView_share_voice_room(const SharedCard&) {
  VoiceChatSDKManager::getInstance().openView();
}
// The tap goes through the voice chat manager, so the panel named in `needs` serves just as the
// test of whether this client has the feature. Of the message's content, the chat stores the
// values.
const FeatureEntry<ChatCard> voiceRoom({.dataType = dataType_share_voice_room,
                                        .open = onMenuCommonView_share_voice_room,
                                        .messages = {{share_voice_room, voiceRoomOpened}},
                                        .keeps = ChatCard::Keeps::Values,
                                        .needs = "voiceChatListView"});

// A record without an alliance's id makes the tap do nothing. Otherwise the screen opens later,
// with the answer, and not in this handler.
void inviteAlliance(const SharedCard& s) {
  // {"from", "chat"} makes the server's answer open the alliance's screen.
  if (!s.record.allianceId().isNothing())
    tellLoss(
        module<allianceQuery>().reqAllianceByID(s.record.allianceId(), Table{{"from", "chat"}}));
}
const FeatureEntry<ChatCard> invitation({.dataType = dataType_invite_time, .open = inviteAlliance});

}  // namespace
