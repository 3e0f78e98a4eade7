/*
 * Mirrors the game's achievements on the platform's board through native calls. Native callbacks
 * set the two connection flags, and at login either flag triggers an upload of what the player's
 * records imply. Android and iOS differ in method names and in how a list is sent.
 */
#include "app/facade/native/achievementModule.h"

#include "app/common/device/deviceInfo.h"
#include "app/common/services/atLogin.h"
#include "app/facade/native/sdkCall.h"
#include "app/state/player/achiProductRead.h"
#include "app/state/player/achievementctrl.h"

namespace {

constexpr NativeClass kBoard{"AchievementModule", "KTBGameCenter"};

void isConnected(const Value& state) { achievementModule::isAppleIDBinding = state.isTrue(); }

const NativeCallback onAndroid("achievementModule_adnroid_callBackisConnect",
                               [](const Value& state) {
                                 // This callback compares the state with the text "true", while
                                 // `isConnected` reads it as a truth value.
                                 achievementModule::isGoogleBinding = state == "true";
                               });
const NativeCallback onIos("achievementModule_ios_callBackisConnect", &isConnected);

// Uploads what the player achieved before the account was connected, or on another phone.
const FeatureEntry<AtLogin> upload({[](Context&) {
  if (achievementModule::isGoogleBinding || achievementModule::isAppleIDBinding)
    achievementModule::upLoadList();
}});

}  // namespace

void achievementModule::init() {
  if (isandroid()) tellNative(kBoard, "initGoogleAchi");
  if (!isios()) return;
  // The callback is registered before "judgeConnect", so that the answer to that question finds it
  // in place.
  tellNative(kBoard, "registCallBackFunc",
             {{"isConnectCallBack", [](const Args& args) { isConnected(args[0]); }}});
  tellNative(kBoard, "judgeConnect");
}

void achievementModule::unlockAchi(const std::string& id) {
  if (isandroid()) tellNative(kBoard, "unlockAchi", {{"id", id}});
  if (isios()) tellNative(kBoard, "unlockAchievement", {{"pid", id}, {"percent", "100"}});
}

void achievementModule::showAchiBoard() {
  tellNative(kBoard, "showGoogleAchi", {}, "openGameCenter");
}

void achievementModule::upLoadList() {
  Table reached;
  // Records without an id are skipped. Unfinished ones are still looked up, with false as the
  // second argument. Merging by key keeps an entry that several records yield from being sent
  // twice.
  for (const Value& record : module<achievementctrl>().getAchievementData().values())
    if (Achievement a = record; !a.id().isNothing())
      reached.merge(achiProductRead::getForwardListID(a.id(), a.cur() >= a.total()));
  std::string list;
  for (const auto& [key, id] : reached) {
    // iOS gets one call per id, Android a single call with a list such as "a1,a2", and none if the
    // list is empty.
    if (isios()) unlockAchi(id.text());
    list += (list.empty() ? "" : ",") + id.text();
  }
  if (isandroid() && !list.empty()) tellNative(kBoard, "upDateGoogleAchiList", {{"ids", list}});
}
