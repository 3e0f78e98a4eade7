// The lines of the chat: as a server sends them, and as the chat shows them.
#pragma once

#include <deque>
#include <optional>
#include <string>

#include "engine/base/record.h"

// ---- from the server. Much of it was written by strangers, so any field may hold anything.

// A field with a whole number; any other value reads as 0.
#define SENT_NUMBER(name)         \
  int name() const {              \
    static const Key key(#name);  \
    return table[key].integer();  \
  }                               \
  void name(int value) {          \
    static const Key key(#name);  \
    table.set(key, Value(value)); \
  }

// The id or number of a line; 0 if it is too large for a Value to hold exactly.
long long lineNumber(const Value& value);

// The content of a line that is more than plain text.
struct ChatContent : Record {
  RECORD(ChatContent)
  SENT_NUMBER(textType)         // gChatTextType
  FIELD(Value, text)            // as typed, a text key, or texts by language
  FIELD(Value, values)          // {name = value} for the placeholders of a text key
  FIELD(Value, kingdomMsgType)  // gSystemNoticeKingdomMsgTypeDef
  FIELD(Value, chatSysMsgType)  // gChatSysMsgType
  FIELD(Value, chatIndex)       // the number that the sender gave the line
  FIELD(Value, redPacketInfo)   // a RedPacketInfo
};

struct RedPacketInfo : Record {
  RECORD(RedPacketInfo)
  FIELD(Value, RID)
  SENT_NUMBER(redEnvelopesType)  // gRedEnvelopesType
  SENT_NUMBER(getStatus)         // gUserRedEnvelopesStatus of the player
  SENT_NUMBER(isGet)             // eRedEnvState
  SENT_NUMBER(type)              // the packet's chat, see gRPChatType2ChatChannel
  FIELD(Value, sender)
  FIELD(Value, begintime)
  FIELD(Value, isExpired)  // if missing, the packet's age decides
  FIELD(Value, left)       // shares not taken yet
  // The players who have taken a share: {uid, nickName, gold, time} each.
  Table log() const { return table["log"].table(); }
};

// A line of the kingdom, alliance, area or camp chat.
struct ChatServerRecord : Record {
  RECORD(ChatServerRecord)
  FIELD(Value, msgID)
  FIELD(Value, from)
  FIELD(Value, nickName)
  SENT_NUMBER(chatType)     // gChatTypeDef: the channel, or a notice paid for with a horn or gold
  SENT_NUMBER(contentType)  // gChatTypeDef
  FIELD(Value, content)     // a text or a ChatContent
  SENT_NUMBER(sysType)      // 0 for lines written by players
  FIELD(Value, date)
  FIELD(Value, status)       // gMsgStatus of a voice message
  FIELD(Value, newChatData)  // true for a line that has just been written
};

// ---- the lines as the chat shows them

// The row that shows a line. Its functions are called when what it shows has changed.
class ChatRow {
 public:
  virtual ~ChatRow() = default;
  virtual void updateNetStatus() {}
  virtual void updatePlayStatus() {}
  virtual void updateReadStatus() {}
  virtual void onThemeUpdate() {}
  // Rebuilds the row from its line. Also lays out the list again, unless the caller does that.
  virtual void reInit(bool ignoreUpdateScroll = false) {}
  // Called when a picture that the row waits for has been downloaded, with its file name or its
  // key. `fileType` is a gChatFileType.
  virtual void onNotifyFileDownloaded(std::string_view file, int fileType) {}
  virtual void onNotifyKeyFileDownloaded(std::string_view key, int fileType) {}
};

// One line of a chat. The store (`chatDataMgr`), the list, the rows and the managers share it and
// change it in place.
struct ChatRecord : Record {
  RECORD(ChatRecord)

  // ---- the line's place
  FIELD(int, chatType)     // gChatTypeUI
  FIELD(int, chatChannel)  // gChatChannel
  FIELD(int, chatSet)      // gChatSet
  FIELD(Value, key)        // identifies the conversation in channels that have several
  FIELD(long long, chatId)
  // The number that the sender gave the line, to recognise the server's copy.
  FIELD(std::optional<long long>, chatIndex)
  FIELD(Value, requestId)

  // ---- what kind of line this is
  FIELD(int, dataType)  // gChatDataType
  FIELD(int, nodeType)  // gChatNodeType
  FIELD(bool, isSysMsg)
  FIELD(Value, sysType)
  FIELD(bool, isKNotice)     // a horn notice: a paid line that the whole kingdom sees
  FIELD(bool, isNeedScroll)  // whether it is a horn notice that the player has just sent
  FIELD(int, textType)       // gChatTextType
  FIELD(Value, customData)
  FIELD(Table, customProperty)  // the sender's chat dresses, under the server's names
  FIELD(Table, serverMsg)
  FIELD(Table, mail)  // a Mail
  FIELD(Value, mid)
  FIELD(Table, otherData)  // the target of the player's own voice message, mail or room message
  FIELD(bool, isSendToAll)
  FIELD(bool, isReaded)
  FIELD(bool, isRobbed)

  // ---- who wrote the line
  FIELD(Value, playerId)
  FIELD(Value, isSelf)  // nothing until the player's own id is known
  FIELD(std::string, nickName)
  FIELD(std::string, name)  // the name as shown, with the alliance's abbreviation
  FIELD(Value, npcId)
  FIELD(Value, imgPlayer)
  FIELD(Value, imageId)
  FIELD(Value, avatarUrl)
  FIELD(Value, alliance)  // the alliance's abbreviation
  FIELD(Value, allianceId)
  FIELD(Value, allianceFlag)
  FIELD(Value, allianceColour)
  FIELD(Value, member)            // whether the sender is in the alliance whose board this is
  FIELD(Value, targetAllianceId)  // the alliance on whose board the line is
  FIELD(Value, kid)
  FIELD(Value, alv)
  FIELD(Value, aOfficer)
  FIELD(bool, isGM)
  FIELD(bool, isKing)
  FIELD(bool, isLegendKing)
  FIELD(bool, isHegemon)
  FIELD(bool, isVip)
  FIELD(Value, vipLv)

  // ---- what the line says
  FIELD(std::string, content)   // text before its conversion to markup
  FIELD(Value, oriContent)      // plain text, in case `content` is already markup
  FIELD(Value, contentSimple)   // version for one-line previews
  FIELD(std::string, htmlText)  // markup with links
  FIELD(Value, tHtmlText)       // `htmlText`, translated
  FIELD(std::string, text)      // what is shown: `htmlText` or `tHtmlText`
  FIELD(Value, translation)     // a Translation
  FIELD(Value, isShowTranslate)
  FIELD(Value, packetId)
  FIELD(Value, emoticonId)
  FIELD(double, audioLen)
  FIELD(Value, audioId)
  FIELD(Value, date)  // seconds; in a date row the day as text
  FIELD(std::string, time)
  FIELD(std::string, bottomText)

  // ---- how the line looks
  FIELD(int, align)         // 0 left, 1 right, -1 not known
  FIELD(int, direction)     // gChatDirection
  FIELD(int, bubbleId)      // gBubbleId or a dress, adapted to the theme
  FIELD(int, oriBubbleId)   // `bubbleId` before the theme changed it
  FIELD(int, showBubbleId)  // the bubble that was drawn last
  FIELD(int, headWearId)
  FIELD(int, avatarFrameId)

  // ---- what happens to the line
  FIELD(int, netStatus)   // gChatNetStatus
  FIELD(int, readStatus)  // gChatReadStatus
  FIELD(int, playStatus)  // gPlayStatus
  FIELD(bool, isHistoryMsg)
  // Whether this is the player's own line and no server has confirmed it yet.
  bool isUnsent() const;

  // ---- for the list that shows the line
  FIELD(double, itemWidth)  // 0 if the row must be measured again
  FIELD(double, itemHeight)
  FIELD(double, itemPosX)
  FIELD(double, itemPosY)
  FIELD(Value, metaInfo)  // positions of the links in the text, and in the translation
  FIELD(Value, tMetaInfo)
  // The row that shows the line now; null when there is none. The line doesn't keep it alive.
  ChatRow* itemNode() const { return rowAs<ChatRow>(); }
  void itemNode(Object* row);
  template <class T>
  T* rowAs() const {
    return dynamic_cast<T*>(rowObject());
  }

 private:
  Object* rowObject() const;
};

// The lines of a list, the newest first, at places from 1. Lists share these records with the store
// of the chats (`chatDataMgr`).
class ChatRows : public Object {
 public:
  int size() const { return int(rows_.size()); }
  bool isEmpty() const { return rows_.empty(); }
  // Returns an empty record for a place beyond either end.
  ChatRecord operator[](int place) const {
    return place >= 1 && place <= size() ? rows_[place - 1] : ChatRecord();
  }
  ChatRecord newest() const { return (*this)[1]; }
  ChatRecord oldest() const { return (*this)[size()]; }
  // Inserts a line before `place`: 1 makes the line the newest, size + 1 the oldest.
  void insert(int place, ChatRecord record);
  void remove(int place) { rows_.erase(rows_.begin() + (place - 1)); }
  auto begin() const { return rows_.begin(); }
  auto end() const { return rows_.end(); }

 private:
  std::deque<ChatRecord> rows_;
};
