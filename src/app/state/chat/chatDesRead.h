// The configuration of the chat: the notices that the game writes there, and emoticons.
#pragma once

#include <optional>
#include <string>

#include "engine/base/record.h"

struct ChatNoticeCfg : Record {
  RECORD(ChatNoticeCfg)
  FIELD(std::string, des)  // text key
};

struct EmoticonGroup : Record {
  RECORD(EmoticonGroup)
  FIELD(int, packageid)
  FIELD(std::string, packagename)  // names the group in messages with its emoticons
  FIELD(std::string, icon)         // the tab's picture; a group without one is never offered
  FIELD(int, emoticontype)         // gChatEmoticonType
  Table emoticons() const { return table["emoticons"].table(); }
};

struct Emoticon : Record {
  RECORD(Emoticon)
  FIELD(Value, id)
  FIELD(std::string, img)  // picture of an emoticon that isn't animated
  FIELD(int, packageid)
  FIELD(std::string, reskey)     // key of the pictures, which are downloaded later
  FIELD(std::string, imgformat)  // the pattern of the pictures' names
  FIELD(int, astart)
  FIELD(int, aend)  // the number of the last picture
};

namespace chatDesRead {

// The notices for a gSystemNoticeKingdomMsgTypeDef and for a gChatSysMsgType.
std::optional<ChatNoticeCfg> getChatNoticeCfg(const Value& kingdomMsgType);
std::optional<ChatNoticeCfg> getChatSysCfg(const Value& chatSysMsgType);

// The groups in the order of their tabs.
List<EmoticonGroup> getEmotionList();
List<Emoticon> getEmotionData(int packageid);
std::optional<EmoticonGroup> getEmotionListCfg(int packageid);
// Look up groups and emoticons by the names that messages use. They return nothing, or "", for what
// this client doesn't have.
std::optional<int> getPackageIdByName(const Value& packagename);
std::string getEmotionImgByName(const Value& packagename, const Value& emoticonId);
std::optional<Emoticon> getEmotionCfgById(int packageid, const Value& emoticonId);

// The text key of a button in a message's menu, by its chatConst::OpId.
std::string getMenuName(int opId);

}  // namespace chatDesRead
