// Shares links, texts and pictures with people outside the game, through the phone. The result
// comes as a message: MESSAGE_FACEBOOK_SHARE_…, MESSAGE_WHATSAPP_SHARE_…, and for pictures
// MESSAGE_TOP_COMMON_SHARE_BACK {result}.
#pragma once

#include <string>

namespace userSDKManager {

void shareFacebookLinkContent(const std::string& contentUrl);
void sendTwitter(const std::string& contentText);
// Opens the app that handles `scheme` or, if there is none, the web address.
void openWithFacebook(const std::string& scheme, const std::string& webUrl);

// `fileName` is a picture in the writable folder.
void commonShare(const std::string& text, const std::string& fileName);
void saveShareImage(const std::string& fileName);  // into the phone's album
std::string getDeviceImageDocumentPath();          // the folder for pictures; "" if unknown
// Opens the phone's settings, where the player can let the game access their photos.
void openAlbumSetting();

}  // namespace userSDKManager
