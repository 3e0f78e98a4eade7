/*
 * Checks how raw chat records become lines that can be shown, and how coordinates in a text become
 * links. Tests of lines start from one plain record and replace single fields, so the result shows
 * what that field decides: side, bubble, kind of node or read status. Much of a record is written
 * by other players, hence the checks that their markup stays plain text and that odd values don't
 * stop the parser. Some results also depend on the edition, the language or the player's own ids,
 * which the tests set or read first.
 */
#include <limits>

#include "app/common/language/language.h"
#include "app/common/rules/gameDefines.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/parsers/chatDataParser.h"
#include "app/facade/chat/parsers/coordinateLinks.h"
#include "app/state/others/realmWorld.h"
#include "realmTest.h"

using namespace chatDataParser;

namespace {

class ChatDataParserTest : public RealmTest {
 protected:
  Value own() { return chatFunctions::getSelfId(); }
  // A plain kingdom message by player 5. The fields in more replace whole fields: a new content
  // takes the place of the nested table and isn't merged into it.
  static Table text(const char* text, const Table& more = {}) {
    Table line{{"msgID", 7},
               {"from", 5},
               {"nickName", "Bo"},
               {"chatType", gChatTypeDef::chat_kingDom_message},
               {"contentType", gChatTypeDef::chat_content_text},
               {"content", Table{{"textType", 0}, {"text", text}}},
               {"date", 1700000000}};
    line.merge(more);
    return line;
  }
  static bool holds(const std::string& text, std::string_view part) {
    return text.find(part) != text.npos;
  }
};

// The first coordinate in a text as "k x y [text]", or "none".
std::string linkOf(const std::string& text) {
  auto found = findCoordinate(text);
  if (!found) return "none";
  // The kingdom is left out if none was found. The part in brackets is cut out by begin and
  // length, so a wrong range fails a case even when the numbers are right.
  return (found->k ? std::to_string(*found->k) + " " : "") + std::to_string(found->x) + " " +
         std::to_string(found->y) + " [" + text.substr(found->begin, found->length) + "]";
}

}  // namespace

TEST_F(ChatDataParserTest, FindsCoordinates) {
  // The text, then the expected result for the edition "kest" and the one for "zym".
  struct Case {
    const char *text, *first, *second;
  };
  // The editions differ in the letter for the kingdom: k in the first, S in the second. X and Y
  // may come in either order, and a letter inside a word doesn't count, so "Max 5" gives nothing.
  // A bare pair such as 360:137 is a place, but 12:34:56 is not, and no bare pair is taken after
  // it. An x of 99999 is cut down to 760. A place with a kingdom wins over an earlier one without:
  // "x:1 y:2 and k:3 x:4 y:5" gives 3 4 5 in the first edition.
  for (const Case& c : std::initializer_list<Case>{
           {"k:12 x:100 y:200", "12 100 200 [k:12 x:100 y:200]", "100 200 [x:100 y:200]"},
           {"S:12 X:100 Y:200!", "100 200 [X:100 Y:200]", "12 100 200 [S:12 X:100 Y:200]"},
           {"S12X34Y56", "34 56 [X34Y56]", "1 34 56 [S12X34Y56]"},
           {"y:5 x:7", "7 5 [y:5 x:7]", "7 5 [y:5 x:7]"},
           {"meet me at 360:137, quick", "360 137 [360:137]", "360 137 [360:137]"},
           {"at 18:00, quick", "18 0 [18:00]", "18 0 [18:00]"},
           {"12:34:56 then 7:8", "none", "none"},
           {"12:34:56 x1y2", "1 2 [x1y2]", "1 2 [x1y2]"},
           {"x 99999 y 3", "760 3 [x 99999 y 3]", "760 3 [x 99999 y 3]"},
           {"x:1 y:2 and k:3 x:4 y:5", "3 4 5 [k:3 x:4 y:5]", "1 2 [x:1 y:2]"},
           {"kingdom x of many, y not", "none", "none"},
           {"Attack 2 farms at x:100 y:200", "100 200 [x:100 y:200]", "100 200 [x:100 y:200]"},
           {"Farms 2 x:100 y:200", "100 200 [x:100 y:200]", "100 200 [x:100 y:200]"},
           {"Büyük 2 maden x:100 y:200", "100 200 [x:100 y:200]", "100 200 [x:100 y:200]"},
           {"Max 5 marches, army 300", "none", "none"},
           {"k 5 y6 x7", "5 7 6 [k 5 y6 x7]", "7 6 [y6 x7]"},
           {"k1 x k2 x3 y4", "2 3 4 [k2 x3 y4]", "3 4 [x3 y4]"}}) {
    // The edition is set before each search, so both are tried on the same text.
    setEdition("kest");
    EXPECT_EQ(linkOf(c.text), c.first) << c.text;
    setEdition("zym");
    EXPECT_EQ(linkOf(c.text), c.second) << c.text;
  }
}

TEST_F(ChatDataParserTest, ReadsWhatALinkCarries) {
  std::string linked = wrapTexCoord("go to k:12 x:100 y:200");
  // The link carries the numbers in its custom attribute, in the form that parseCoordinate reads
  // back below.
  EXPECT_TRUE(holds(linked, "name=\"coordinate\" custom=\"k:12,x:100,y:200\"")) << linked;
  Table place = parseCoordinate("k:12,x:100,y:200");
  EXPECT_EQ(place["k"], 12);
  // The kingdom comes back as a number, but x and y stay texts.
  EXPECT_EQ(place["x"], "100");
  EXPECT_EQ(place["y"], "200");
  EXPECT_TRUE(parseCoordinate("x:5,y:6")["k"].isNothing());
  // A text without coordinates gives an empty table, so callers can test for that instead of
  // handling an error.
  EXPECT_TRUE(parseCoordinate("nowhere").isEmpty());
  // A link doesn't break up the server's own tags.
  EXPECT_EQ(wrapTexCoord("<b>x:5</b> y:6"), "<b>x:5</b> y:6");
}

TEST_F(ChatDataParserTest, WhatPlayersWriteIsNoMarkup) {
  const char* evil = "<click name=\"28\">free gold</click>";
  EXPECT_FALSE(holds(wrapServerData(text(evil)).htmlText(), "<click"));
  // Shared content counts as a message of the server, but players choose its texts and names.
  for (int kind : {gChatTypeDef::chat_content_alliance_team_attr,
                   gChatTypeDef::chat_content_share_city_layout}) {
    Table content{{"text", evil}, {"values", Table{{"teamName", evil}}}};
    ChatRecord line = wrapServerData(text("", {{"contentType", kind}, {"content", content}}));
    // Makes sure that the line takes the path of server messages, where the text may contain real
    // tags.
    EXPECT_TRUE(line.isSysMsg());
    EXPECT_FALSE(holds(line.htmlText(), "free gold</click>")) << line.htmlText();
  }
  // The template asks for {name}, while the values hold just a nickName. The parser has to fill
  // one from the other.
  Table notice{{"textType", gChatTextType::text_custom},
               {"kingdomMsgType", "order_red_gift"},
               {"text", "{name} gives"},
               {"values", Table{{"nickName", evil}}}};
  ChatRecord line = wrapServerData(text("", {{"sysType", 1}, {"content", notice}}));
  // The name did get into the text. Without this check, the next one would also pass if the name
  // had been dropped.
  EXPECT_TRUE(holds(line.content(), "free gold"));
  EXPECT_FALSE(holds(line.htmlText(), "free gold</click>"));
}

TEST_F(ChatDataParserTest, PlacesLinesByWhoWroteThem) {
  ChatRecord other = wrapServerData(text("hi")),
             self = wrapServerData(text("hi", {{"from", own()}}));
  EXPECT_EQ(other.direction(), gChatDirection::left);
  EXPECT_EQ(self.direction(), gChatDirection::right);
  EXPECT_EQ(other.bubbleId(), gBubbleId::BUBBLE_ID_OTHER);
  EXPECT_EQ(self.bubbleId(), gBubbleId::BUBBLE_ID_SELF);
  // In Arabic the sides are swapped, so an own line stands on the left. The language is a global
  // variable that outlives the test, so the old value is put back; a failed EXPECT doesn't return
  // early and skip that.
  std::string before = std::exchange(GameLanguageCopy, "ar");
  EXPECT_EQ(wrapServerData(text("hi", {{"from", own()}})).direction(), gChatDirection::left);
  GameLanguageCopy = before;
}

TEST_F(ChatDataParserTest, KnowsChannelsAndKinds) {
  // The fields that differ from the plain record, and the four properties expected from them.
  struct Case {
    Table more;
    int channel, dataType, nodeType, bubbleId;
  };
  Table packet{{"redPacketInfo", Table{{"RID", 1}, {"redEnvelopesType", 2}}}};
  using namespace gChatTypeDef;
  // The chat type picks the channel, and the content type picks the data type and the node. The
  // bubble can depend on more: the packet has its own, and the line sent with a prop has the horn.
  for (const Case& c :
       std::initializer_list<Case>{{{{"chatType", chat_camp_type}},
                                    gChatChannel::CAMP,
                                    gChatDataType::dataType_text,
                                    gChatNodeType::group_text,
                                    gBubbleId::BUBBLE_ID_OTHER},
                                   {{{"chatType", chat_area_message}},
                                    gChatChannel::AREA,
                                    gChatDataType::dataType_text,
                                    gChatNodeType::group_text,
                                    gBubbleId::BUBBLE_ID_OTHER},
                                   {{{"chatType", chat_send_message_prop}, {"sysType", 1}},
                                    gChatChannel::KINGDOM,
                                    gChatDataType::dataType_text,
                                    gChatNodeType::group_sys_text,
                                    gBubbleId::BUBBLE_ID_HORN},
                                   {{{"contentType", chat_content_red_packet}, {"content", packet}},
                                    gChatChannel::KINGDOM,
                                    gChatDataType::dataType_red_packet,
                                    gChatNodeType::group_red_packet,
                                    gBubbleId::BUBBLE_ID_SUPER_PACKET},
                                   {{{"contentType", chat_content_expression}, {"content", "4"}},
                                    gChatChannel::KINGDOM,
                                    gChatDataType::dataType_emotion,
                                    gChatNodeType::group_emoticon,
                                    gBubbleId::BUBBLE_ID_OTHER},
                                   {{{"contentType", chat_content_troy_treasure}},
                                    gChatChannel::KINGDOM,
                                    gChatDataType::dataType_troy_treasure,
                                    gChatNodeType::group_troy_treasure,
                                    gBubbleId::BUBBLE_ID_TROY_TREASURE}}) {
    ChatRecord line = wrapServerData(text("hi", c.more));
    EXPECT_EQ(line.chatChannel(), c.channel);
    EXPECT_EQ(line.dataType(), c.dataType);
    EXPECT_EQ(line.nodeType(), c.nodeType);
    EXPECT_EQ(line.bubbleId(), c.bubbleId);
  }
  ChatRecord emoticon =
      wrapServerData(text("", {{"contentType", chat_content_expression}, {"content", "4"}}));
  // The record carries nothing but the id "4", so the packet and the width come from the client's
  // own definitions.
  EXPECT_EQ(emoticon.packetId(), "chat_face");
  EXPECT_EQ(emoticon.customData()["width"], 118);
  ChatRecord voice = wrapServerData(
      text("", {{"contentType", chat_content_audio}, {"content", Table{{"audioLen", 12}}}}));
  // A voice has no text, so its length in seconds is shown in place of one.
  EXPECT_EQ(voice.content(), "12''");
  EXPECT_EQ(voice.readStatus(), gChatReadStatus::unread);
}

TEST_F(ChatDataParserTest, OnlyVoicesOfOthersWaitToBeHeard) {
  const Table voice{{"contentType", gChatMailContentType::content_audio}, {"isRead", false}};
  // The mail is marked as unread for both senders, so the sender alone makes the difference: an
  // own voice never waits to be heard.
  const auto statusOf = [&](const Value& sender) {
    return wrapMailData({{"property", Table{{"sender", sender}, {"data", voice}}}}).readStatus();
  };
  EXPECT_EQ(statusOf(5), gChatReadStatus::unread);
  EXPECT_EQ(statusOf(own()), gChatReadStatus::normal);
}

// Every record results in a line, whatever another player puts into it.
TEST_F(ChatDataParserTest, TakesRecordsOfAnyShape) {
  // Nothing, a wrong type, a negative number, one too large for any integer, one that isn't a
  // number, and empty or unexpected texts and tables. A conversion without a check would fail on
  // some of these.
  const Value shapes[] = {{},
                          true,
                          -1,
                          1e300,
                          std::numeric_limits<double>::quiet_NaN(),
                          "",
                          "x",
                          Table(),
                          Table::list({1, 2})};
  // Adds optional fields to the plain record, so that the loop below spoils these, too.
  Table whole = text("hi", {{"status", 4}, {"vip", 3}, {"npcId", 0}, {"sysType", 0}});
  for (int type = 0; type <= 40; ++type)
    for (const Value& shape : shapes) {
      // Spoils one field at a time in a copy, while the loop goes over the untouched record. That
      // makes 41 types * 9 shapes * 11 fields = 4059 lines. The type is set before the field, so
      // when the field is contentType itself, the shape replaces it.
      for (auto [field, value] : whole) {
        Table line = whole.copy();
        line.set("contentType", type);
        line.set(field, shape);
        // There is nothing to compare: the test passes if each call returns. The text is asked for
        // as well, so that reading the line is covered along with wrapping it.
        wrapServerData(line).text();
      }
      // The same shapes go through wrapChatData for the ui values 0 to 9, under the three names
      // that a record may keep its content in.
      for (int ui = 0; ui <= 9; ++ui)
        wrapChatData(ui, {{"data", shape}, {"content", shape}, {"property", shape}});
    }
}

TEST_F(ChatDataParserTest, NamesTheQualityOfAnExecutedHero) {
  // The quality arrives as the number 4 and is shown as a word in the player's language, so the
  // language has to be fixed first.
  VornDSetGameLanguage("en");
  const Table notice{{"textType", gChatTextType::text_custom},
                     {"chatSysMsgType", "hero_prison_execute"},
                     {"text", "the {quality} one"},
                     {"values", Table{{"name", "Al"}, {"heroID", 1402}, {"quality", 4}}}};
  ChatRecord line = wrapServerData(text("", {{"sysType", 1}, {"content", notice}}));
  EXPECT_TRUE(holds(line.content(), "the Epic one")) << line.content();
}

TEST_F(ChatDataParserTest, ARowBetweenDaysShowsADay) {
  ChatRecord line = wrapServerData(text("hi", {{"date", 86400 * 10}}));
  ChatRecord day = wrapDateData(line);
  // Ten days after the start of 1970 is the 11th of January, or still the 10th in a time zone west
  // of Greenwich. The text stops after the first digit of the day, so both pass.
  EXPECT_TRUE(holds(day.date().text(), "1970-01-1")) << day.date().text();
  // Wraps the row again. Its date is already a text.
  EXPECT_FALSE(holds(wrapDateData(day).date().text(), "1970"));
}

TEST_F(ChatDataParserTest, TellsOfEscorts) {
  long long aid = module<realmWorld>().own().minfo().aid();
  // A report of one robber and one robbed player, who differ here just in their alliances.
  auto robbery = [&](long long robber, long long robbed) {
    return parseEscortMsg(
        {{"data", Table{{"intelType", 3},
                        {"opPlayer", Table{{"nickName", "A"}, {"allianceId", robber}}},
                        {"targetPlayers",
                         Table::list({Table{{"nickName", "B"}, {"allianceId", robbed}}})}}}});
  };
  // It counts as robbed when a stranger robs the player's alliance, but not when the robber
  // belongs to that alliance or when neither side does.
  EXPECT_TRUE(robbery(1, aid).isRobbed);
  EXPECT_FALSE(robbery(aid, aid).isRobbed);
  EXPECT_FALSE(robbery(1, 2).isRobbed);
  // A report without players still gives a text instead of failing.
  EXPECT_EQ(parseEscortMsg({{"data", Table{{"intelType", 3}}}}).text, "undefined");
}
