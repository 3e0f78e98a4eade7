#include "app/scene/loginFlow.h"

#include <set>

#include "app/common/device/deviceInfo.h"
#include "app/common/device/serverConfig.h"
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/messages/gameTimerManager.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/mainSceneBase.h"
#include "app/common/services/gameFlow.h"
#include "app/common/tabMachine/g_t.h"
#include "app/constdef/loginDef.h"
#include "app/facade/account/login.h"
#include "app/facade/account/sdkAccount.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/purchases/purchaseFlow.h"
#include "app/scene/cityArt.h"
#include "app/state/base/lostGame.h"
#include "app/state/base/realmFile.h"
#include "engine/base/error.h"
#include "engine/system/json.h"

namespace {

constexpr double kWholeRange = 100;
constexpr double kSecondsToLook = 0.45;  // so that the full bar is seen
constexpr double kSecondsToAnswer = 60;  // for the platform and the server together

void addProgress(int range, double percent) {
  if (MainSceneBase* scene = MainSceneBase::running()) scene->addLoginProgress(range, percent);
}

// Loads the city's pictures without blocking the frame.
const Tab& picturesTab() {
  static const Tab tab{
      {"s1",
       [](Context& c) {
         cityArt::loadLater([end = c.ending()] {
           addProgress(gLoginRangeTbl::loadImages, kWholeRange);
           end();
         });
       }},
      {"event", g_t::empty_event},
  };
  return tab;
}

void tellOfDamage(const std::string& file, Fn<void()> tryAgain) {
  VornDShowLoginFailBox("damagedFile", i18n("login_damaged_file", {{"file", file}}), true,
                        std::move(tryAgain));
}

// Phones ask the platform for the player's account; on a desktop it is in the configuration.
void askPlatform() {
  if (isDesktop() && !gSvrConfig()["desktopAccount"].isTable())
    return tellOfDamage(kServerConfigFile, [] {
      readServerConfigAgain();
      askPlatform();
    });
  userSDKManager::resetTimeInfo();
  userSDKManager::login(isDesktop() ? json::write(gSvrConfig()["desktopAccount"]) : "");
}

// The first file that an error message names, or the whole message if it names none.
std::string fileIn(const std::string& error) {
  constexpr std::string_view kEnding = ".json";
  const std::size_t at = error.find(kEnding);
  return at == error.npos ? error : error.substr(0, at + kEnding.size());
}

// Shows the city with the main screen. If something that they need is damaged, names it and returns
// false.
bool showCity(MainSceneBase& scene) {
  try {
    scene.showView({{"isFromLogin", true}});
    return true;
  } catch (const std::exception& error) {
    logError(error.what());
    tellOfDamage(fileIn(error.what()), [] { VornDShowLoginView(); });
  }
  return false;
}

std::set<std::string> damagedRecords, toldRecords;

// Tells the player which records are damaged. Players can't repair them, and play on without that
// data.
void tellOfDamagedRecords() {
  std::string files;
  for (const std::string& file : damagedRecords)
    if (toldRecords.insert(file).second) files += (files.empty() ? "" : ", ") + file;
  damagedRecords.clear();
  if (!files.empty())
    VornDShowMsgBox(i18n("login_damaged_file", {{"file", files}}), i18n("common_text_204"));
}

void tellOfLostGame() {
  if (const char* lost = takeLostGame()) VornDShowMsgBox(i18n(lost), i18n("common_text_204"));
}

[[maybe_unused]] const bool hearsOfDamage = [] {
  gameUnsaved = [] {
    if (g_gameFlow::getObject("gamePlay")) VornDDelayCallOnce("lostGame", &tellOfLostGame);
  };
  realmFile::damaged = [](const std::string& file) {
    damagedRecords.insert(file);
    if (g_gameFlow::getObject("gamePlay"))
      VornDDelayCallOnce("damagedRecords", &tellOfDamagedRecords);
  };
  return true;
}();

Weak<basePanel> anotherTry;  // the box that offers to try again

void offerAnotherTry() {
  if (VornDSearchPanelFromManagerByName("commonPromptBox")) return;
  anotherTry = VornDShowLoginFailBox("loginTimeout", i18n("login_no_answer"), true, [] {
                 userSDKManager::userid ? VornDStartLoginServer() : askPlatform();
               }).get();
}

}  // namespace

const Tab& loginTab() {
  static const Tab tab{
      {"s1",
       [](Context& c) {
         paymentManager::init();
         addProgress(gLoginRangeTbl::gameUpdate, kWholeRange);
         // Waits until the login's own picture has appeared.
         c.call(g_t::skipFrames(2), "s2");
       }},
      {"s3",
       [](Context& c) {
         c.v.set("hasPictures", true);
         c.call(picturesTab(), "s4");
       }},
      {"s5",
       [](Context& c) {
         c.call(g_t::waitMessage("MESSAGE_MAINSCEN_LOGINSUCCESS"), "s6");
         c.start("late1");
         askPlatform();
       }},
      {"late1", [](Context& c) { c.call(g_t::delay(kSecondsToAnswer), "late2"); }},
      {"late3",
       [](Context& c) {
         offerAnotherTry();
         c.thenStart("late1");
       }},
      {"s7",
       [](Context& c) {
         c.abort("late2");
         if (anotherTry) anotherTry->closePanel();
         VornDCloseLoading();
         addProgress(gLoginRangeTbl::connectServer, kWholeRange);
         c.call(g_t::delay(kSecondsToLook), "s8");
       }},
      {"s9",
       [](Context& c) {
         MainSceneBase* scene = MainSceneBase::running();
         if (!scene || !showCity(*scene)) return;
         scene->removeLoginView();
         g_gameFlow::getObject()->invoke("startGamePlay");
         VornDSendMessage("MESSAGE_MAINSCEN_LOGINFINSH");
         tellOfDamagedRecords();
         tellOfLostGame();
       }},
      {"final",
       [](Context& c) {
         // The login no longer needs the pictures; the game has loaded them for itself.
         if (c.v["hasPictures"].isTrue()) cityArt::unload();
       }},
  };
  return tab;
}
