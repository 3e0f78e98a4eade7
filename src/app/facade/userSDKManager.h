// What the client tells the publisher's SDK, and the pages that it opens there. The desktop has no
// SDK: nothing happens there. No call waits for an answer.
#pragma once

#include <string>
#include <string_view>

#include "app/constdef/analyticsDef.h"
#include "engine/value.h"

namespace userSDKManager {

// Set by the SDK's login; pages of the player's account need it.
inline bool isSDKLogin = false;

// ---- reports
void logEvent(std::string_view event, const Value& data = {});  // TDonEvent
void report2firebase(const std::string& name, const Table& args = {});
void logError(const std::string& name, const std::string& message);

namespace reportInfoPlatform {
inline constexpr std::string_view Facebook = "facebook", Firebase = "firebase", TalVO = "talvo";
}  // namespace reportInfoPlatform
void reportInfos(const std::string& name, const Value& data, const Table& platforms);

// ---- help centre
namespace FAQSectionType {
inline constexpr int EQUIP_ALL = 362, KINGDOM_WAR = 363, ALLIANCE_BUILD = 369, SAFE_RES = 370,
                     ALLIANCE_MOBILIZATION = 378, MILITARY_RANK = 381, PET = 283,
                     PYRAMID_BATTLE = 571, REDPACKET_RECHARGE = 366, SERVER_KINGDOM_LV = 316,
                     LEGGEND_LORD = 322, ARENA = 340, ALLIANCE_TREASURE = 356, GOD_BEAST = 419,
                     HERO_LIST = 427, KINGDOMBATTLE_HELP = 575, ARTIFACT_HELP = 591,
                     NEW_TRIAL = 594, HERO_HAND_BOOK = 599, LORD_CONQUER = 602,
                     ALLIANCE_COUNTER_ATTACK = 604, MOST_KINGDOM = 610, REMAINS_WAR = 884,
                     PET_HOUSE = 719;
}  // namespace FAQSectionType
void showFAQSection(int sectionId);

}  // namespace userSDKManager
