// The buildings of the city: their places, operations and tips.
#pragma once

#include <string_view>

// Operations on a building. Their buttons appear in a ring around the building that was tapped.
namespace BOP_NAME {
inline constexpr std::string_view BOP_ALLIANCE_TREASURE = "OpAllianceTreasure";
inline constexpr std::string_view BOP_ARTIFACT_FORGE = "OpArtifactForge";
inline constexpr std::string_view BOP_ARTIFACT_RUNE = "OpArtifactRune";
inline constexpr std::string_view BOP_ARTIFACT_SMELT = "OpArtifactSmelt";
inline constexpr std::string_view BOP_AUCTION = "OpAuction";
inline constexpr std::string_view BOP_BADGEBOURSE = "OpBadgeBourse";
inline constexpr std::string_view BOP_BEAUTY = "OpBeauty";
inline constexpr std::string_view BOP_BOOST = "OpBoost";
inline constexpr std::string_view BOP_BOOST_BY_TOOL = "OpBoostByTool";
inline constexpr std::string_view BOP_BULLITIN = "OpBullitin";
inline constexpr std::string_view BOP_CITY_DECORATE = "OpCityDecorate";
inline constexpr std::string_view BOP_CITY_GIFT = "OpCityGift";
inline constexpr std::string_view BOP_COLLECT = "OpCollect";
inline constexpr std::string_view BOP_CUSTOMER_SERVICE = "OpCustomerService";
inline constexpr std::string_view BOP_DAILYREWARD = "OpDailyreward";
inline constexpr std::string_view BOP_DAILYSIGN = "OpDailysign";
inline constexpr std::string_view BOP_DRAW_HERO = "OpDrawHero";
inline constexpr std::string_view BOP_DRAW_HEROSKILL = "OpDrawHeroskill";
inline constexpr std::string_view BOP_EQUIP = "OpEquip";
inline constexpr std::string_view BOP_FACEBOOK = "OpFacebook";
inline constexpr std::string_view BOP_FACEBOOKTREASURE = "OpFacebooktreasure";
inline constexpr std::string_view BOP_FORUM = "OpForum";
inline constexpr std::string_view BOP_HERO_APPOINT = "OpHeroAppoint";
inline constexpr std::string_view BOP_HERO_GARRISON = "OpHeroGarrison";
inline constexpr std::string_view BOP_HERO_LIST = "OpHeroList";
inline constexpr std::string_view BOP_LEGEND_DRAW_HERO = "OpLegendDrawHero";
inline constexpr std::string_view BOP_LIMIT_ATTR = "OpLimitAttr";
inline constexpr std::string_view BOP_MILITARY_POINT = "OpMilitaryPoint";
inline constexpr std::string_view BOP_MONTH_GIFT = "OpMonthGift";
inline constexpr std::string_view BOP_PET = "OpPet";
inline constexpr std::string_view BOP_PET_EXCHANGE = "OpPetExchange";
inline constexpr std::string_view BOP_PREMIUM_VIP_MALL = "OpPremiumVipMall";
inline constexpr std::string_view BOP_PVE_ISLAND_DAILY = "OpPveIslandDaily";
inline constexpr std::string_view BOP_PVE_ISLAND_MAIN = "OpPveIslandMain";
inline constexpr std::string_view BOP_PYRAMID = "OpPyramid";
inline constexpr std::string_view BOP_RESUSCITATE = "OpResuscitate";
inline constexpr std::string_view BOP_SPEED_UP_BY_GOLD = "OpSpeedUpByGold";
inline constexpr std::string_view BOP_SPEED_UP_BY_TOOL = "OpSpeedUpByTool";
inline constexpr std::string_view BOP_STRING_OF_LIFE = "OpSpringOfLife";
inline constexpr std::string_view BOP_TROOPS_DETAIL = "OpTroopsDetail";
inline constexpr std::string_view BOP_TROOPS_PROMOTION = "OpTroopsPromotion";
inline constexpr std::string_view BOP_TWITTER = "OpTwitter";
inline constexpr std::string_view BOP_UPGRADE = "OpUpgrade";
inline constexpr std::string_view BOP_WAR = "OpWar";
inline constexpr std::string_view BOP_WAR_GEM = "OpWarGem";
inline constexpr std::string_view BOP_WAR_GEM_PALACE = "OpWarGemPalace";
inline constexpr std::string_view BOP_WAR_TECHNOLOGY = "OpWarTechnology";
}  // namespace BOP_NAME

// How much there is to collect from a building.
namespace CITYBUILD_HARVESTSTATE {
inline constexpr int CITYBUILD_HARVESTSTATE_NONE = 0, CITYBUILD_HARVESTSTATE_SOME = 1,
                     CITYBUILD_HARVESTSTATE_MUCH = 2;
}  // namespace CITYBUILD_HARVESTSTATE

namespace EnumCityBuildingStates {
inline constexpr int eCBS_Normal = 1;
}  // namespace EnumCityBuildingStates

namespace EnumCityBuildingCfgId {
inline constexpr int eBlacksmith = 115, ePveIsland = 333;
}  // namespace EnumCityBuildingCfgId

namespace cityBuildConstDef {

// Buildings that every city has from the start.
namespace fixedBuildDef {
inline constexpr int ResurrectionHall = 309, HuoChuang = 331;
}

// Slots of buildings with a fixed place. Those from the leisure centre to the resurrection hall are
// consecutive.
namespace buildIndexDef {
inline constexpr int index_Material_WorkShop = 210, index_Miracle = 301, index_LeisureCenter = 302,
                     index_ResurrectionHall = 309, index_PetCenter = 330;
}
namespace OtherBuildDef {
inline constexpr int HuoChuang = 331;
}

// Looks of a tip box over a building.
namespace TipBoxType {
inline constexpr int IMG = 1, TEXT_TYPE_1 = 2, TEXT_TYPE_2 = 3;
}

namespace ActionTag {
inline constexpr int Tag_Play_Click_Build_Sound = 1;
}

// Where collected items fly to: downwards, or to the bag.
namespace itemActType {
inline constexpr int default_ = 1, actBag = 2;
}

}  // namespace cityBuildConstDef
