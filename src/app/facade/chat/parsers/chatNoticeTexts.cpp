/*
 * Turns system notices and red packets into the sentences that the chat shows. kingdomText
 * searches kKingdomTexts for the notice's kind and calls the builder in that row, while textOfKey
 * treats chests, bowls and castles itself; both fall back to filling the text with the notice's
 * raw values. They first wrap the content in a Notice, from which the builders take the text key,
 * the values in v and the content. The builders turn ids, times and kingdom numbers into words
 * with the small helpers near the end. redPacketText works without a Notice and chooses by the
 * type of red envelope.
 */
#include "app/facade/chat/parsers/chatNoticeTexts.h"

#include "app/common/language/directionMarks.h"
#include "app/common/language/valueTexts.h"
#include "app/common/rules/gameDefines.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/facade/chat/parsers/noticeValues.h"
#include "app/state/alliance/allianceOfficerDesRead.h"
#include "app/state/base/configTable.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/contests/hegemonRead.h"
#include "app/state/contests/pyramidBuildingRead.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"
#include "app/state/overall/publicRead.h"
#include "app/state/shop/rechargeRead.h"
#include "engine/system/clock.h"

namespace {

using namespace gSystemNoticeKingdomMsgTypeDef;

// In the tables of chests and bowls, notice1 is the key of the text for appearing and notice2 the
// key for vanishing.
const ConfigTable chests("chestpackshow");
const ConfigTable bowls("treasurebowlshow");
const ConfigTable blessings("lucky_bless_type");

// ---- chests and bowls that appear on the map

std::string appeared(const Notice& n) {
  // The class selects a special text. If it is missing, or its row has no key, the notice's own
  // text is used with the same values.
  Value kind = n.content.table["class"];
  if (kind.isNothing()) return n.with(n.v);
  // For bowls the class is the id of the row, so one lookup is enough.
  if (n.content.kingdomMsgType() == world_new_treasure_bowl) {
    Value key = bowls.value(kind, "notice1");
    return key.isNothing() ? n.with(n.v) : i18n(key.text(), n.v);
  }
  Value key;
  // Class 1 reads row 1 directly. Any other class is compared with the type column, so class 3
  // finds a row of type 3 whatever its id is. The loop doesn't stop at a match: if several rows
  // fit, the last one visited counts.
  if (kind.num() == 1) key = chests.value(1, "notice1");
  for (auto [id, row] : chests.rows())
    if (kind.num() != 1 && row["type"].num() == kind.num()) key = row["notice1"];
  return key.isNothing() ? n.with(n.v) : i18n(key.text(), n.v);
}

std::string willVanish(const Notice& n) {
  // One builder serves both kinds: the kind picks the table and the class picks the row. Without
  // notice2, the notice's own key is used, and the time is filled in either way.
  const ConfigTable& table = n.content.kingdomMsgType() == world_treasure_bowl_end ? bowls : chests;
  Value key = table.value(n.content.table["class"], "notice2");
  return i18n(key.isNothing() ? n.text : key.text(), {{"time", localTimeText(n.v["time"])}});
}

// ---- places that are fought for

std::string pyramidBuilding(const Value& id) { return pyramidBuildingRead::getName(id); }
std::string pyramidCamp(const Value& id) {
  // A missing camp gives an empty name and isn't looked up.
  return id.isNothing() ? "" : pyramidBuildingRead::getWarCampName(id);
}

std::string pyramidOccupied(const Notice& n) {
  // Indexed by the number of the building minus 1. Buildings 1 to 3 share a text; building 4 reads
  // keys[3], which is common_text_3213.
  static constexpr const char* keys[] = {
      "common_text_3212", "common_text_3212", "common_text_3212",
      "common_text_3213", "common_text_3214", "common_text_3215",
      "common_text_3216", "common_text_3217", "common_text_3218"};
  Value build = n.v["build"];
  int place = build.integer();
  // Keeps the index inside the nine keys. The number comes from the notice, so this check must
  // stay before the array is read.
  if (place < 1 || place > 9) return "undefine! build = " + build.text();
  return i18n(
      keys[place - 1],
      {{"name", pyramidCamp(n.v["name"])}, {"build", pyramidBuilding(build)}, {"num", n.v["num"]}});
}

std::string pyramidAttacked(const Notice& n) {
  Value build = n.v["build"];
  return n.with({{"name", pyramidCamp(n.v["name"])},
                 {"build", build.isNothing() ? Value() : Value(pyramidBuilding(build))},
                 {"time", n.v["time"]}});
}

std::string legendKing(const Notice& n) {
  // The name always goes through the pattern with the alliance's short name, with an empty one if
  // abbr is missing. hegemon below uses the bare name in that case.
  std::string name = i18n("common_text_186", {{"abbr", n.v["abbr"].text()}, {"name", n.v["name"]}});
  return n.with({{"name", withKid(name, n.v["kid"])}, {"build", i18n("common_text_4242")}});
}

std::string hegemon(const Notice& n) {
  std::string name = n.v["abbr"].isNothing()
                         ? n.v["name"].text()
                         : i18n("common_text_186", {{"abbr", n.v["abbr"]}, {"name", n.v["name"]}});
  // The building's name follows from the type of the map; without a type it stays empty.
  Value type = n.v["subMapType"];
  return n.with(
      {{"name", withKid(name, n.v["kid"])},
       {"build", type.isNothing() ? "" : hegemonRead::getNameBySubMaptype(type.integer())}});
}

std::string hegemonOpens(const Notice& n) {
  // Goes from the activity to its building and from there to the name. "NA" stands in for a
  // missing text key and for an activity without a building.
  Value build = hegemonRead::getBuildIdByActivityID(n.v["activityID"].integer());
  return i18n(n.text.empty() ? "NA" : n.text,
              {{"build", build.isNothing() ? "NA" : hegemonRead::getName(build.integer())}});
}

// ---- blessings, red packets, auctions, posts

std::string luckyBlessing(const Notice& n) {
  std::string des;
  // For a blessId that the table doesn't have, the description stays empty and the rest of the
  // notice is still shown.
  if (blessings.has(n.v["blessId"])) {
    Table row = blessings.row(n.v["blessId"]);
    // The table stores ten times the number that is shown: a discount of 150 reaches percentText
    // as 15.
    des = i18n(row["longDes"].text(), {{"count", percentText(row["discount"].num() / 10)}});
  }
  return n.with({{"Name", n.v["nickName"]}, {"des", des}});
}

std::string packetInChannel(const Notice& n) {
  // 1 and 2 have names; any other channel, or none, reads "unknown".
  int channel = n.v["channel"].integer();
  return n.with({{"name", taggedName(n)},
                 {"channel", channel == 1   ? i18n("common_text_069")
                             : channel == 2 ? i18n("common_text_070")
                                            : "unknown"}});
}

std::string nameOnly(const Notice& n) { return n.with({{"name", taggedName(n)}}); }
std::string nameWithKid(const Notice& n) {
  return n.with({{"name", withKid(taggedName(n), n.v["kid"])}});
}
std::string keyOnly(const Notice& n) { return i18n(n.text); }

std::string auction(const Notice& n) {
  return n.with(
      {{"item", itemName(n.v["item"])}, {"num", n.v["num"]}, {"remainTime", n.v["remainTime"]}});
}

std::string official(const Notice& n) {
  Table params{{"nickNameKing", n.v["nickNameKing"]}, {"nickNameOther", n.v["nickNameOther"]}};
  // There are three outcomes: no post gives "not define", a known post gives its translated name,
  // and a post that the module doesn't know leaves officialPos out of the parameters.
  Value post = n.v["officialPos"];
  Value info = askModule("officialInfoRead", "getInfoByType", {post});
  if (post.isNothing()) {
    params.set("officialPos", "not define");
  } else if (!info.isNothing()) {
    params.set("officialPos", i18n(info["name"].text()));
  }
  return n.with(params);
}

std::string monsterFeast(const Notice& n) {
  std::string text = i18n(n.text);
  // The hours are a second sentence, added when the notice has a time: 3 becomes "3:00".
  if (!n.v["time"].isNothing())
    text += i18n("master_text_04", {{"hours", n.v["time"].text() + ":00"}});
  return text;
}

// kingdomText takes the first row whose kind matches, so a second row for the same kind would have
// no effect. A kind needs a row when its values must be converted or renamed; without one, they
// fill the text as they came.
const NoticeText kKingdomTexts[] = {
    {adjust_res,
     [](const Notice& n) {
       // The name is passed under two parameters, resName and resNameOut, and is "not define" if
       // the notice has no resId.
       std::string res = itemName(n.v["resId"], "not define");
       return n.with(
           {{"nickNameKing", n.v["nickNameKing"]}, {"resName", res}, {"resNameOut", res}});
     }},
    {alliance_officer,
     [](const Notice& n) {
       int officer = n.v["officer"].integer();
       return n.with({{"name", n.v["name"]},
                      {"officer", i18n(allianceOfficerDesRead::getOfficerName(officer))}});
     }},
    {new_officer, official},
    {world_treasure_box_end, willVanish},
    {world_treasure_bowl_end, willVanish},
    {big_red_gift, packetInChannel},
    {cash_red_gift, packetInChannel},
    {conquest_war_invade,
     [](const Notice& n) {
       // The field is spelled kingDomNum here but kingdomNum in the war_conquer notices below. The
       // spelling is the key of the lookup, so making them alike would lose the value.
       return n.with({{"name", taggedName(n)}, {"kingDomNum", n.v["kingDomNum"]}});
     }},
    {flower_large_gift,
     [](const Notice& n) {
       // The sender's kingdom is in the notice's outer table, not among its values. The receiver
       // is named without a kingdom.
       return n.with(
           {{"nameSend", mailFunctions::getWrappedName(n.v["abbrSend"], n.v["nameSend"],
                                                       n.content.table["sndKID"])},
            {"nameReceive", mailFunctions::getWrappedName(n.v["abbrReceive"], n.v["nameReceive"])},
            {"num", n.v["num"]}});
     }},
    {marshal_online, nameWithKid},
    {marshal_offline, nameWithKid},
    {king_online, nameOnly},
    {monsterpalce_superaward_normal, nameOnly},
    {monsterpalce_superaward_elite, nameOnly},
    {godBeast_open, keyOnly},
    {godBeast_rebirth, keyOnly},
    {luckybless_rare, luckyBlessing},
    {emperor_rare,
     [](const Notice& n) {
       return n.with({{"name", n.v["nickName"]}, {"item", itemName(n.v["item"][1])}});
     }},
    {order_red_gift,
     [](const Notice& n) {
       return n.with({{"name", n.v["nickName"]}});
     }},
    {open_escort_buff_kingdom,
     [](const Notice& n) {
       return n.with({{"abbr", n.v["abbr"]},
                      {"time", serverTimeText(n.v["time"])},
                      {"allianceName", n.v["allianceName"].text()}});
     }},
    {open_escort_buff_alliance,
     [](const Notice& n) {
       return n.with({{"time", serverTimeText(n.v["time"])}});
     }},
    {open_group_buy_good,
     [](const Notice& n) {
       return n.with({{"name", itemName(n.v["itemId"])},
                      {"itemNum", n.v["itemNum"]},
                      {"num", n.v["num"]},
                      {"gold", n.v["gold"]}});
     }},
    {seize_the_treasure_begin,
     [](const Notice& n) {
       return n.with({{"item", itemName(n.v["itemId"])}, {"num", n.v["num"]}});
     }},
    {seize_the_treasure_end,
     [](const Notice& n) {
       return n.with(
           {{"name", taggedName(n)}, {"item", itemName(n.v["itemId"])}, {"num", n.v["num"]}});
     }},
    {gSystemNoticeKingdomMsgTypeDef::monsterfiesta_refresh, monsterFeast},
    {war_conquer_atk,
     [](const Notice& n) {
       return n.with({{"name", taggedName(n)}, {"kingdomNum", n.v["kingdomNum"]}});
     }},
    {war_conquer_def,
     [](const Notice& n) {
       // Here the kingdom's number becomes part of the name, whereas war_conquer_atk passes it as
       // a parameter of its own.
       return n.with({{"name", taggedName(n, n.v["kingdomNum"])}});
     }},
    {auction_good_item_begin, auction},
    {auction_good_item_will_end, auction},
    {pyramid_occupy_build, pyramidOccupied},
    {pyramid_attack_build, pyramidAttacked},
    {pyramid_occupy_all_build, pyramidAttacked},
    {legendking_attack_build, legendKing},
    {legendking_first_kill, legendKing},
    {legendking_new_king, legendKing},
    {legendking_will_end_early, legendKing},
    {hegemon_attack_build, hegemon},
    {hegemon_first_kill, hegemon},
    {hegemon_new_king, hegemon},
    {hegemon_will_end_early, hegemon},
    {hegemon_build_will_begin, hegemonOpens},
};

}  // namespace

// ---- values

std::string withKid(const std::string& name, KingdomId kid) {
  // "Fox" and 12 give "Fox#12"; without a kingdom the name stays as it is.
  return kid.isNothing() ? name : name + "#" + kid.text();
}
std::string taggedName(const Notice& n, KingdomId kid) {
  return mailFunctions::getWrappedName(n.v["abbr"], n.v["name"], kid);
}
std::string itemName(const Value& id, const char* fallback) {
  // The fallback covers a missing id. An id that is present goes to publicRead, whatever it holds.
  return id.isNothing() ? fallback : publicRead::getName(id);
}
std::string serverTimeText(const Value& time) {
  // Adds gZeroTimeZoneDiffTime before formatting, as the escort texts do, so that both show the
  // same time for the same value.
  return _p(formatTime("!%Y-%m-%d %H:%M:%S", time.num() + gZeroTimeZoneDiffTime()));
}
// Shows the time of day without the date and, unlike serverTimeText, without shifting it.
std::string localTimeText(const Value& time) { return _p(formatTime("%H:%M:%S", time.num())); }
std::string spanText(const Notice& n) {
  return n.with({{"beginTime", serverTimeText(n.v["beginTime"])},
                 {"endTime", serverTimeText(n.v["endTime"])},
                 {"zone", pyramidWarltCtrl::clockZone()}});
}

// ---- texts

std::string chatNotices::textOfKey(const ChatContent& content) {
  Notice n(content);
  std::string kind = content.kingdomMsgType().text();
  // The value of the field `name`, followed by the kingdom's number if the notice has one.
  auto away = [&](const char* name) {
    // A kingdom number of 12 adds "#12"; 0 adds nothing.
    Value kid = n.v["sourceKid"];
    return n.v[name].text() + (kid.num() != 0 ? "#" + kid.text() : "");
  };
  if (kind == world_new_treasure_box || kind == world_new_treasure_bowl) return appeared(n);
  // The field and the parameter are both spelled abr here, unlike abbr in the other notices.
  if (kind == castle_occupy) return n.with({{"abr", n.v["abr"]}, {"nickName", away("nickName")}});
  if (kind == castle_occupy_with_7 || kind == castle_occupy_with_7_50)
    return n.with({{"time", n.v["time"]}, {"allianceName", away("allianceName")}});
  return n.with(n.v);
}

std::optional<std::string> chatNotices::kingdomText(const ChatContent& content) {
  Notice n(content);
  std::string kind = content.kingdomMsgType().text();
  // A linear search by kind. The function returns a text in every case, as unlisted kinds use
  // their raw values.
  for (const NoticeText& text : kKingdomTexts)
    if (text.kind == kind) return text.build(n);
  return n.with(n.v);
}

std::optional<std::string> chatNotices::redPacketText(const ChatContent& content) {
  // Returns nothing for other envelope types and for a gift package whose text isn't a table of
  // languages, so the caller needs a text of its own for these.
  int type = RedPacketInfo(content.redPacketInfo()).redEnvelopesType();
  if (type == gRedEnvelopesType::RED_PACKAGE_ACTIVITY) {
    Value page = rechargeRead::getPageViewData(content.values()["giftid"]);
    std::string name = page["activeName"].text();
    // The activity's name is itself a text key and is translated first. An empty one is passed on
    // as it is and not looked up.
    return i18n("common_text_4107", {{"giftname", name.empty() ? name : i18n(name)}});
  }
  if (type != gRedEnvelopesType::GIFT_PACKAGE_ACTIVIT || !content.text().isTable()) return {};
  // Tries the game's language first and English second. If the game runs in "de" and the table has
  // just "en", the English text is shown; with neither, the result is "undefined".
  for (const std::string& language : {GameLanguageCopy, std::string("en")})
    if (Value text = content.text()[Key::known(language)]; text.isText()) return text.text();
  return "undefined";
}
