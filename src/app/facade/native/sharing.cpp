/*
 * Hands links, texts and pictures to the phone's sharing functions, and turns the reported results
 * into game messages. Facebook and WhatsApp results share one table and one function, which differ
 * only in the column of messages they use. Results for pictures are passed on as they come, with a
 * tip or a dialog for two of them.
 */
#include "app/facade/native/sharing.h"

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/panelDef.h"
#include "app/facade/native/sdkCall.h"
#include "app/facade/native/userSDKDevice.h"
#include "engine/system/files.h"
#include "engine/system/native.h"

namespace {

constexpr NativeClass kSocial{"AchievementModule", "KTBGameCenter"};

// How sharing ended. The phone reports a result either as `word` or as an index in `kResults`.
struct ShareResult {
  std::string_view word;
  MessageName facebook, whatsApp;
};
// The order matters, since the phone may report an index. An unknown outcome is treated as a
// success.
constexpr ShareResult kResults[] = {
    {"success", "MESSAGE_FACEBOOK_SHARE_SUCCESS", "MESSAGE_WHATSAPP_SHARE_SUCCESS"},
    {"fail", "MESSAGE_FACEBOOK_SHARE_FAIL", "MESSAGE_WHATSAPP_SHARE_FAIL"},
    {"cancel", "MESSAGE_FACEBOOK_SHARE_CANCEL", "MESSAGE_WHATSAPP_SHARE_CANCEL"},
    {"unknown", "MESSAGE_FACEBOOK_SHARE_SUCCESS", "MESSAGE_WHATSAPP_SHARE_SUCCESS"},
};

// The member pointer chooses the network's column in the table.
void tellShared(const Value& result, MessageName ShareResult::*network) {
  // Comes first, so that the loading display closes even for a result that matches no entry and
  // sends no message.
  VornDCloseLoading();
  // Counts along with the entries: it is compared and raised only if the word didn't match, so it
  // equals the index of the current entry. The number 2 fails against 0 and 1 and then matches
  // "cancel".
  int number = 0;
  for (const ShareResult& known : kResults)
    if (result == known.word || result == number++) return VornDSendMessage(known.*network);
}

const NativeCallback callbacks[] = {
    {"userSDKManager_sdkFaceBookShareCallBack",
     [](const Value& result) { tellShared(result, &ShareResult::facebook); }},
    {"userSDKManager_sdkWhatsAppShareCallBack",
     [](const Value& result) { tellShared(result, &ShareResult::whatsApp); }},
    {"userSDKManager_commonShare_callBack",
     [](const Value& result) {
       // The message is sent for each result, before any tip or dialog.
       VornDSendMessage("MESSAGE_TOP_COMMON_SHARE_BACK", {{"result", result}});
       if (result == "saveSuccess") VornDShowMsgTip(i18n("screen_text_02"), "#icon_jt_3.png");
       // The dialog's yes button leads to the phone's settings, where the player can change the
       // permission.
       if (result == "BigDeny")
         VornDShowMsgBox(i18n("screen_text_05"), i18n("screen_btn_03"), {},
                         onYes(&userSDKManager::openAlbumSetting));
     }},
};

}  // namespace

void userSDKManager::shareFacebookLinkContent(const std::string& contentUrl) {
  tellSdk("shareFacebookLinkContent", {{"contentUrl", contentUrl}});
}

void userSDKManager::sendTwitter(const std::string& contentText) {
  tellNative(kSocial, "sendTwitter", {{"contentText", contentText}});
}

void userSDKManager::openWithFacebook(const std::string& scheme, const std::string& webUrl) {
  tellNative(kSocial, "openWithFacebook", {{"scheme", scheme}, {"webUrl", webUrl}});
}

void userSDKManager::commonShare(const std::string& text, const std::string& fileName) {
  // The phone needs the full path, while callers give only the name within the writable folder.
  tellNative(kSocial, "shareImages", {{"word", text}, {"path", files::writablePath(fileName)}});
}

void userSDKManager::saveShareImage(const std::string& fileName) {
  tellNative(kSocial, "copyToPicturesDoucument",
             {{"path", files::writablePath(fileName)}, {"fileName", fileName}});
}

std::string userSDKManager::getDeviceImageDocumentPath() {
  // The empty text is the fallback, and marks the result as text.
  return askNative(kSocial, "getDocumentPath", "").text();
}

void userSDKManager::openAlbumSetting() { gotoSetting(); }
