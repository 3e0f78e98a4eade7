// Purchases: kinds, stores, verification and what is recorded of them.
#pragma once

#include <string_view>

namespace gRechargeType {
inline constexpr int NORMAL = 0, DAY_BUY = 1, ONLY_ONE = 2;
}  // namespace gRechargeType

namespace gRechargeActivityType {
inline constexpr int NORMAL = 1;
inline constexpr int ALLIANCE = 2;
inline constexpr int WEEK_GIFT = 3;
inline constexpr int SUBSCRIPTION = 4;
inline constexpr int MONTH_GIFT = 5;
inline constexpr int DAILY_SPECIAL_GIFT = 6;
inline constexpr int KINGSECRET_BUYSUPREME = 7;
inline constexpr int NEW_KING_LV_ATY = 8;
inline constexpr int HERO_JIJIELING = 9;
}  // namespace gRechargeActivityType

// How often a gift may be bought.
namespace gRechargeActivityBuyType {
inline constexpr int NORMAL = 1, LIMIT = 2, LADDER = 3;
}  // namespace gRechargeActivityBuyType

// The store that the build is made for.
namespace gRechargeChannel {
inline constexpr int APPLE = 1, GOOGLE_PLAY = 2, BAZAAR = 3, AMAZON = 4, APTOIDE = 5, HUAWEI = 6,
                     SAMSUNG = 7;
}  // namespace gRechargeChannel

namespace gRechargePlatform {
inline constexpr int IOS = 1, ANDROID = 2;
}  // namespace gRechargePlatform

namespace gRechargeVerifyState {
inline constexpr int DEFAULT = 0, SUCCESS = 1, REQ_FAILED = 2, VERIFY_FAILED = 3,
                     MANUAL_REPLACEMENT_ORDER = 4, IAP_SUCCESS_BUT_NO_CHECKID = 5,
                     IAP_SUCCESS_ORDERID_RID_NOT_MATCH = 6, IAP_SUCCESS_ORDERID_NOT_GENERATE = 7;
}  // namespace gRechargeVerifyState

namespace gRechargePHPVerifyState {
inline constexpr int FAILED = 0, SUCCESS = 1;
}  // namespace gRechargePHPVerifyState

// Kinds of product, which determine what a successful purchase does.
namespace gBuyType {
inline constexpr int RECHARGE = 1;
inline constexpr int RECHARGE_ACTIVITY = 2;
inline constexpr int LUCKY_BAG = 3;
inline constexpr int KINGDOM_GROUPBUY = 4;
inline constexpr int RED_ENVELOPES = 5;
inline constexpr int ICE_BREAK_GIFT = 6;
inline constexpr int SEVEN_DAY_GIFT = 7;
inline constexpr int PRIVILEGE_GIFT = 8;
inline constexpr int KINGSECRETBUYSUPREME = 9;
inline constexpr int DAILY_DISCOUNT_GIFT = 10;
inline constexpr int HEROJIJIELING = 11;
inline constexpr int BARON = 12;
inline constexpr int LEGENDARY_LEADER = 13;
}  // namespace gBuyType

// Where a purchase is recommended.
namespace gRechargeRecommendType {
inline constexpr int BACK = 1;
inline constexpr int MAIL = 2;
inline constexpr int ALLIANCE = 3;
inline constexpr int QUEST = 4;
inline constexpr int BUILD = 5;
inline constexpr int TECH = 6;
inline constexpr int TRAP_BUILD = 7;
inline constexpr int ARMY_TRAIN = 8;
inline constexpr int WOUND_ARMY_CURE = 9;
inline constexpr int EQUIP = 10;
inline constexpr int RESURRECTION = 11;
inline constexpr int WOOD_BUY = 12;
inline constexpr int FOOD_BUY = 13;
inline constexpr int IRON_BUY = 14;
inline constexpr int MITHRIL_BUY = 15;
inline constexpr int LIFE_SPRING = 16;
}  // namespace gRechargeRecommendType

namespace gRechargeActiveModelType {
inline constexpr int NORMAL = 1;
inline constexpr int SUBSCRIPTION = 2;
inline constexpr int KINGDOMGROUPBUY = 3;
inline constexpr int LUCKYGIFT = 4;
inline constexpr int WEEKLY_GIFT = 5;
inline constexpr int REDPACKAGE = 6;
inline constexpr int ICEBREAK = 7;
inline constexpr int SEVEN_DAY_GIFT = 8;
inline constexpr int MONTHLYGIFT = 9;
inline constexpr int PRIVILEGE_GIFT = 10;
inline constexpr int DAILYDISCOUNT = 11;
inline constexpr int KINGSECRETBUYSUPREME = 12;
inline constexpr int HEROJIJIELING = 13;
inline constexpr int BARON = 14;
}  // namespace gRechargeActiveModelType

// Entrances to the recharge screens, as written in older records.
namespace gRechargeActiveFromEnum {
inline constexpr std::string_view ROAD21 = "01";
inline constexpr std::string_view ROAD22 = "02";
inline constexpr std::string_view ROAD23 = "03";
inline constexpr std::string_view ROAD24 = "04";
inline constexpr std::string_view ROAD25 = "05";
inline constexpr std::string_view ROAD26 = "06";
inline constexpr std::string_view ROAD27 = "07";
inline constexpr std::string_view ROAD28 = "08";
inline constexpr std::string_view ROAD29 = "09";
inline constexpr std::string_view ROAD30 = "10";
inline constexpr std::string_view ROAD31 = "11";
inline constexpr std::string_view ROAD32 = "12";
inline constexpr std::string_view ROAD33 = "13";
inline constexpr std::string_view ROAD34 = "14";
inline constexpr std::string_view ROAD35 = "15";
inline constexpr std::string_view ROAD36 = "16";
inline constexpr std::string_view ROAD37 = "17";
inline constexpr std::string_view ROAD38 = "18";
inline constexpr std::string_view ROAD39 = "19";
inline constexpr std::string_view ROAD40 = "20";
inline constexpr std::string_view ROAD41 = "21";
}  // namespace gRechargeActiveFromEnum

// Entrances, recorded with every step of a purchase.
namespace gRechargeEntranceEnumV3 {
inline constexpr int ROAD25 = 25;
inline constexpr int ROAD31 = 31;
inline constexpr int ROAD39 = 39;
inline constexpr int ROAD46 = 46;
inline constexpr int ROAD47 = 47;
inline constexpr int ROAD51 = 51;
inline constexpr int ROAD56 = 56;
inline constexpr int ROAD57 = 57;
inline constexpr int ROAD71 = 71;
inline constexpr int ROAD93 = 93;
}  // namespace gRechargeEntranceEnumV3

// The steps of a purchase.
namespace gRechargeActionEnumV3 {
inline constexpr int ClickEntrance = 1, SwitchTabPage = 2, RequestRecharge = 3, CancelRecharge = 4,
                     PostRechargeSuccess = 5, GetRechargeSuccessRsp = 6, ShowGiftDetail = 7;
}  // namespace gRechargeActionEnumV3

namespace gRechargeSubCategoryEnumV3 {
inline constexpr int undefine = 0, castleGift = 1;
}  // namespace gRechargeSubCategoryEnumV3

namespace gRechargeSubLabelEnumV3 {
inline constexpr int default_ = 0;
}  // namespace gRechargeSubLabelEnumV3

// Return the text that purchase records contain for a code; empty for an unknown code.
constexpr std::string_view gRechargeActiveFromDesc(std::string_view code) {
  constexpr std::string_view names[] = {
      "entrance 21", "entrance 22", "entrance 23", "entrance 24", "entrance 25", "entrance 26",
      "entrance 27", "entrance 28", "entrance 29", "entrance 30", "entrance 31", "entrance 32",
      "entrance 33", "entrance 34", "entrance 35", "entrance 36", "entrance 37", "entrance 38",
      "entrance 39", "entrance 40", "entrance 41"};
  const int number = code.size() == 2 ? (code[0] - '0') * 10 + code[1] - '0' : 0;
  return number >= 1 && number <= 21 ? names[number - 1] : std::string_view();
}
constexpr std::string_view gRechargeTapPageTypeDes(int pageType) {
  constexpr std::string_view names[] = {
      "gold", "gift or daily special", "daily special", "gift", "gift", "hot gift"};
  return pageType >= 1 && pageType <= 6 ? names[pageType - 1] : std::string_view();
}
constexpr std::string_view gLimitGiftCategoryTapDes(std::string_view category) {
  if (category == "gold") return "gold";
  if (category == "gift") return "gift";
  if (category == "hot_gift") return "hot gift";
  if (category == "dailyspecial") return "daily special";
  if (category == "weekcard") return "week card";
  if (category == "spec_2nd_build_queue") return "second building queue";
  return {};
}

inline constexpr int RECHARGE_DAILY_FREE_GIFT_ID = 70608;
inline constexpr int FIRST_0_99_RECHARGE_ITEM_ID = 70950;

// Positions and heights in points. The advert bar reduces the height of the panel below it.
inline constexpr double RECHARGE_AD_OFFSET_Y = -103.5;
inline constexpr int RECHARGE_AD_HEIGHT = 100;      // first edition
inline constexpr int RECHARGE_AD_HEIGHT_ZYM = 160;  // second edition
inline constexpr int gRechargeGiftViewV4ContnetHeight = 915;

// Whether the advert bar of a panel has been placed yet.
namespace ADType {
inline constexpr int NOT_PLACED = 1, PLACED = 2;
}  // namespace ADType

// Gifts that the store offers to players who lack the items for reviving troops.
namespace gAutoSpringGiftType {
inline constexpr int KingWar = 1;
}  // namespace gAutoSpringGiftType
