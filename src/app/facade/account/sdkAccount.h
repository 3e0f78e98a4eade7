// The player's account, which is kept by the publisher's SDK: logging in with it, later news of it
// from the SDK, and the SDK's pages. What is known of the account is in `userSDKManager.h`.
#pragma once

#include <string>
#include <string_view>

namespace userSDKManager {

// The platforms to which an account can be bound.
namespace platformType {
inline constexpr std::string_view email = "email", facebook = "facebook", gamecenter = "gamecenter",
                                  google = "google", instagram = "instagram";
}  // namespace platformType

// Asks the SDK who is playing; the answer starts the login to the game server. With a known
// account, as the JSON text {user, deviceId, authId}, logs in immediately without asking the SDK.
// The user centre and the pages for other accounts then don't open.
void login(const std::string& user = {});

void setReloadListener();      // Android: allows the SDK to ask for a new login
void setLanguage(int number);  // the language of the SDK's pages
void initADs();
void releaseRes();

// ---- pages

void showUserCenter();
void showSwitchAccountView();
void showNewAccountView();
void showBindView();
bool showAccountDeletedHintDialog();  // whether the SDK was reached

// ---- questions to the SDK; false if it doesn't answer

bool isAccountBound();
// Whether the account is bound to this platform.
bool returnAccountBindType(std::string_view platform);

}  // namespace userSDKManager
