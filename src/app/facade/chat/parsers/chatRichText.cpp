// A message's text as markup: links, and the texts and icons before and after the server's text.
#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/facade/chat/cards/chatCard.h"
#include "app/facade/chat/parsers/chatDataParser.h"
#include "app/facade/chat/parsers/coordinateLinks.h"
#include "app/state/chat/chatSkinRead.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/heroes/petDesRead.h"
#include "app/state/items/equipDesRead.h"

namespace {

// Turns a message's text into markup. wrapHtmlRichText escapes the text unless it is a system
// message, passes it through wrapTexCoord, and lets wrapSystem add a head and a tail to the kinds
// that need them. Heads and tails are ChatRichCfg pieces, taken from the settings or built on the
// spot, and are rendered either as styled text or as an icon. A piece without a colour of its own
// takes the bubble's link colour, so the record's bubbleId must be final by then.
Value linkColor(const ChatRecord& line) {
  auto bubble = chatSkinRead::getBubbleCfg(line.bubbleId());
  return bubble ? bubble->linkcolor_rgb() : Value();
}

// Returns `piece` as markup. If the piece names no handler, a tap opens what the message shares.
std::string wrapSystemRich_text(const ChatRecord& line, const ChatRichCfg& piece) {
  // A piece's literal text wins over des, which is a key to translate. This lets link() pass names
  // that are already translated.
  std::string text = piece.text.empty() ? i18n(piece.des) : std::string(piece.text);
  // The data type as a string stands in for both a missing name and a missing custom value.
  Value dataType = std::to_string(line.dataType());
  return VornDWrapHtmlTagByStyle(
      text, Table{{"c", piece.c},
                  {"i", piece.i},
                  {"u", piece.u},
                  {"color", piece.linkcolor.empty() ? linkColor(line) : Value(piece.linkcolor)},
                  {"name", piece.name.empty() ? dataType : Value(piece.name)},
                  {"custom", piece.custom.empty() ? dataType : Value(piece.custom)}});
}

std::string wrapSystemRich_icon(const ChatRichCfg& piece) {
  return VornDWrapReplaceTag({{"param", piece.icon},
                              {"name", piece.name.empty() ? gChatReplaceName::iconSys : piece.name},
                              {"width", piece.width},
                              {"height", piece.height},
                              {"custom", piece.custom.empty() ? "Sprite" : piece.custom},
                              {"offsetcx", piece.offsetcx},
                              {"offsetcy", piece.offsetcy},
                              {"offsety", piece.offsety},
                              {"scale", piece.scale}});
}

std::string wrapSystemRich(const ChatRecord& line, const ChatRichCfg* piece) {
  // A null piece gives an empty string, so callers can pass the result of a settings lookup on
  // without checking it.
  if (!piece) return {};
  return piece->richType == gChatRichType::icon ? wrapSystemRich_icon(*piece)
                                                : wrapSystemRich_text(line, *piece);
}

std::string link(const ChatRecord& line, const std::string& text, const std::string& color = {}) {
  // When the data type opens nothing, the text stays plain or is only coloured, as a link would
  // lead nowhere.
  if (!opensSomething(line.dataType()))
    return color.empty() ? text : VornDWrapHtmlTagByStyle(text, Table{{"color", color}});
  return wrapSystemRich_text(line, {.text = text, .linkcolor = color});
}

// ---- ends of lines, which name what was shared

std::string wrapSystemTail_dataType_pet(const ChatRecord& line) {
  Value pet = line.customData()["values"]["petid"];
  // Without an id the tail is empty, and wrapSystem then leaves out the space before it as well.
  return pet.isTrue() ? link(line, petDesRead::getName(pet)) : "";
}

std::string wrapSystemTail_dataType_equip_create(const ChatRecord& line) {
  Value made = line.customData();
  Table quality = equipDesRead::getAttrColor(made["qly"]);
  auto part = [&](const char* name) { return std::uint8_t(quality[name].integer()); };
  // The equipment's name is shown in the colour of its quality, which replaces the bubble's link
  // colour. The icon after it isn't part of the link.
  std::string color = VornDRGB2HtmlColor({part("r"), part("g"), part("b")});
  return link(line, equipDesRead::getName(made["eid"]), color) +
         wrapSystemRich_icon({.name = "iconEquip",
                              .icon = "#icon_chat_equip.png",
                              .width = 34,
                              .height = 34,
                              .offsety = 6});
}

std::string wrapSystemTail_dataType_hero_share(const ChatRecord& line) {
  Value hero = line.customData()["values"]["heroID"];
  return hero.isTrue() ? link(line, heroRead::getHeroName(hero)) : "";
}

std::string customTail(const ChatRecord& line) {
  switch (line.dataType()) {
    case gChatDataType::dataType_pet:
      return wrapSystemTail_dataType_pet(line);
    case gChatDataType::dataType_equip_create:
      return wrapSystemTail_dataType_equip_create(line);
    case gChatDataType::dataType_hero_share:
      return wrapSystemTail_dataType_hero_share(line);
  }
  // Data types without a tail of their own here share the default piece from the settings.
  return wrapSystemRich(line, gChatTailTypeCfg(gChatTailType::default_));
}

std::string wrapSystemTail(const ChatRecord& line, const ChatDataTypeCfg& kind) {
  switch (kind.tailType) {
    // Type 0 means no tail, custom picks one by data type, and common builds a link from the
    // kind's own settings. Other values are looked up in the tail settings, where an unknown one
    // gives an empty tail.
    case 0:
      return {};
    case gChatTailType::custom:
      return customTail(line);
    case gChatTailType::common:
      // The common tail is nothing but an invitation to tap, so it is dropped when there is
      // nothing to open.
      if (!opensSomething(line.dataType())) return {};
      return wrapSystemRich_text(
          line,
          {.des = kind.tailDes.empty() ? "common_text_477" : kind.tailDes, .u = kind.underline});
  }
  return wrapSystemRich(line, gChatTailTypeCfg(kind.tailType));
}

std::string wrapSystem(const ChatRecord& line, const std::string& text) {
  const ChatDataTypeCfg* kind = gChatDataTypeCfg(line.dataType());
  // A data type without settings still gets the system head, but no tail.
  std::string head =
      wrapSystemRich(line, gChatHeadTypeCfg(kind ? kind->headType : gChatHeadType::system));
  std::string tail = kind ? wrapSystemTail(line, *kind) : "";
  return head + text + (tail.empty() ? "" : " " + tail);
}

}  // namespace

bool chatDataParser::isSysMsgCustom(int dataType) {
  return dataType == gChatDataType::dataType_alliance_team_attr ||
         dataType == gChatDataType::dataType_city_layout;
}

bool chatDataParser::needWrapSystem(const ChatRecord& localData) {
  if (localData.isSysMsg()) return true;
  switch (localData.dataType()) {
    case gChatDataType::dataType_red_packet:
      // A red packet is wrapped only if its envelope is of this one type; other red packets keep
      // their text as it is, unless they are system messages.
      return RedPacketInfo(localData.customData()["redPacketInfo"]).redEnvelopesType() ==
             gRedEnvelopesType::GIFT_PACKAGE_ACTIVIT;
    case gChatDataType::dataType_dress_share:
    case gChatDataType::dataType_circus_troupe:
    case gChatDataType::dataType_race_time:
    case gChatDataType::dataType_invite_time:
      return true;
  }
  return false;
}

std::string chatDataParser::wrapHtmlRichText(const ChatRecord& localData, const std::string& text) {
  // Escaping comes first, since wrapTexCoord adds tags that would otherwise be escaped too. A
  // system message's text may already hold markup and is left as it is.
  std::string markup = wrapTexCoord(localData.isSysMsg() ? text : VornDHtmlEscape(text));
  if (needWrapSystem(localData)) markup = wrapSystem(localData, markup);
  // Added after wrapSystem, so that this note ends the line, behind a tail if there is one. It
  // isn't marked as tappable (c is false).
  if (localData.isSendToAll())
    markup += wrapSystemRich_text(localData, {.des = "common_text_083", .c = false, .i = true});
  return markup;
}

int chatDataParser::getNodeType(const ChatRecord& localData) {
  // A node type mapped to the data type wins. 0 means that there is none, and the message is then
  // shown as ordinary text of a system or a player.
  if (int type = gChatDataType2NodeType(localData.dataType())) return type;
  return localData.isSysMsg() ? gChatNodeType::group_sys_text : gChatNodeType::group_text;
}

std::string chatDataParser::wrapRichText(const std::string& text, const Table& color,
                                         bool isAction) {
  if (text.empty()) return {};
  auto part = [&](int place) { return std::uint8_t(color[place].integer()); };
  // The colour is a list whose places begin at 1. substr(1) drops the leading # because the
  // bracket tag brings its own: 55, 105, 139 with isAction gives [#37698B@action], then the text
  // and the fixed closing tag.
  std::string hex = VornDRGB2HtmlColor({part(1), part(2), part(3)}).substr(1);
  return "[#" + hex + (isAction ? "@action" : "") + "]" + text + "[#GGGGGG]";
}

std::string chatDataParser::actionPiece(const std::string& text) {
  static const Table color = Table::list({55, 105, 139});
  return wrapRichText(text, color, true);
}
