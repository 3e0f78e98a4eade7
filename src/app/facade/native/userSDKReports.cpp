// The reports about the player.
#include <algorithm>

#include "app/common/device/deviceInfo.h"
#include "app/common/device/sdkHooks.h"
#include "app/common/device/settings.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/gameVersion.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/atLogin.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/native/sdkCall.h"
#include "app/facade/native/userSDKManager.h"
#include "app/state/overall/gametop.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/lordLocalData.h"
#include "app/state/shop/premiumStoreCtrl.h"
#include "engine/gpu/glContext.h"
#include "engine/system/json.h"

namespace {

// Holds the names of the reports already made, joined by commas. It is read and written with
// `byUID`, so each player has a separate list.
constexpr const char* kReported = "Game:reportRecord:reportedPool~string";
// Three days in seconds, 259200, to match the times that `customReport2platform` compares.
constexpr double kYoung = 3 * 24 * 60 * 60;

std::string playerID() { return std::to_string(module<gametop>().getPlayerID()); }
std::string kingdomID() { return std::to_string(module<gametop>().getKingdomID()); }
LordBase lord() { return module<lordInfoCtrl>().getBaseInfo(); }

// Sorts the player's spending, in dollars, into one of six tiers.
int spendingTier(double dollars) {
  // The bounds must stay in ascending order, because the binary search below relies on it.
  constexpr double kAbove[] = {0, 200, 1000, 6000, 30000};
  // Finds the first bound that isn't below the amount, so a bound itself belongs to the lower
  // tier: 0 gives tier 0, 0.99 and 200 give 1, 201 gives 2, and anything above 30000 gives 5.
  return int(std::lower_bound(std::begin(kAbove), std::end(kAbove), dollars) - std::begin(kAbove));
}

void reportToAll(const std::string& name) {
  namespace Platform = userSDKManager::reportInfoPlatform;
  // The event carries no data of its own, so whatever distinguishes it has to be in the name, as
  // in "LevelUp22".
  userSDKManager::reportInfos(
      name, Table(), Table::list({Platform::Firebase, Platform::TalVO, Platform::Facebook}));
}

// Reports each player at login, and their progress from then on.
const FeatureEntry<AtLogin> tellPlayer({[](Context& flow) {
  using namespace userSDKManager;
  // This report needs no SDK login. The next two check `isSDKLogin` themselves and do nothing
  // without it.
  reportGLInfo();
  reportGameUserInfo();
  reportOnline();
  preloadH5();
  flow.registerMsg(
      "MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END", [](Context&, const Table& building) {
        // By the time this message arrives the upgrade is finished. IMMEDIATELY makes
        // `reportCastleLevel` take the current level as it is; with NORMAL it would add one and
        // report a level too high.
        if (building["bid"] == BUILDID::CASTLE && building["optype"] == BUILD_OPERATE_TYPE::UPGRADE)
          reportCastleLevel(OPERATE_MODE::IMMEDIATELY);
      });
  flow.registerMsg("MESSAGE_ALLIANCE_JOIN_FRESH", [](Context&, const Table&) {
    // The message can come again when the player joins another alliance. `customReportAllSet` lets
    // only the first one through.
    customReportAllSet("joinAlliancein3days", [] { customReport2platform("joinAlliancein3days"); });
  });
}});

}  // namespace

void userSDKManager::reportGameUserInfo() {
  if (!isSDKLogin) return;
  // An empty avatar means that the player has no own choice, and the head is then looked up by the
  // lord's image id instead.
  std::string own = lord().avatar();
  tellSdk("reportGameUserInfo",
          {{"gameRole", lord().nickName()},
           {"sysPhoto", own.empty() ? lordLocalData::getHead(lord().imageId())
                                    : lordLocalData::getHeadByIndex(own)},
           {"gameUserId", playerID()},
           {"serverId", kingdomID()},
           {"extension", json::write(Table{{"avatar", "picture"}, {"nickName", "test"}})}},
          "reportGameUserInfoWithData");
}

void userSDKManager::reportOnline() {
  if (!isSDKLogin) return;
  Value tier = spendingTier(module<premiumStoreCtrl>().getDollor());
  // `viplv` carries the spending tier from 0 to 5, not a level shown in the game. iOS gets it as
  // text, the other platforms as a number.
  tellSdk("reportOnline", {{"nickName", lord().nickName()},
                           {"gameUserid", playerID()},
                           {"serverId", kingdomID()},
                           {"gameVersion", GAME_VERSION},
                           {"viplv", isios() ? Value(tier.text()) : tier}});
}

void userSDKManager::reportReline() {
  if (isSDKLogin) tellSdk("reportReline");
}

void userSDKManager::reportFinishGuide() {
  if (isSDKLogin)
    tellSdk("reportFinishGuide", {{"gameUserid", playerID()}, {"serverId", kingdomID()}});
}

void userSDKManager::reportCastleLevel(const Value& mode) {
  // The two lists share no level, so an upgrade is reported through one of them at most. A level
  // in neither list isn't reported.
  constexpr int kTold[] = {3, 5, 6, 10, 11, 13, 15, 16, 19, 20, 25, 30};
  constexpr int kToldToAll[] = {4, 7, 22, 26};
  // A missing `mode` counts as NORMAL, which means that the upgrade has yet to take effect.
  bool isRaised = mode.num(OPERATE_MODE::NORMAL) == OPERATE_MODE::IMMEDIATELY ||
                  mode.num(OPERATE_MODE::NORMAL) == OPERATE_MODE::FREE;
  // Always the level after the upgrade: a castle at 6 gives 7 while the upgrade is pending, and 6
  // if it has already been raised to that.
  int level = isRaised ? gGetCastleLv() : gGetCastleLv() + 1;
  if (level == 7)
    customReportAllSet("Castlelv7in3days", [] { customReport2platform("Castlelv7in3days"); });
  // Goes through `reportInfos` and doesn't depend on the SDK login, unlike the report below. Level
  // 7 is sent here as well as by the three-day report above.
  if (std::ranges::count(kToldToAll, level)) reportToAll("LevelUp" + std::to_string(level));
  if (isSDKLogin && std::ranges::count(kTold, level))
    tellSdk("reportCastleLevel", {{"level", std::to_string(level)}});
}

void userSDKManager::reportPay(const Value& amount) {
  if (isSDKLogin) tellSdk("reportPay", {{"payNum", amount.text()}});
}

// Reports a purchase at one of the `kPrices`, and ignores other prices.
void userSDKManager::reportCustomPayInfo(const Value& price) {
  constexpr std::string_view kPrices[] = {"0.99", "1.99",  "2.99",  "3.99", "4.99",
                                          "9.99", "19.99", "49.99", "99.99"};
  // Prices are compared as texts, so the spelling must match exactly: "4.99" is found, "4.990"
  // isn't.
  std::string text = price.text();
  if (!std::ranges::count(kPrices, text)) return;
  // The point is replaced so that the event's name has only letters, digits and underscores: 4.99
  // becomes "pay_4_99".
  std::ranges::replace(text, '.', '_');
  reportToAll("pay_" + text);
}

// Reports only that gems were spent. The amount isn't sent.
void userSDKManager::reportCostSpar(double) { reportToAll("CostGems"); }

void userSDKManager::reportGLInfo() {
  // The version can be read only from an open graphics context. Without one, neither event is
  // sent.
  if (!GlContext::isOpen()) return;
  logEvent(TDonEvent::gl_version, Table{{"gl_version", GlContext::version()}});
  logEvent(TDonEvent::is_etc2_support, Table{{"is_etc2_support", "true"}});  // ES 3 includes ETC2
}

// ---- once for each player

bool userSDKManager::customReportSupportOnceFunc(std::string_view scheme) {
  // This searches for a part of the text, not for a whole entry. A new scheme must therefore not
  // be contained in the name of another one, or it would count as reported along with it.
  std::string reported = VornDConfigGet(kReported, {.byUID = true}).text();
  return reported.find(scheme) != reported.npos;
}

void userSDKManager::customReportSupportOnceRecord(std::string_view scheme) {
  std::string reported = VornDConfigGet(kReported, {.byUID = true}).text();
  // Adds the name without looking for duplicates, so callers check first, as `customReportAllSet`
  // does. The first entry also gets a comma in front, which the search above ignores.
  VornDConfigSet(kReported, reported + "," + std::string(scheme), {.byUID = true});
}

void userSDKManager::customReportAllSet(std::string_view scheme, const Fn<void()>& action) {
  if (customReportSupportOnceFunc(scheme)) return;
  action();
  // Recorded after the action, so an exception thrown by it leaves the scheme open for another
  // try. An action that returns early, such as one past the three days, is still recorded.
  customReportSupportOnceRecord(scheme);
}

void userSDKManager::customReport2platform(std::string_view scheme) {
  struct Report {
    std::string_view scheme;
    const char* name;
  };
  constexpr Report kReports[] = {{"Castlelv7in3days", "custom_reg_3day_citylvl7"},
                                 {"joinAlliancein3days", "custom_reg_3day_join_ally"},
                                 {"getPortRewardin3days", "custom_reg_3day_dock10"}};
  // The limit is inclusive: exactly 259200 seconds after the lord's creation still counts, one
  // second more doesn't.
  if (serviceFunctions::systemTime() > lord().createTime() + kYoung) return;
  // A scheme that isn't in the table matches nothing and is dropped silently, so a new one needs a
  // row in `kReports`.
  for (const Report& report : kReports)
    if (report.scheme == scheme)
      reportInfos(report.name, Table(),
                  Table::list({reportInfoPlatform::Firebase, reportInfoPlatform::TalVO}));
}

// ---- crash reports

void userSDKManager::setFabricEnable(bool isOn) {
  // On iOS only the flag changes, and the native side isn't told.
  if (isios()) isFabricEnable = isOn;
  if (!isandroid()) return;
  // On Android the change needs either the configuration switch or a test build. Without both,
  // `isFabricEnable` keeps its old value, even when `isOn` is false.
  if (!VornDConfigGet("game:IsCanFabricEnable~bool").isTrue() && !sdkHooks().isBeta()) return;
  tellSdk("setFabricEnable", {{"flag", isOn}});
  isFabricEnable = isOn;
}

// Causes no crash by itself; it opens the panel meant for that.
void userSDKManager::causeACrash() { openPanel("crashTest"); }
