// What the player shares with people outside the game, by way of the phone: links, texts, pictures.
// What became of it comes as a message: MESSAGE_FACEBOOK_SHARE_…, MESSAGE_WHATSAPP_SHARE_…, and of
// pictures MESSAGE_TOP_COMMON_SHARE_BACK {result}.
#pragma once

#include <string>

namespace userSDKManager {

void shareFacebookLinkContent(const std::string& contentUrl);
void sendTwitter(const std::string& contentText);
// Opens the app of that scheme, or else the address.
void openWithFacebook(const std::string& scheme, const std::string& webUrl);

// Pictures are named by their files in the writable folder.
void commonShare(const std::string& text, const std::string& fileName);
void saveShareImage(const std::string& fileName);  // into the phone's album
std::string getDeviceImageDocumentPath();          // the folder for pictures; "" when nobody knows
// The phone's settings, where the player lets the game use his photos.
void openAlbumSetting();

}  // namespace userSDKManager
