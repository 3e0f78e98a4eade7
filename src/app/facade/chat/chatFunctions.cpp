/*
 * Answers questions the chat asks about the player, red packets, shared map objects and open
 * channels, from state that other modules own. The functions shown keep nothing between calls, so
 * each answer reflects the moment of the call. The checks for the player's own messages and
 * packets rest on getSelfId, which gives nothing before the login; they then answer "unknown" or
 * false. Sending a complaint is the one task with an effect beyond the device, and its result
 * comes back through a callback.
 */
#include "app/facade/chat/chatFunctions.h"

#include "app/common/device/appStore.h"
#include "app/common/device/httpRequests.h"
#include "app/common/device/serverConfig.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/facade/army/islandltCtrl.h"
#include "app/facade/native/userSDKManager.h"
#include "app/state/allianceWorks/allianceRoseGardenltCtrl.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/chat/chatSkinRead.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/contests/placeNames.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/base/log.h"
#include "engine/network/http.h"
#include "engine/system/clock.h"
#include "engine/system/digest.h"
#include "engine/system/json.h"

// ---- the player who is logged in

Value chatFunctions::getSelfId() {
  // A uid of 0 means nobody is logged in. It becomes nothing, so callers can't mistake it for a
  // real id.
  long long uid = module<realmWorld>().own().uinfo().uid();
  return uid ? Value(uid) : Value();
}
Value chatFunctions::getSelfImageId() { return module<lordInfoCtrl>().getBaseInfo().imageId(); }
Value chatFunctions::getSelfAvatar() { return module<lordInfoCtrl>().getAvatar(); }
Value chatFunctions::getSelfNickName() { return module<lordInfoCtrl>().getBaseInfo().nickName(); }
Value chatFunctions::getSelfSourceKID() { return module<lordInfoCtrl>().getMapSourceKid(); }

// Has three results: true, false, or no value before the login. Compare it with `== true` as the
// callers here do, because an optional that holds false still passes a bare `if`.
std::optional<bool> chatFunctions::getIsPlayerSelf(PlayerId playerId) {
  Value self = getSelfId();
  return self.isNothing() ? std::nullopt : std::optional(playerId.num(-1) == self.num());
}

bool chatFunctions::getIsSelfKing() {
  // Either source is enough: the status of the kingdom or the player's own office.
  return worldMapDefine::kingdomStatus() == gKingStatus::king ||
         module<lordInfoCtrl>().getLordInfo().official() == gKingOfficialType::king;
}
bool chatFunctions::getIsSelfLegendKing() {
  return askModule("legendLordCtrl", "getIsSelfLegendKing").isTrue();
}
bool chatFunctions::getIsSelfHegemon() { return false; }

bool chatFunctions::getIsSameDay(const Value& time1, const Value& time2) {
  auto seconds = [](const Value& time) { return time.isNumber() ? time.num() : 0; };
  double first = seconds(time1), second = seconds(time2);
  // This also covers two times without a number: both became 0, so they count as the same day.
  if (first == second) return true;
  // No day is longer than 25 hours, not even when the clocks go back.
  if (std::abs(first - second) > 25 * 3600) return false;
  // A short gap doesn't settle it: 23:59 and 00:01 are two minutes apart but on different days, so
  // the calendar dates are compared.
  CalendarDate a = deviceDate(first), b = deviceDate(second);
  return a.year == b.year && a.yearday == b.yearday;
}

// ---- red packets

bool chatFunctions::getIsRPClaimedAll(const RedPacketInfo& info) { return info.left() == 0; }

bool chatFunctions::getIsRPExpired(const RedPacketInfo& info) {
  // A stated flag wins whatever the packet's age, even if it says false. The send time decides
  // only when the flag is missing.
  Value stated = info.isExpired();
  return stated.isNothing() ? getIsRPExpiredByTime(info.begintime()) : stated.isTrue();
}

bool chatFunctions::getIsRPExpiredByTime(const Value& sendTime) {
  // A packet without a usable send time counts as expired. The limit itself is included: an age of
  // exactly gChatExpired::redPacket seconds is expired.
  return !sendTime.isNumber() || deviceSeconds() - sendTime.num() >= gChatExpired::redPacket;
}

bool chatFunctions::getIsSelfClaimedRP(const RedPacketInfo& info) {
  // Before the login getIsPlayerSelf has no value, so no claim matches and the result is false.
  for (const Value& claim : info.log().values())
    if (getIsPlayerSelf(claim["uid"]) == true) return true;
  return false;
}

bool chatFunctions::getIsPlayerRPSender(PlayerId playerId, const RedPacketInfo& info) {
  // The check for nothing comes first so that a missing player is not taken for the sender.
  // getIsSelfRPSender relies on it before the login.
  return !playerId.isNothing() && playerId.num() == info.sender().num(-1);
}
bool chatFunctions::getIsSelfRPSender(const RedPacketInfo& info) {
  return getIsPlayerRPSender(getSelfId(), info);
}
// That all shares are gone is not enough here; getIsRPClaimedAll is a separate test for that.
bool chatFunctions::isNeedShowRedPacketDetail(const RedPacketInfo& info) {
  return getIsRPExpired(info) || getIsSelfClaimedRP(info);
}
void chatFunctions::ShowRedPacketTip(const std::string& text) { VornDShowMsgTip(text); }

// ---- names

std::string chatFunctions::getNpcName(const Value&) { return i18n("mail_text_26"); }
std::string chatFunctions::getNpcHead(const Value&) { return "common_npc.png"; }

std::string chatFunctions::parseArmyListDes(const Table& armyList) {
  std::string names;
  // The slash goes before each name but the first: "Archers" and then "Riders" make
  // "Archers/Riders", and the brackets are added at the end. An empty list gives an empty text,
  // not "[]".
  for (const Value& army : armyList.values())
    names += (names.empty() ? "" : "/") + armyDesRead::getName(army);
  return names.empty() ? names : "[" + names + "]";
}

std::string chatFunctions::parseMapObjName(const Table& content) {
  using namespace gMapObjTypeDef;
  Value objId = content["objId"], level = content["level"], subType = content["subMapType"];
  // The lambda is called on the spot, so each case can simply return its name and the fallback for
  // an empty one stands in a single place below.
  auto named = [&]() -> std::string {
    switch (content["mapType"].integer()) {
      case mapObjTypePlayer:
      case mapObjTypeCampsite:
        // Without an alliance the bare player name is used, as the translated pattern has a place
        // for the abbreviation.
        if (content["leagueName"].text().empty()) return content["playerName"].text();
        return i18n("common_text_186",
                    {{"abbr", content["leagueName"]}, {"name", content["playerName"].text()}});
      case mapObjTypeResource:
        return i18n("common_text_472",
                    {{"level", level}, {"resName", worldMapDefine::getResourceName(objId)}});
      case mapObjTypeNpc:
        return i18n("common_text_100", {{"lv", level}}) + " " +
               worldMapDefine::getMonsterName(objId);
      case mapObjTypeRelics:
        return i18n("res_name_yiji");
      case mapObjTypeChest:
        return i18n(worldMapDefine::getChestpackShow(objId, level.integer())["name"].text());
      case mapObjTypeSuperResource:
        return worldMapDefine::getAllianceResourceNameByType(objId);
      case mapObjTypeBoss:
      case mapTypeHeroBattleBoss1:
      case mapTypeHeroBattleBoss2:
      case mapTypeGodBeast:
      case mapTypeWorshipBull:
      case mapTypeBossRandomPos:
      case mapTypeDragon:
      case mapTypeBossCapture:
        return i18n(worldMapDefine::getWorldBossName(objId));
      case mapTypeWildCattleRider:
        return i18n("bullrider_text_01", {{"lv", level}});
      case mapObjTypeAllianceBuild:
        return "(" + content["leagueName"].text() + ")" + placeName(content["mapType"], objId);
      case mapTypeStronghold:
        // The hero's name follows the level directly, with no space added here, and is left out if
        // no hero is set.
        return i18n("common_text_100", {{"lv", level}}) +
               (content["heroId1"].isTrue() ? heroRead::getHeroName(content["heroId1"]) : "");
      case mapTypePve:
        return islandltCtrl::getChapterName(objId);
      case mapTypeLargeResource:
        return worldMapDefine::getLargeResourceName(objId);
      case mapTypeRoseGarden: {
        // The building's name depends on the current activity as well as on the subtype, so the
        // activity is asked for at each call.
        int activity = askModule("allianceRoseGardenCtrl", "getActityType").integer();
        return i18n(allianceRoseGardenltCtrl::getBuildingName(activity, subType), {{"lv", level}});
      }
      case mapObjTypeCastale:
      case mapObjTypeBattery:
      case mapObjTypeBattlefieldSite:
      case mapObjTypeFortress:
      case mapObjTypeRemainsWar:
      case mapTypeRomeAncientRuins:
      case mapTypeFamousCity:
      case mapTypeNeutralBuild:
        return placeName(content["mapType"], objId, subType);
      // An unlisted type gives an empty name and so ends in the general text below. A new map type
      // needs its own case to be named.
      default:
        return {};
    }
  }();
  // Also catches known types whose lookup came back empty, such as a player without a name or
  // alliance.
  return named.empty() ? i18n("world_text_01") : named;
}

// ---- channels

chatFunctions::AreaChannel chatFunctions::isAreaChannelOpen() {
  // During a war the constant is not consulted: the cloud peak alone decides both whether the
  // channel is open and whether camps are shown. Outside a war camps are not shown.
  if (worldMapDefine::isInWar()) {
    bool isInCloudPeak = worldMapDefine::isInCloudPeak();
    return {isInCloudPeak, isInCloudPeak};
  }
  return {constantRead::getValueByKey("LANGUAGE_CHANNEL_OPEN").num() == 1, false};
}

void chatFunctions::sendComplain(const Table& data, const Fn<void(bool isSent)>& ended) {
  // Taken once and kept as text, because the same characters are both sent as "createtime" and
  // hashed into "sign". Reading the clock again could give a different second.
  std::string createTime = numberText(deviceSeconds());
  HttpFields form = {{"game", VornDGetPackageName().text()}};
  for (const char* field : {"complainid", "bycomplainid", "message", "serverid"})
    form.emplace_back(field, data[field].text());
  form.emplace_back("usercenterid", userSDKManager::userid.value_or(""));
  form.emplace_back("createtime", createTime);
  form.emplace_back("complaintype", data["complaintype"].text());
  form.emplace_back("appid", gSvrConfig()["appId"].text());
  form.emplace_back("other", json::write(Table{{"name", data["nickName"].text()}}));
  form.emplace_back("messagetime", data["messagetime"].text());
  // The field is left out altogether if no reason was chosen, rather than sent empty.
  if (Value reason = data["reportReason"]; !reason.isNothing())
    form.emplace_back("type", reason.text());
  form.emplace_back("sign", md5(createTime + gChatComplainKey()));
  std::string address = gSvrConfig()["complainAddr"].text();
  // Here `ended` runs before sendComplain returns, whereas with an address it runs when the answer
  // arrives. Callers must cope with both.
  if (address.empty()) return ended(true);  // the built-in realm has no moderators
  // The callback is captured by value, since the reference parameter may no longer be valid when
  // the answer arrives.
  Http::current().send({.url = address, .method = "POST", .form = form},
                       [ended](const HttpAnswer& answer) {
                         // A failure is logged and passed on as false; nothing here tries again.
                         if (!answer.isFine())
                           logWarning("chat: a complaint didn't arrive: " + answer.error);
                         ended(answer.isFine());
                       });
}
