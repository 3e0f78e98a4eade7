// The player's account, which the publisher's SDK keeps: the login with it, what the SDK tells of
// it later, and its pages. `userSDKManager.h` has what is known of the account.
#pragma once

#include <string>
#include <string_view>

namespace userSDKManager {

// The platforms to which an account can be bound.
namespace platformType {
inline constexpr std::string_view email = "email", facebook = "facebook", gamecenter = "gamecenter",
                                  google = "google", instagram = "instagram";
}  // namespace platformType

// Asks the SDK who plays; the answer starts the game server's login. A known account, the JSON text
// {user, deviceId, authId}, logs in at once and without the SDK, whose pages stay closed then.
void login(const std::string& user = {});

void setReloadListener();      // Android tells of the SDK's wish for a reload only after this
void setLanguage(int number);  // of the SDK's pages
void initADs();
void releaseRes();

// ---- pages

void showUserCenter();
void showSwitchAccountView();
void showNewAccountView();
void showBindView();
bool showAccountDeletedHintDialog();  // whether the SDK was reached

// ---- questions; false when nobody answers

bool isAccountBound();
bool returnAccountBindType(std::string_view platform);  // whether the account is bound to it

}  // namespace userSDKManager
