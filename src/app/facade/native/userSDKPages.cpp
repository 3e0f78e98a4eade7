// The pages of the publisher's SDK, most of them only for a player who is logged in to it. On the
// desktop, links open in the browser, and the other pages don't open.
#include "app/common/device/deviceInfo.h"
#include "app/common/device/sdkHooks.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/services/sound.h"
#include "app/facade/native/sdkCall.h"
#include "app/facade/native/userSDKManager.h"
#include "app/state/overall/gametop.h"
#include "app/state/player/lordInfoCtrl.h"
#include "engine/base/log.h"
#include "engine/system/json.h"

namespace {

// On the desktop `method` is ignored and the address goes straight to the system. An empty `url`
// isn't filtered out on either path.
void openLink(const char* method, const std::string& url) {
  if (isDesktop()) return Native::current().openAddress(url);
  tellSdk(method, {{"url", url}});
}

// Name and ids are read at the moment of the call, so the page shows the current player and
// kingdom. The ids are sent as texts.
void openPlayersPage(const char* method) {
  gametop& top = module<gametop>();
  tellSdk(method, {{"gameUserId", std::to_string(top.getPlayerID())},
                   {"name", module<lordInfoCtrl>().getBaseInfo().nickName()},
                   {"serverId", std::to_string(top.getKingdomID())}});
}

[[maybe_unused]] const bool isSet = [] {
  // The hook passes one `string_view`, while `openFeedback` takes a string and a second argument.
  // The lambda converts the first and leaves `isDirectToFeedback` at false.
  sdkHooks().openFeedback = [](std::string_view source) {
    userSDKManager::openFeedback(std::string(source));
  };
  sdkHooks().loadUrlForTest = &userSDKManager::loadUrlForTest;
  sdkHooks().loadHtmlForTest = &userSDKManager::loadHtmlForTest;
  sdkHooks().scoreInAppStore = &userSDKManager::scoreInAppStore;
  return true;
}();

}  // namespace

// ---- help centre

void userSDKManager::showFAQs() {
  // The check comes before the sound, so a player without a login hears no click for a page that
  // won't open.
  if (!isSDKLogin) return;
  VornDPlaySound("uicontrol");
  tellSdk("showFAQs", {}, "showFAQ");
}

void userSDKManager::showFAQSection(int sectionId) {
  if (!isSDKLogin) return;
  VornDPlaySound("uicontrol");
  // The native side gets the number as text: section 362 is sent as "362".
  tellSdk("showFAQSection", {{"sectionId", std::to_string(sectionId)}});
}

void userSDKManager::showSingleFAQ(int questionId) {
  if (!isSDKLogin) return;
  // Placed after the login check, so the note is logged only for a player who is logged in.
  if (isDesktop()) return logNote("Not implemented on mac&pc!");
  tellSdk("showSingleFAQ", {{"questionId", std::to_string(questionId)}});
}

// ---- other pages

void userSDKManager::showSocial() {
  if (isSDKLogin) tellSdk("showSocial");
}

void userSDKManager::openNoticeBorad() { openPlayersPage("openNoticeBorad"); }
void userSDKManager::openMadeleinePrice() { openPlayersPage("openMadeleinePrice"); }

void userSDKManager::openFeedback(const std::string& source, bool isDirectToFeedback) {
  tellSdk("openFeedback", {{"source", source}, {"isDirectToFeedback", isDirectToFeedback}});
}

void userSDKManager::popQuestionnaire(const std::string& contentUrl) {
  tellSdk("popQuestionnaire", {{"contentUrl", contentUrl}});
}

void userSDKManager::openSDKWebLink(const std::string& url) {
  // The login is required on the desktop too, although the browser itself wouldn't need it.
  if (isSDKLogin) openLink("openSDKWebLink", url);
}

void userSDKManager::openSDKLink(const std::string& url) {
  if (isSDKLogin) openLink("openSDKLink", url);
}

// Uses the same path as the SDK's links but without the login check, so it also works before the
// login.
void userSDKManager::loadUrlForTest(const std::string& url) { openLink("loadUrlForTest", url); }

void userSDKManager::loadHtmlForTest(const std::string& html) {
  tellSdk("loadHtmlForTest", {{"html", html}});
}

void userSDKManager::preloadH5() {
  if (isios()) tellSdk("preloadH5");
}

void userSDKManager::scoreInAppStore() {
  // The native method has another name than this function. Outside iOS the call does nothing.
  if (isios()) tellSdk("showStoreReview");
}

// ---- unread messages of the SDK

void userSDKManager::setOnMessageListener() {
  tellSdk("setOnMessageListener", {}, "getUnreadMessage");
}

void userSDKManager::setOnNoticeBoardListener() { tellSdk("setOnNoticeBoardListener"); }

namespace {

// Receives JSON text with `success`, `msgType` and `count`. An answer updates the counter of its
// type, and then all the counters are sent together, so the receiver needn't remember earlier
// answers.
const NativeCallback messages("userSDKManager_sdkMessageCallBack", [](const Value& answer) {
  Table message = json::parse(answer.text()).table();
  // A failed answer leaves the old counts alone and sends no message. Before the first success
  // `sdkMessageCount` therefore stays empty, which differs from a count of zero.
  if (!message["success"].isTrue()) return;
  if (!userSDKManager::sdkMessageCount) userSDKManager::sdkMessageCount.emplace();
  userSDKManager::MessageCount& waiting = *userSDKManager::sdkMessageCount;
  int count = message["count"].integer();
  // `count` replaces the old number and isn't added to it. With 2 community messages waiting, an
  // answer of type "faq" with count 3 sets `serviceCount` to 3 and sends a `msgCount` of 5. An
  // unknown type changes no counter, but the message is still sent.
  if (message["msgType"] == "community") waiting.bbsCount = count;
  if (message["msgType"] == "faq") waiting.serviceCount = count;
  if (message["msgType"] == "notice") waiting.noticeCount = count;
  VornDSendMessage("MESSAGE_MAINCITYVIEW_SHOW_COMMUNITYCENTER_MSG",
                   {{"msgCount", waiting.sum()},
                    {"bbsCount", waiting.bbsCount},
                    {"serviceCount", waiting.serviceCount},
                    {"noticeCount", waiting.noticeCount}});
});
const NativeCallback noticeBoard("userSDKManager_sdkNoticeBoardMessageCallBack",
                                 [](const Value&) {});

}  // namespace
