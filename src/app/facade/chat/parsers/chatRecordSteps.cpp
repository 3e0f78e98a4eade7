// Steps that the parsers of all chats share.
#include <cmath>

#include "app/common/language/directionMarks.h"
#include "app/common/language/mirroring.h"
#include "app/common/strings/htmlEscape.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/parsers/chatDataParser.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/chat/accountExtCtrl.h"
#include "app/state/chat/chatSkinRead.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/player/vipCtrl.h"
#include "engine/system/clock.h"

namespace {

// Builds a chat record in steps. newRecord supplies the defaults, the setters then fill in side,
// sender, looks and time, and finish derives the fields that depend on them. So finish has to run
// last: it reads align, time, bubbleId, the names and the contents, and a later change to those
// would not reach the derived fields. Loosely typed input such as dates and dress ids is checked
// on the way in and replaced by a default where it can't be used.
constexpr double kLatest = 1e11;  // seconds; later times count as invalid

}  // namespace

ChatRecord chatDataParser::newRecord(int chatTypeUI) {
  // All messages start with the same values, so each is a copy of this record.
  static const ChatRecord blank = [] {
    ChatRecord record;
    record.dataType(gChatDataType::dataType_text);
    record.align(-1);
    record.chatId(0);
    record.playerId(0);
    record.imageId(0);
    record.nickName("vuv");
    record.isSysMsg(false);
    record.sysType(0);
    record.isKNotice(false);
    record.isVip(false);
    record.vipLv(0);
    record.content("this is chat test,you should not see this.");
    record.date(0);
    record.time("11:30");
    record.itemWidth(0);
    record.itemHeight(0);
    record.itemPosY(0);
    for (const char* flag : {"isGM", "isKing", "isLegendKing", "isHegemon", "isReaded"})
      record.table.set(flag, false);
    for (const char* number :
         {"chatType", "chatChannel", "chatSet", "textType", "nodeType", "readStatus", "bubbleId",
          "oriBubbleId", "showBubbleId", "headWearId", "avatarFrameId", "direction"})
      record.table.set(number, 0);
    for (const char* text : {"htmlText", "text", "name", "bottomText"}) record.table.set(text, "");
    return record;
  }();
  // Copies the table itself, so that setting the chat type here and the later steps leave the
  // shared blank record untouched.
  ChatRecord record = blank.table.copy();
  record.chatType(chatTypeUI);
  return record;
}

void chatDataParser::setSide(ChatRecord& record, bool isOwnSide) {
  // Comparing the two flags with != swaps the sides when VornDFIsRA() is true: an own message then
  // gets 0 instead of 1. finish shows 0 on the left and other values, including the default -1, on
  // the right.
  record.align(isOwnSide != VornDFIsRA() ? 1 : 0);
}

void chatDataParser::setOwnSender(ChatRecord& record) {
  record.imageId(chatFunctions::getSelfImageId());
  record.avatarUrl(chatFunctions::getSelfAvatar());
  record.nickName(chatFunctions::getSelfNickName().text());
  record.isGM(module<accountExtCtrl>().getIsGM());
  if (auto alliance = module<allianceMgr>().getAlliance()) {
    record.alliance(alliance->property().abbr());
    record.allianceId(alliance->property().aid());
  }
  const vipCtrl& vip = module<vipCtrl>();
  // With the display switched off, the level becomes 0 and isVip false, whatever the player has.
  // With it on, the level is given even if the VIP status isn't active.
  const bool isShown = vip.getIsShowVipOnChat();
  record.vipLv(isShown ? vip.getCurrentVipLv() : 0);
  record.isVip(isShown && vip.isCurrentVipActived());
}

void chatDataParser::setDresses(ChatRecord& record, const Table& source, bool withProperty) {
  // The ids as they came are kept for customProperty, because the fields below hold converted ids.
  // An id that the lookup doesn't know becomes the normal look.
  Value bubble = source["bubbleId"], wear = source["headWearId"], frame = source["avatarFrameId"];
  if (withProperty)
    record.customProperty(
        {{"sysBubbleId", bubble}, {"sysHeadWearId", wear}, {"sysAvatarFrameId", frame}});
  record.bubbleId(
      chatSkinRead::getBubbleIDByCid(bubble.integer()).value_or(gBubbleId::BUBBLE_ID_NORMAL));
  record.headWearId(
      chatSkinRead::getHeadWearIDByCid(wear.integer()).value_or(gHeadWearId::HEAD_ID_NORMAL));
  record.avatarFrameId(chatSkinRead::getHeadIDByCid(frame.integer())
                           .value_or(gAvatarFrameId::AVATAR_FRAME_ID_NORMAL));
}

void chatDataParser::setTime(ChatRecord& record, const Value& date, bool withMark) {
  double seconds = date.num();
  // Written as a negated range so that NaN, which fails both comparisons, becomes 0 too. A time in
  // milliseconds such as 1.7e12 is above the limit and also becomes 0.
  if (!(seconds >= 0 && seconds < kLatest)) seconds = 0;
  record.date(seconds);
  // Cached, as consecutive messages are mostly from the same minute.
  static double minute = -1;
  static std::string text;
  // For example, 125 and 179 seconds both give minute 2 and share one text, while 180 gives 3 and
  // formats anew. The starting value -1 never matches, as seconds can't be negative here.
  double own = std::floor(seconds / 60);
  if (own != minute) {
    minute = own;
    text = formatTime("%m-%d %H:%M", seconds);
  }
  record.time(withMark ? _p(text) : text);
}

void chatDataParser::setMarkup(ChatRecord& record) {
  // A system message may already be markup. For a player's message, uses the plain text, so that
  // nothing in it becomes markup.
  Value plain = record.oriContent(), simple = record.contentSimple();
  std::string text = record.isSysMsg() || !plain.isText() ? record.content() : plain.text();
  // In the dark theme, shows the plain text of notices whose colours only suit the light theme.
  if (gCurrentChatTheme == gChatTheme::dark && simple.isText())
    text = VornDHtmlEscape(simple.text());
  record.htmlText(wrapHtmlRichText(record, text));
  record.table.set("text", record.table["htmlText"]);
}

void chatDataParser::finish(ChatRecord& record) {
  record.direction(record.align() == 0 ? gChatDirection::left : gChatDirection::right);
  record.table.set("bottomText", record.table["time"]);
  // Saves the id before the next line replaces it with the one to be shown.
  record.oriBubbleId(record.bubbleId());
  record.bubbleId(chatFunctions::getShowBubbleId(record).bubbleId);
  record.showBubbleId(record.bubbleId());
  record.nodeType(getNodeType(record));
  // Has to follow the change of bubbleId, because the colour of links in the markup is read from
  // the bubble's settings.
  setMarkup(record);
  record.chatChannel(gChatTypeUI2ChatChannel(record.chatType()));
  // The condition reads the channel set just above. In the alliance channel the nickname stands
  // alone; elsewhere the alliance's abbreviation goes with it.
  record.name(record.chatChannel() == gChatChannel::ALLIANCE
                  ? record.nickName()
                  : mailFunctions::getWrappedName(record.alliance(), record.nickName()));
}
