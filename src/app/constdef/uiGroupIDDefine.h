// Draw groups. Nodes with the same group number are drawn together, even if they belong to
// different cells; the container with that number draws them. 0 means no group.
#pragma once

#include "app/constdef/definition.h"

// The world map. `group_instance` is the group of the first batch of map objects; each further
// batch has the next number.
namespace worldMapDefine::GROU_ID {
// Batch n, counted from 0, gets 100 + n. The next fixed number is 134, so 34 batches fit (100 to
// 133); one more would share its group with the ground tiles.
inline constexpr int group_instance = 100;
inline constexpr int group_ground_tile = 134;
// Base and top each have a particle group one number higher: 140 with 141, and 142 with 143.
inline constexpr int group_warLv_base = 140;
inline constexpr int group_warLv_base_particle = 141;
inline constexpr int group_warLv_top = 142;
inline constexpr int group_warLv_top_particle = 143;
// The groups of march lines fill 150 to 162 without a gap, so a further one needs a number from
// elsewhere.
inline constexpr int group_moveline = 150;
inline constexpr int group_moveline_bottom = 151;
inline constexpr int group_moveline_top = 152;
// This number stands apart from the other soldier groups. Numbers 3 to 7 follow 155 + n (158 to
// 162), but that formula would give 157 for number 2, which is group_moveline_pet3.
inline constexpr int gruop_moveLine_solider2 = 153;
inline constexpr int group_moveline_particle = 154;
inline constexpr int group_moveline_pet = 155;
inline constexpr int group_moveline_pet2 = 156;
inline constexpr int group_moveline_pet3 = 157;
inline constexpr int gruop_moveLine_solider3 = 158;
inline constexpr int gruop_moveLine_solider4 = 159;
inline constexpr int gruop_moveLine_solider5 = 160;
inline constexpr int gruop_moveLine_solider6 = 161;
inline constexpr int gruop_moveLine_solider7 = 162;
inline constexpr int group_build_ef = 199;
inline constexpr int group_level_build = 200;
inline constexpr int group_level_monster = 201;
inline constexpr int group_flag = 202;
inline constexpr int group_night_effect = 203;
inline constexpr int group_text = 204;
inline constexpr int group_protect = 205;
inline constexpr int group_protect_new = 206;
inline constexpr int group_border = 207;
inline constexpr int group_text_monster = 208;
inline constexpr int group_bibble_protect = 209;
inline constexpr int group_blood_progress = 210;
inline constexpr int group_hero_head = 211;
inline constexpr int group_title_lable = 212;
// 213 isn't assigned in this namespace. From here the numbers run to 232 without a gap.
inline constexpr int group_tmxview_image = 214;
inline constexpr int group_animate_object_top = 215;
inline constexpr int group_text_protect = 216;
inline constexpr int group_emoji = 217;
inline constexpr int group_protect_high = 218;
inline constexpr int group_rolygonView = 219;
inline constexpr int group_tmxTop = 220;
// The further model icons don't follow this number: group_model_icon2 to group_model_icon4 are 229
// to 231, because 222 to 228 hold other parts of the model.
inline constexpr int group_model_icon = 221;
inline constexpr int group_model_lv_bg = 222;
inline constexpr int group_model_bg = 223;
inline constexpr int group_model_text = 224;
inline constexpr int group_model_other = 225;
inline constexpr int group_model_other1 = 226;
inline constexpr int group_model_other2 = 227;
inline constexpr int group_model_other3 = 228;
inline constexpr int group_model_icon2 = 229;
inline constexpr int group_model_icon3 = 230;
inline constexpr int group_model_icon4 = 231;
// The tmx groups aren't neighbours: top is 220 and bottom is 232, with the model groups in
// between.
inline constexpr int group_tmxBottom = 232;
}  // namespace worldMapDefine::GROU_ID

// Bag and shop.
namespace gBagViewGroupIdDefine {
// This namespace uses several ranges: from 1000, from 2000 and from 3000. Check all of them before
// adding a number, since two parts with an equal number would be drawn as one group.
inline constexpr int GROUPID_FRAME_BG_NODE = 1000;
inline constexpr int GROUPID_ITEM_BG_NODE = 1001;
inline constexpr int GROUPID_ITEM_ICON_NODE = 1002;
inline constexpr int GROUPID_TEXT_BMF_BG = 1003;
inline constexpr int GROUPID_TEXT_BMF = 1004;
inline constexpr int GROUPID_TEXT_BG_NODE = 1005;
inline constexpr int GROUPID_TEXT_NODE = 1006;
inline constexpr int GROUPID_EFFECT_NODE = 1007;
inline constexpr int GROUPID_OUT_FRAME_NODE = 1008;
inline constexpr int GROUPID_NEW_NODE = 1009;
inline constexpr int GROUPID_NEW_EFFECT_NODE = 1010;
// The shop's frames have their own range, so they don't share a group with the frame background at
// 1000.
inline constexpr int GROUPID_SHOP_FRAME_BG_NODE = 2000;
inline constexpr int GROUPID_SHOP_FRAME_4_NODE = 2001;
inline constexpr int GROUPID_SHOP_BTN_NODE = 3000;
inline constexpr int GROUPID_SHOP_BTN_GOLD_NODE = 3001;
inline constexpr int GROUPID_SHOP_BTN_ITEM_NODE = 3002;
inline constexpr int GROUPID_SHOP_ITEM_BG_NODE = 3003;
inline constexpr int GROUPID_SHOP_ITEM_NODE = 3004;
inline constexpr int GROUPID_SHOP_CAN_BUY_BG_NODE = 3005;
inline constexpr int GROUPID_SHOP_TEXT_CAN_BUY_NODE = 3006;
inline constexpr int GROUPID_SHOP_OUT_FRAME_NODE = 3007;
inline constexpr int GROUPID_SHOP_HOT_NODE = 3008;
inline constexpr int GROUPID_SHOP_TEXT_NODE = 3009;
// From here the numbers belong to whole views, tabs and touch areas, continuing directly after the
// parts of a shop cell.
inline constexpr int GROUPID_BAG_ITEMS_VIEW_NEW = 3010;
inline constexpr int GROUPID_BAG_SHOP_VIEW_TAB = 3011;
inline constexpr int GROUPID_BAG_SHOP_VIEW_NEW = 3012;
inline constexpr int GROUPID_BAG_SHOP_VIEW_TOUCH = 3013;
// The box groups lie just outside the span from LOW to HIGH: 3149 is directly below 3150, and 3199
// directly above 3198. The span itself covers 49 numbers, so avoid placing an unrelated group
// inside it.
inline constexpr int GROUPID_BAG_RED_RECKET_BOX1 = 3149;
inline constexpr int GROUPID_BAG_RED_RECKET_LOW = 3150;
inline constexpr int GROUPID_BAG_RED_RECKET_HIGH = 3198;
inline constexpr int GROUPID_BAG_RED_RECKET_BOX = 3199;
}  // namespace gBagViewGroupIdDefine

// The cell of a reward item.
namespace gRewardEventItemGroupIdDefine {
// The numbers run from 4000 to 4010 without a gap, clear of the bag's ranges above.
inline constexpr int GROUPID_SPRIETITEMBG1 = 4000;
inline constexpr int GROUPID_ITEM_BG = 4001;
inline constexpr int GROUPID_IMG_ITEM = 4002;
inline constexpr int GROUPID_IMG_SQUARE = 4003;
inline constexpr int GROUPID_BTN_ITEM = 4004;
inline constexpr int GROUPID_PANEL = 4005;
// gBagViewGroupIdDefine has a constant of the same name with the value 1006. Qualify the name,
// because using both namespaces at once makes it ambiguous.
inline constexpr int GROUPID_TEXT_NODE = 4006;
inline constexpr int GROUPID_ANIMATION = 4007;
inline constexpr int GROUPID_MASK = 4008;
inline constexpr int GROUPID_LOCK = 4009;
inline constexpr int GROUPID_CHECK = 4010;
}  // namespace gRewardEventItemGroupIdDefine

namespace gHeroBagGroupId {
// This range starts at 5001, not at 5000, and runs to 5015 without a gap.
inline constexpr int groupId_heroBagOrnamentShadow = 5001;
inline constexpr int groupId_heroBagOrnament = 5002;
inline constexpr int groupId_heroBagItemFrame = 5003;
inline constexpr int groupId_heroBagItemBg = 5004;
inline constexpr int groupId_hero_Effect_bf = 5005;
inline constexpr int groupId_heroSpriteHero = 5006;
// A second frame group beside 5003, with the hero's sprite at 5006 between the two. Merging them
// would hand both frames to one container, and they could no longer be layered separately.
inline constexpr int groupId_heroBagItemFrame_1 = 5007;
inline constexpr int groupId_heroBagItemLvBg = 5008;
inline constexpr int groupId_heroBagItemHeroType = 5009;
inline constexpr int groupId_Node_For_Has_Recruited = 5010;
inline constexpr int groupId_Node_For_Not_Recruited = 5011;
inline constexpr int groupId_heroBagItemEffect = 5012;
inline constexpr int groupId_heroBagItemText = 5013;
inline constexpr int groupId_heroBagItemFrameShadow = 5014;
inline constexpr int groupId_heroBagItemEffect_Top = 5015;
}  // namespace gHeroBagGroupId

// The main screen: its groups and the order in which they are drawn.
namespace gMainUIDef {
namespace uiGroupID {
// Most numbers here are 10000 plus the group's entry in uiGroupzOrder: group_btn is 10010 and has
// order 10. The exceptions have to be read from the table, such as this one, whose order is 1 and
// not 0.
inline constexpr int group_chat = 10000;
inline constexpr int group_bg = 10005;
inline constexpr int group_btn = 10010;
inline constexpr int group_head = 10020;
inline constexpr int group_headFrm = 10030;
// The number suggests a place between the head frame and the flag, but uiGroupzOrder gives this
// group 110, the highest order in that table.
inline constexpr int group_newTrailTeam = 10035;
inline constexpr int group_flag = 10040;
inline constexpr int group_barBg = 10050;
inline constexpr int group_bar = 10060;
inline constexpr int group_round = 10070;
inline constexpr int group_transBtn = 10075;
// Its order is 78, not the 76 that the number suggests. That still places it between the
// transparent button group at 75 and the red points at 80.
inline constexpr int group_effectOther = 10076;
inline constexpr int group_redPoint = 10080;
inline constexpr int group_redLace = 10085;
inline constexpr int group_timeBg = 10088;
inline constexpr int group_text = 10090;
inline constexpr int group_effect = 10095;
inline constexpr int group_other = 10099;
inline constexpr int group_top = 10100;
inline constexpr int group_topText = 10101;
// This group has no entry in uiGroupzOrder, so code that looks up its order must handle a missing
// key.
inline constexpr int group_highNode = 10200;
}  // namespace uiGroupID

// The gaps between orders leave room to insert a group without renumbering the others. A new group
// in uiGroupID needs its own entry here to get an order.
inline constexpr auto uiGroupzOrder = definitionMap<int, int>({
    {uiGroupID::group_chat, 1},         {uiGroupID::group_bg, 5},
    {uiGroupID::group_btn, 10},         {uiGroupID::group_head, 20},
    {uiGroupID::group_headFrm, 30},     {uiGroupID::group_flag, 40},
    {uiGroupID::group_barBg, 50},       {uiGroupID::group_bar, 60},
    {uiGroupID::group_round, 70},       {uiGroupID::group_transBtn, 75},
    {uiGroupID::group_effectOther, 78}, {uiGroupID::group_redPoint, 80},
    {uiGroupID::group_redLace, 85},     {uiGroupID::group_timeBg, 88},
    {uiGroupID::group_text, 90},        {uiGroupID::group_effect, 95},
    {uiGroupID::group_other, 99},       {uiGroupID::group_top, 100},
    {uiGroupID::group_topText, 101},    {uiGroupID::group_newTrailTeam, 110},
});

namespace effectGroupID {
// These numbers are 100 apart, and dividing one by 100 gives its order in uiGroupEffectzOrder:
// 10300 becomes 103. That differs from uiGroupID, where 10000 is subtracted instead.
inline constexpr int group_effect_image = 10300;
inline constexpr int group_effect_image_2 = 10400;
inline constexpr int group_effect_text = 10500;
inline constexpr int group_effect_particle = 10600;
inline constexpr int group_effect_motion = 10700;
}  // namespace effectGroupID

// The orders 103 to 107 continue after group_topText at 101, yet stay below group_newTrailTeam at
// 110. Keep new effects within that gap if this relation is to hold.
inline constexpr auto uiGroupEffectzOrder = definitionMap<int, int>({
    {effectGroupID::group_effect_image, 103},
    {effectGroupID::group_effect_image_2, 104},
    {effectGroupID::group_effect_text, 105},
    {effectGroupID::group_effect_particle, 106},
    {effectGroupID::group_effect_motion, 107},
});
}  // namespace gMainUIDef

namespace mainUIDef = gMainUIDef;

// Individual screens.
namespace gRuneBagUIDef {
// The groups of individual screens are numbered from 36001 upwards. They are spread over many
// small namespaces, so search the whole file for a number before taking it.
inline constexpr int textGroupId = 36001;
}  // namespace gRuneBagUIDef

namespace gRechargeGiftDropDownUIDef {
inline constexpr int touchPanelGroupId = 36003;
}  // namespace gRechargeGiftDropDownUIDef

namespace gRechargeSurpriseGiftUIDef {
inline constexpr int SurpriseGiftEffGroupId = 36004;
}  // namespace gRechargeSurpriseGiftUIDef

namespace gBattleActivityMainUIDef {
inline constexpr int TopLayerGroupId = 36005;
}  // namespace gBattleActivityMainUIDef

namespace gQuestMainUiDef {
// All four are 0, which means no group, so these nodes aren't collected by a container. Giving one
// a real number also requires a container with that number to draw it.
inline constexpr int ropeBottom = 0;
inline constexpr int questCell = 0;
inline constexpr int ropeTop = 0;
inline constexpr int DingziTop = 0;
}  // namespace gQuestMainUiDef

namespace gMircaleBoxActivityDef {
// Three neighbouring numbers separate the layers of this screen, so that each layer is drawn by
// its own container.
inline constexpr int LowLayerGroupId = 36010;
inline constexpr int CenterLayerGroupId = 36011;
inline constexpr int TopLayerGroupId = 36012;
}  // namespace gMircaleBoxActivityDef

namespace gHeroDrawCardViewDef {
// The parts of the card screen take 36020 to 36024, so background, content, tip, mask and 3D
// sprite can each be drawn as a group.
inline constexpr int HeroDrawBg = 36020;
inline constexpr int HeroDrawContent = 36021;
inline constexpr int FreeAvailableTip = 36022;
inline constexpr int HeroDrawShadowMask = 36023;
inline constexpr int HeroDrawSprite3D = 36024;
}  // namespace gHeroDrawCardViewDef

namespace gHeroFirstRechargeViewDef {
inline constexpr int TopTabBtn = 36030;
}  // namespace gHeroFirstRechargeViewDef

namespace gBuildListViewDef {
inline constexpr int TopRedPoint = 36040;
inline constexpr int TopBtnItem = 36041;
}  // namespace gBuildListViewDef

namespace gCastleChangeViewDef {
inline constexpr int btnText = 36050;
}  // namespace gCastleChangeViewDef

namespace gRechageSpriteNodeDef {
inline constexpr int giftViewSprite = 36060;
}  // namespace gRechageSpriteNodeDef

namespace gBattleDef {
// Top has a lower number than bottom (36070 against 36071), so don't infer the layers' order from
// the numbers.
inline constexpr int battleGroudEffectLayerTop = 36070;
inline constexpr int battleGroudEffectLayerBtm = 36071;
inline constexpr int battleGroudEffectLayerTrain = 36072;
inline constexpr int soldierHpBar = 36072;
// The text of the health bar has its own group, so texts of many soldiers are drawn together,
// apart from the bars themselves.
inline constexpr int soldierHpText = 36073;
inline constexpr int soldierCommonText = 36074;
inline constexpr int soldierSkillText = 36075;
inline constexpr int battleEffectVideo = 36076;
inline constexpr int heroSkillHighlight = 36077;
inline constexpr int heroSkill = 36078;
// The health bar for skills is a separate group from soldierHpBar, so its nodes aren't drawn
// together with the ordinary bars.
inline constexpr int soldierSkillHpBar = 36079;
inline constexpr int heroSkillText = 36080;
inline constexpr int soldierBuffLayer = 36081;
inline constexpr int soldierBuffHightLayer = 36082;
}  // namespace gBattleDef

namespace gMultiPositionRechargeTask {
// gEventUiShowDef also has a redPoint, with the value 36100, so the namespace decides which group
// is meant.
inline constexpr int redPoint = 36090;
}  // namespace gMultiPositionRechargeTask

namespace gEventUiShowDef {
inline constexpr int redPoint = 36100;
}  // namespace gEventUiShowDef

namespace gBaronUiGroupId {
// Numbers from 36300 are used here; 36200 is already taken by gDropGroupId at the end of the file.
inline constexpr int singleBottom = 36300;
inline constexpr int singleButton = 36301;
inline constexpr int singleFrame = 36302;
}  // namespace gBaronUiGroupId

namespace gLegendaryLeaderUiGroupId {
inline constexpr int loadingExp = 36400;
inline constexpr int singleLv = 36401;
inline constexpr int singleLvText = 36402;
}  // namespace gLegendaryLeaderUiGroupId

namespace gRoadPlacerViewGroupId {
// This is 36501, not 36500, and the next namespace starts at 36510.
inline constexpr int selected = 36501;
}  // namespace gRoadPlacerViewGroupId

namespace gShuiwujuUiGroupId {
inline constexpr int shine = 36510;
inline constexpr int lucky = 36511;
}  // namespace gShuiwujuUiGroupId

namespace gBattleACGroupId {
// The numbers are ten apart, which leaves room for further groups beside each. hpBar, at 36630, is
// the highest group number in this file.
inline constexpr int fireEffectBlue = 36610;
inline constexpr int fireEffectRed = 36620;
inline constexpr int hpBar = 36630;
}  // namespace gBattleACGroupId

// The treasure hunt's dropped items.
inline constexpr int gDropGroupId = 36200;
