// Portraits that players upload. The publisher's SDK lets a player pick or take a picture, has it
// reviewed and stores it. It also downloads the pictures of other players.
//
// `userSDKManager.h` has `getAvatarURL`, and `avatarDiyCfg` with the state of the last upload.
#pragma once

#include <string>

namespace userSDKManager {

// ---- the player's own picture

void pickAvatar();           // from the phone's album
void captureAvatar();        // with the phone's camera
void popSelectAvatarMenu();  // offers both; MESSAGE_LORDINFO_AVATAR_UPDATE follows

// Asks for the state of the review. MESSAGE_LORDINFO_AVATAR_UPDATE follows.
void updateColdDownTime();
struct AvatarWait {
  double seconds = 0;  // until the next upload is allowed; 0 or less if it is now
  int status = 0;      // state of the review
};
AvatarWait getAvatarLastTime();

// ---- pictures of other players

void downloadAvatar(const std::string& address);
void downloadBigAvatar(const std::string& address);  // answered by MESSAGE_LORDINFO_BIG_HEAD
void reportAvatar(const std::string& address);

}  // namespace userSDKManager
