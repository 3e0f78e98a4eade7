// Reports to the publisher's SDK, and the pages that it opens. The desktop has no SDK: it opens web
// addresses in the browser and ignores everything else.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "app/constdef/analyticsDef.h"
#include "engine/base/value.h"

namespace userSDKManager {

// Set by the SDK's login; the player's reports and pages need it.
inline bool isSDKLogin = false;
inline std::optional<std::string> userid, deviceId, authId;  // the account of that login

inline Value avatarDiyCfg;  // state of the review of the player's own picture

// ---- the bridge

// When each step of the start began and ended: {t_total = {tbegin, tend}, t_sdk = …}.
Table& timeInfo();
void resetTimeInfo();  // called before each login
// The native side's answer that was cached under `key` in this run, which may be false; nothing if
// there is none.
std::optional<Value> readFromSaveConstTable(std::string_view key);
// Called once, at the start. Hands the callbacks to iOS; Android finds them by their names.
void registCallBackFunc();

// Runs `act` immediately, or if the app is in the background, as soon as it comes back.
void whenInFront(Fn<void()> act);
// Runs what `whenInFront` has put off. Called when the app has come back to the foreground.
void onEnterForegroundEvent();

// ---- screens that the native side asks for; none opens twice

void event_openRechargeView();
void event_openEventCenterView();
void event_openGameMall();
void event_openNoticeBorad();
void event_openMailView();
void event_showAchievements();

// ---- events

void logEvent(std::string_view event, const Value& data = {});  // `event` is a TDonEvent
void report2firebase(const std::string& name, const Table& args = {});
void logError(const std::string& name, const std::string& message);

namespace reportInfoPlatform {
inline constexpr std::string_view Facebook = "facebook", Firebase = "firebase", TalVO = "talvo";
}  // namespace reportInfoPlatform
void reportInfos(const std::string& name, const Value& data, const Table& platforms);

void onGuideEvent(int step, bool isSkip = false);
void onTriggerGuideEvent(int step, const Value& data = {});

// ---- reports about the player

void reportGameUserInfo();
void reportOnline();
void reportReline();
void reportFinishGuide();
// Reports an upgrade of the castle. `mode`, an OPERATE_MODE, tells whether the level has already
// changed.
void reportCastleLevel(const Value& mode);
void reportPay(const Value& amount = 0);
void reportCustomPayInfo(const Value& price);
void reportCostSpar(double count);
// Reports what the graphics device can do.
void reportGLInfo();

// ---- reports that are made once for each player

bool customReportSupportOnceFunc(std::string_view scheme);  // whether the report has been made
void customReportSupportOnceRecord(std::string_view scheme);
// Runs `action`, which makes the report, but only once for each player. Later calls do nothing,
// even if `action` had nothing to report.
void customReportAllSet(std::string_view scheme, const Fn<void()>& action);
// Reports "Castlelv7in3days", "joinAlliancein3days" or "getPortRewardin3days", but only in the
// lord's first three days.
void customReport2platform(std::string_view scheme);

// ---- panels that the native side has opened

// `info` is {viewName, func, data}. Runs `func(data)` once, when the panel of the class `viewName`
// closes. A later entry for the same class replaces it. Returns false if a field is missing.
bool insertNeedCallBack2SDK(const Table& info);
// Runs the function that waits for this panel to close. Returns false if there is none.
bool needCallBack2SDK(std::string_view viewName);
void cleanCallBack2SDK();

// ---- pictures that players uploaded

// The address of the picture with that key; "" if unknown.
std::string getAvatarURL(const std::string& key);

// ---- crash reports

inline bool isFabricEnable = false;
void setFabricEnable(bool isOn);
void causeACrash();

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
namespace FAQSingleType {
inline constexpr int EQUIP_FORGE = 103, EQUIP_QUALITY = 104, EQUIP_FORGE_RULE = 105,
                     EQUIP_COMPOUND = 106, EQUIP_RESOLVE = 107, EQUIP_INTENSIFY = 108,
                     EQUIP_BAPTIZE = 109, GOLD_GIFT = 1742, HERO_TRIAL = 554, WAR_LV = 1745,
                     ACHIEVEMENT = 1752, SETTING_POLICY = 1714, SAFE_RES = 1751,
                     SUBSCRIPTION_GIFT = 1752, ESCORT = 1755, FLOWER_HELP = 1756,
                     FACETREASURE_HELP = 1013, KINGDOMBATTLE_HELP = 716, RESURGENCE_TREE = 4085,
                     ALLIANCE_BUILD = 1748, ALLIANCE_WAREHOUSE = 1765, ALLIANCE_RELATION = 1766,
                     EVIL_PALACE = 1767, RESURGENCE_SPRINGS = 1769, CRAZYCOLLECTION_WORD = 1346,
                     KINGDOMBATTLE_TRAITOR = 1407, LOCAL_ARENA = 1547, GLOBAL_ARENA = 1559,
                     VOICE_HELP = 1282;
}  // namespace FAQSingleType
void showFAQs();
void showFAQSection(int sectionId);
void showSingleFAQ(int questionId);

// ---- other pages

void showSocial();  // the page of the community
void openNoticeBorad();
void openMadeleinePrice();
void openFeedback(const std::string& source = {}, bool isDirectToFeedback = false);
void popQuestionnaire(const std::string& contentUrl);
void openSDKWebLink(const std::string& url = {});
void openSDKLink(const std::string& url = {});
void loadUrlForTest(const std::string& url);
void loadHtmlForTest(const std::string& html);
void preloadH5();
void scoreInAppStore();

// ---- unread messages on the SDK's pages

struct MessageCount {
  int bbsCount = 0, serviceCount = 0, noticeCount = 0;
  int sum() const { return bbsCount + serviceCount + noticeCount; }
};
inline std::optional<MessageCount> sdkMessageCount;  // nothing before the first count
void setOnMessageListener();
void setOnNoticeBoardListener();

}  // namespace userSDKManager

inline double GAME_RECORD_TIME = 0;
