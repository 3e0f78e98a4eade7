/*
 * Holds the constant tables behind the chat menus and the effects sent across the chat: operations
 * with their names and button texts, pictures for buttons, and pictures for effects. The operation
 * table is searched by id or by name, so both lookups draw on the same rows. A miss is no error:
 * the caller gets a null pointer, an empty optional or an empty string. The tables are built at
 * compile time and don't change while the program runs.
 */
#include "app/constdef/chat/chatConst.h"

#include "app/constdef/definition.h"

namespace {

using namespace chatConst;

// The id is stored beside the configuration because ids start at -5 and so can't serve as array
// positions.
struct Operation {
  int id;
  OpCfg cfg;
};
// The identifier is written once and becomes both the constant and, through #name, the text.
// OpCopy gives id 13 and the name "OpCopy", so renaming a constant also changes the name that
// opName2OpId accepts.
#define OP(name, des)          \
  {                            \
    OpId::name, { #name, des } \
  }
// These rows carry no button text of their own: the key stays empty and isCustom is set.
#define CUSTOM_OP(name)             \
  {                                 \
    OpId::name, { #name, "", true } \
  }
// Both searches stop at the first match, so an id or a name may appear only once.
constexpr Operation kOperations[] = {
    OP(OpOriginText, "common_text_1636"),
    OP(OpCommonView, "common_text_1343"),
    OP(OpTranslate, "common_text_1634"),
    CUSTOM_OP(OpCoordinate),
    OP(OpJoin, "common_text_068"),
    OP(OpInvite, "common_text_075"),
    OP(OpViewBattleReport, "common_text_504"),
    OP(OpViewInfo, "common_text_501"),
    OP(OpSendEmail, "common_text_079"),
    OP(OpSendFlower, "common_text_2309"),
    OP(OpShield, "common_text_076"),
    OP(OpUnShield, "common_text_077"),
    OP(OpForbidLord, "common_text_1880"),
    OP(OpShieldThisLord, "common_text_080"),
    OP(OpUnShieldThisLord, "common_text_539"),
    OP(OpViewAlliance, "common_text_082"),
    OP(OpShieldThisAlliance, "common_text_081"),
    OP(OpUnShieldThisAlliance, "common_text_540"),
    OP(OpCopy, "common_text_078"),
    OP(OpReport, "common_text_1451"),
    OP(OpReportHeadImg, "common_text_3440"),
    OP(OnKickOutAlliance, "common_text_232"),
    CUSTOM_OP(OpViewPlayer),
    OP(OpBuy, "common_text_282"),
    OP(OpMuteUser, "chat_btn_03"),
    OP(OpKickUser, "chat_btn_05"),
    OP(OpSetOwner, "chat_btn_06"),
    OP(OpLookPlayer, "chat_btn_07"),
    OP(OpUnMuteUser, "chat_btn_04"),
};

// Covers only some operations, among them all those in OpSelf and OpNormalOther.
constexpr auto kImages = definitionMap<int, std::string_view>({
    {OpId::OpViewInfo, "icon_map_uesrinfo.png"},
    {OpId::OpShield, "icon_set_shield.png"},
    {OpId::OpUnShield, "icon_jiechupinbi.png"},
    {OpId::OpCopy, "zym_btn_map_copy.png"},
    {OpId::OpSendEmail, "linzhu_youjian.png"},
    {OpId::OpSendFlower, "rose_goldenrose.png"},
    {OpId::OnKickOutAlliance, "icon_alliance_out.png"},
});

constexpr auto chatEffectPath = definitionMap<int, std::string_view>({
    {gChatKeyWordEffectType::coloured_lantern_1, "icon_chat_food_06.png"},
    {gChatKeyWordEffectType::coloured_lantern_2, "icon_chat_food_07.png"},
    {gChatKeyWordEffectType::moon, "icon_chat_food_09.png"},
    {gChatKeyWordEffectType::flower, "icon_chat_food_08.png"},
    {gChatKeyWordEffectType::cake, "icon_chat_food_05.png"},
    {gChatKeyWordEffectType::braciola, "icon_chat_food_02.png"},
    {gChatKeyWordEffectType::beefsteak, "icon_chat_food_03.png"},
    {gChatKeyWordEffectType::chicken_wing, "icon_chat_food_01.png"},
    {gChatKeyWordEffectType::heart, "icon_chat_word_13.png"},
    {gChatKeyWordEffectType::sheep, "icon_chat_word_06.png"},
    {gChatKeyWordEffectType::thumb, "icon_chat_word_12.png"},
    {gChatKeyWordEffectType::clap, "icon_chat_word_10.png"},
    {gChatKeyWordEffectType::fireworks, "icon_chat_word_02.png"},
    {gChatKeyWordEffectType::cheerup, "icon_chat_word_01.png"},
    {gChatKeyWordEffectType::bye, "icon_chat_word_05.png"},
    {gChatKeyWordEffectType::coffee, "icon_chat_word_04.png"},
    {gChatKeyWordEffectType::please, "icon_chat_word_11.png"},
    {gChatKeyWordEffectType::charismas_tree, "icon_chat_word_09.png"},
    {gChatKeyWordEffectType::sword, "icon_chat_word_03.png"},
    {gChatKeyWordEffectType::shit, "icon_chat_word_07.png"},
    {gChatKeyWordEffectType::pumpkin_lamp, "icon_chat_word_08.png"},
});

}  // namespace

// The result points into the static table, so it stays valid and the caller must not free it.
const OpCfg* chatConst::OpConfig(int opId) {
  for (const Operation& operation : kOperations)
    if (operation.id == opId) return &operation.cfg;
  return nullptr;
}

// The match is exact and case-sensitive. The result is optional because no number is free to mean
// "not found": 0 is OpInvite and negative ids are in use.
std::optional<int> chatConst::opName2OpId(std::string_view name) {
  for (const Operation& operation : kOperations)
    if (operation.cfg.name == name) return operation.id;
  return {};
}

std::string_view chatConst::rankingsImg(int opId) { return kImages[opId]; }

std::string chatConst::getChatEffectPathByType(int effectType) {
  const std::string_view* file = chatEffectPath.find(effectType);
  // The check keeps an unknown type from yielding the bare folder. For moon the result is
  // "Effect/Chat_effect/icon_chat_food_09.png".
  return file ? "Effect/Chat_effect/" + std::string(*file) : "";
}
