/*
 * Passes requests about portraits to the SDK and handles its answers, which come back later
 * through the named callbacks. Answers about the player's own picture update `avatarDiyCfg` and
 * are announced by messages, while downloaded pictures go into the head cache. `getAvatarLastTime`
 * works out the remaining wait from the stored state and doesn't ask the SDK, so
 * `updateColdDownTime` has to be answered first for a fresh result.
 */
#include "app/facade/native/avatars.h"

#include "app/common/device/deviceInfo.h"
#include "app/common/device/sdkHooks.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "app/common/strings/textSplitting.h"
#include "app/facade/native/sdkCall.h"
#include "app/facade/native/userSDKManager.h"
#include "engine/base/log.h"
#include "engine/system/json.h"

namespace {

constexpr const char* kSplit = "@avatar_split@";  // between an address and the file on the phone
constexpr const char* kSmallPicture = "108x108_";

struct ColdDown {
  int status;
  double seconds, inTestBuilds;
};
// The waits are 3 days for status 10 and 20 and 7 days for 30; beta builds use the short times
// instead.
constexpr ColdDown kColdDowns[] = {{10, 259200, 30}, {20, 259200, 30}, {30, 604800, 70}};

void setReview(const Value& answer) {
  // The whole record is replaced, so fields other than these two don't survive an answer.
  userSDKManager::avatarDiyCfg =
      Table{{"status", answer["status"].num()}, {"uploadTime", answer["uploadTime"].num()}};
}

void tip(const char* text) { VornDShowMsgTip(i18n(text)); }
void tellUpdate() { VornDSendMessage("MESSAGE_LORDINFO_AVATAR_UPDATE"); }

// The key of a player's pictures in the head cache: the address of the small picture.
std::string cacheKey(const std::string& address) {
  std::vector<std::string> pieces = VornDStringsSplit(address, "/");
  std::erase(pieces, "");
  std::string key;
  for (std::size_t i = 0; i < pieces.size(); ++i)
    key += (i + 1 == pieces.size() ? std::string("/") + kSmallPicture : "/") + pieces[i];
  return key;
}

void bigAvatarHasCome(const Value& answer) {
  const std::vector<std::string> pieces = VornDStringsSplit(answer.text(), kSplit);
  // A good answer has the form address, `kSplit`, file. The size check must come before
  // `pieces[1]` is read. A failure is announced too, so that a waiting screen learns of it.
  if (answer == "false" || pieces.size() < 2)
    return VornDSendMessage("MESSAGE_LORDINFO_BIG_HEAD", {{"ret", false}});
  const std::string key = cacheKey(pieces[0]);
  // The picture is stored before the message, so that receivers can already find it under the key.
  VornDSetHeadToManager(key, pieces[1], true);
  VornDSendMessage("MESSAGE_LORDINFO_BIG_HEAD", {{"avatar", key}, {"ret", true}});
}

const NativeCallback callbacks[] = {
    {"userSDKManager_popSelectAvatarMenuSuccess",
     [](const Value& answer) {
       const Value upload = json::parse(answer.text());
       if (upload.isTable() && upload["isSuccess"] == true) {
         // The new state is stored first, because receivers of the messages may read it.
         setReview(upload);
         VornDSendMessage("MESSAGE_LORDINFO_AVATAR_UPLOAD_SUCCESS");
         tip("game_avatar_submit_success_tooltip");
       } else if (upload.isTable()) {
         tip("game_avatar_submit_fail_tooltip");
         VornDSendMessage("MESSAGE_LORDINFO_AVATAR_UPLOAD_FAILED");
       }
       // The update is sent even if the answer is no table, so whoever waits for it is told in
       // each case.
       tellUpdate();
     }},
    {"userSDKManager_popSelectAvatarMenuFailed",
     [](const Value& answer) {
       if (json::parse(answer.text()).isTable()) tip("zym_common_text_4786");
       tellUpdate();
     }},
    {"userSDKManager_popSelectAvatarMenuUploding",
     [](const Value& answer) {
       if (json::parse(answer.text())["uploading"] == true)
         VornDSendMessage("MESSAGE_LORDINFO_AVATAR_UPLOADING");
     }},
    {"userSDKManager_getAvatarLastTimeCallBack",
     [](const Value& answer) {
       setReview(json::parse(answer.text()));
       tellUpdate();
     }},
    {"userSDKManager_downloadAvatarCallBack",
     [](const Value& answer) {
       const std::vector<std::string> pieces = VornDStringsSplit(answer.text(), kSplit);
       if (answer == "false" || pieces.size() < 2) return tip("failed download");
       // The small picture is stored under the address just as the SDK returns it, without
       // `cacheKey`.
       VornDSetHeadToManager(pieces[0], pieces[1]);
     }},
    {"userSDKManager_downloadBigAvatarCallBack", &bigAvatarHasCome},
    {"userSDKManager_reportAvatarBack",
     [](const Value&) { tip("game_avatar_report_success_tooltip"); }},
};

void openPicker(const char* method) {
  if (!userSDKManager::isSDKLogin) return;
  if (isDesktop()) return logNote("Not implemented on mac&pc!");
  tellSdk(method);
}

// Sets the hook during static initialization, so code that knows only `sdkHooks` can report a
// picture.
[[maybe_unused]] const bool isSet = [] {
  sdkHooks().reportAvatar = &userSDKManager::reportAvatar;
  return true;
}();

}  // namespace

void userSDKManager::pickAvatar() { openPicker("pickAvatar"); }
void userSDKManager::captureAvatar() { openPicker("captureAvatar"); }
void userSDKManager::popSelectAvatarMenu() { tellSdk("popSelectAvatarMenu"); }
void userSDKManager::updateColdDownTime() { tellSdk("getAvatarLastTime"); }

userSDKManager::AvatarWait userSDKManager::getAvatarLastTime() {
  if (!avatarDiyCfg.isTable()) return {};
  const int status = avatarDiyCfg["status"].integer();
  double wait = 0;
  // A status that isn't in the table keeps a wait of 0, so an upload in the past then gives a
  // negative result, which means allowed.
  for (const ColdDown& coldDown : kColdDowns)
    if (coldDown.status == status)
      wait = sdkHooks().isBeta() ? coldDown.inTestBuilds : coldDown.seconds;
  // With status 10, an upload at 1000 and the time now 87400, this gives 1000 + 259200 - 87400 =
  // 172800 seconds, or two days.
  return {avatarDiyCfg["uploadTime"].num() + wait - serviceFunctions::systemTime(), status};
}

void userSDKManager::downloadAvatar(const std::string& address) {
  tellSdk("downloadAvatar", {{"url", address}});
}
void userSDKManager::downloadBigAvatar(const std::string& address) {
  tellSdk("downloadBigAvatar", {{"url", address}});
}
void userSDKManager::reportAvatar(const std::string& address) {
  tellSdk("reportAvatar", {{"url", address}});
}
