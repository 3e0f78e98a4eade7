/*
 * Looks up notices, system messages and emoticons in three configuration tables. Messages name an
 * emoticon by its group's name and its own id, so the way to a picture leads from the name to the
 * package id, then to the emoticon and its `img`. Each step may find nothing, and the next then
 * passes that on.
 */
#include "app/state/chat/chatDesRead.h"

#include "app/constdef/chat/chatConst.h"
#include "app/state/base/configTable.h"

namespace {

const ConfigTable notices("chatNotice");
const ConfigTable systemMessages("chatSystemMessage");
const ConfigTable emoticons("chatEmoticons");

List<EmoticonGroup> groups() { return emoticons.rows(); }

// `has` is asked first, so that an unknown id gives nothing instead of a row.
std::optional<ChatNoticeCfg> row(const ConfigTable& table, const Value& id) {
  return table.has(id) ? std::optional<ChatNoticeCfg>(table.row(id)) : std::nullopt;
}

}  // namespace

std::optional<ChatNoticeCfg> chatDesRead::getChatNoticeCfg(const Value& kingdomMsgType) {
  return row(notices, kingdomMsgType);
}
std::optional<ChatNoticeCfg> chatDesRead::getChatSysCfg(const Value& chatSysMsgType) {
  return row(systemMessages, chatSysMsgType);
}

List<EmoticonGroup> chatDesRead::getEmotionList() {
  List<EmoticonGroup> offered;
  // Only this list leaves out groups without an icon. The lookups below still find them, so
  // emoticons from such a group can be shown in messages.
  for (const EmoticonGroup& group : groups())
    if (!group.icon().empty()) offered.push(group);
  return offered;
}

std::optional<EmoticonGroup> chatDesRead::getEmotionListCfg(int packageid) {
  for (const EmoticonGroup& group : groups())
    if (group.packageid() == packageid) return group;
  return {};
}

List<Emoticon> chatDesRead::getEmotionData(int packageid) {
  auto group = getEmotionListCfg(packageid);
  // An unknown group gives an empty list, which lets `getEmotionCfgById` loop without a check of
  // its own.
  return group ? List<Emoticon>(group->emoticons()) : List<Emoticon>();
}

std::optional<int> chatDesRead::getPackageIdByName(const Value& packagename) {
  for (const EmoticonGroup& group : groups())
    if (group.packagename() == packagename.text()) return group.packageid();
  return {};
}

std::optional<Emoticon> chatDesRead::getEmotionCfgById(int packageid, const Value& emoticonId) {
  // Ids are compared as text, and only within the group, so two groups may use the same id.
  for (const Emoticon& emoticon : getEmotionData(packageid))
    if (emoticon.id().text() == emoticonId.text()) return emoticon;
  return {};
}

std::string chatDesRead::getEmotionImgByName(const Value& packagename, const Value& emoticonId) {
  auto group = getPackageIdByName(packagename);
  auto emoticon = group ? getEmotionCfgById(*group, emoticonId) : std::nullopt;
  return emoticon ? emoticon->img() : "";
}

std::string chatDesRead::getMenuName(int opId) {
  const chatConst::OpCfg* operation = chatConst::OpConfig(opId);
  return operation ? std::string(operation->des) : "";
}
