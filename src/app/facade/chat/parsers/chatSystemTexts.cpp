// Texts for system messages in the kingdom and alliance chats.
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/edition.h"
#include "app/facade/chat/cards/chatCard.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/parsers/chatNoticeTexts.h"
#include "app/facade/chat/parsers/noticeValues.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/overall/publicRead.h"
#include "app/state/world/kingPacksRead.h"

namespace {

using namespace gChatSysMsgType;

// Turns a system message's kind and values into text. systemText puts the content into a Notice
// and tries several sources in turn: the help texts, the text of a card, the kSystemTexts table,
// and last the message's own text filled with its values. The builders in the table read the
// values from n.v, and those that need a prepared name or place work it out before filling the
// text. Maps numbered from this constant on are shown without a kingdom.
constexpr int kFirstMapWithoutKingdom = 9999;

// ---- places

// The coordinates of a tile as players read them: these begin at 0, the server's at 1.
std::string place(const Value& pos) {
  // For example, the server's tile (5, 10) is shown as (4, 9).
  return i18n("common_text_4283_new_01", {{"x", pos["x"].num() - 1}, {"y", pos["y"].num() - 1}});
}

std::string mark(const Notice& n) {
  using namespace gAllianceMarkType;
  int flag = n.v["flag"].integer();
  std::string name = flag == attack    ? i18n("AllianceArea_text_80")
                     : flag == defence ? i18n("alliance_mark_002")
                     : flag == moon    ? i18n("AllianceArea_text_79")
                     : flag == star    ? i18n("alliance_mark_001")
                                       : "";
  // The member's own words follow the name of the flag after a colon. Without such words the name
  // stands alone, and an unknown flag leaves it empty.
  std::string words = n.v["custom"].text();
  return i18n("alliance_mark_005",
              {{"name", words.empty() ? name : name + ":"}, {"content", words}}) +
         " (" + place(n.v["pos"]) + ")";
}

std::string sharedPlace(const Notice& n) {
  std::string name = chatFunctions::parseMapObjName(n.v);
  // Map 9999 itself already counts as one without a kingdom, so 9998 is the last whose number is
  // shown.
  std::string where =
      n.v["mapId"].num() >= kFirstMapWithoutKingdom
          ? place(n.v)
          // This text also names the kingdom, so that the link made from it leads there.
          : i18n(gzym() ? "zym_common_text_4283_new_02" : "common_text_4283_new_02",
                 {{"k", n.v["mapId"]}, {"x", n.v["x"].num() - 1}, {"y", n.v["y"].num() - 1}});
  return name + "(" + where + ")";
}

Table atPlace(const Notice& n, Table params) {
  // The position goes in as the server sent it; only place() and sharedPlace() subtract 1.
  params.set("x", n.v["x"]);
  params.set("y", n.v["y"]);
  return params;
}
std::string allianceMine(const Notice& n) {
  return n.with(atPlace(
      n, {{"name", n.v["name"]}, {"superRes", allianceDesRead::getBuildName(n.v["superRes"])}}));
}
std::string roseGarden(const Notice& n) {
  // Fills the same places as allianceMine, but here the building's name is made from its level.
  return n.with(atPlace(n, {{"name", n.v["name"]},
                            {"superRes", i18n("RoseGarden_text_01", {{"lv", n.v["level"]}})}}));
}

// ---- help between members

// Quality colours are made for dark backgrounds, so they are darkened for bright ones.
Color onBright(Color color) {
  // The product is cut to a whole number: 201 * 0.4 = 80.4 becomes 80. As all three parts shrink
  // by the same factor, the hue stays about the same.
  const auto darker = [](std::uint8_t part) { return std::uint8_t(part * 0.4); };
  return {darker(color.r), darker(color.g), darker(color.b)};
}

std::string help(const Notice& n, ChatRecord record) {
  // Lists count from 1 here, so this is the first reward; further ones aren't mentioned.
  Value reward = n.v["reward"][1];
  std::string item = publicRead::getName(reward["id"]);
  std::string count = " x" + reward["count"].text();
  // Fills the text's places for both versions, so that the plain and the styled one differ only in
  // how the reward is written.
  auto params = [&](const std::string& shownReward) {
    return Table{{"union1", "[" + n.v["union1"].text() + "]"},
                 {"union2", "[" + n.v["union2"].text() + "]"},
                 {"name1", n.v["name1"]},
                 {"name2", n.v["name2"]},
                 {"reward", shownReward}};
  };
  // Though the record is passed by value, this reaches the caller's record, as copies of a
  // ChatRecord share one table. That is also why newRecord copies the table explicitly.
  record.contentSimple(i18n(n.text, params(item + count)));
  const Color quality = onBright(publicRead::getQualityColor(reward["id"]));
  std::string styled =
      VornDWrapHtmlTagByStyle(item, Table{{"color", VornDRGB2HtmlColor(quality)}}) +
      VornDWrapHtmlTagByStyle(count, Table{{"color", "#481A06"}});
  Table named{{"color", "#972B00"}};
  // The helped member, the alliance and the reward get the accent colour; union1, name1 and the
  // words around them fall under __default. The item and its count already carry colours of their
  // own inside the reward.
  return i18n_html(n.text, params(styled),
                   {{"union2", named},
                    {"name2", named},
                    {"reward", named},
                    {"__default", Table{{"color", "#190A00"}}}});
}

// ---- prisoners, gifts, events

std::string heroExecuted(const Notice& n) {
  std::string hero = heroRead::getHeroName(n.v["heroID"]);
  // The one who acted is named through the kingdom id, the prisoner with alliance and kingdom. A
  // hero without a known name appears as "NA", so the sentence has no gap.
  return n.with({{"name", taggedName(n, n.v["kid"])},
                 {"target", mailFunctions::getWrappedName(n.v["targetAbbr"], n.v["targetName"],
                                                          n.v["targetKid"])},
                 {"hero", hero.empty() ? "NA" : hero},
                 {"quality", heroRead::getHeroQuality2Word(n.v["quality"])}});
}

std::string memberGift(const Notice& n) {
  // Without a gift id there is nothing to look up, so a fixed word is returned instead of the
  // sentence.
  if (n.v["id"].isNothing()) return "undefined";
  return n.with({{"aalliance", n.v["aAbbr"].text()},
                 {"alord", n.v["aName"].text()},
                 {"balliance", n.v["bAbbr"].text()},
                 {"blord", n.v["bName"].text()},
                 {"giftName", i18n(kingPacksRead::getItem(n.v["id"]).name())}});
}

// The texts of system messages, except those shown as cards (see cards/).
const NoticeText kSystemTexts[] = {
    {res_placement, allianceMine},
    {res_complete, allianceMine},
    {rose_garden_build_complete, roseGarden},
    {rose_garden_build_begin, roseGarden},
    {alliance_building_ask_for_help,
     [](const Notice& n) {
       return n.with({{"build", allianceDesRead::getBuildName(n.v["bid"])},
                      {"X", n.v["x"]},
                      {"Y", n.v["y"]}});
     }},
    {alliance_flag, mark},
    {map_pos, sharedPlace},
    {seize_the_treasure,
     [](const Notice& n) {
       return n.with({{"item", itemName(n.v["item"])}, {"num", n.v["num"]}});
     }},
    {pyramid_post_season_time, spanText},
    {alliance_player_gift, memberGift},
    {hero_prison_execute, heroExecuted},
    {gChatSysMsgType::monsterfiesta_refresh,
     [](const Notice& n) {
       // The same words as in the notice to the kingdom.
       Table notice = n.content.table.copy();
       // Changes the kind on a copy, so that the message's own content stays as it is. kingdomText
       // must keep a text for this kind, because its result is dereferenced directly.
       notice.set("kingdomMsgType", gSystemNoticeKingdomMsgTypeDef::monsterfiesta_refresh);
       return *chatNotices::kingdomText(notice);
     }},
};

}  // namespace

std::optional<std::string> chatNotices::systemText(const ChatContent& content, ChatRecord record) {
  Notice n(content);
  std::string kind = content.chatSysMsgType().text();
  // Handled apart from the table because help() also writes to the record, which the table's
  // builders don't receive.
  if (kind == help_trainging || kind == help_wish) return help(n, record);
  // A card without a text function doesn't end the search; the table and the message's own text
  // still get their turn.
  if (auto shown = cardOfMessage(kind).message; shown && shown->text) return shown->text(n);
  // The first entry with a matching kind wins, so a second entry for the same kind would have no
  // effect.
  for (const NoticeText& text : kSystemTexts)
    if (text.kind == kind) return text.build(n);
  // Without a text of its own the message can't be shown, and the caller gets nothing rather than
  // an empty string.
  if (n.text.empty()) return {};
  return n.with(n.v);
}
