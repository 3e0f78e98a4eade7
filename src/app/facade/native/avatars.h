// Portraits of the players' own: the publisher's SDK lets them pick or take a picture, has it
// reviewed, keeps it and fetches those of others.
//
// `userSDKManager.h` has `getAvatarURL`, and `avatarDiyCfg` with the state of the last upload.
#pragma once

#include <string>

namespace userSDKManager {

// ---- a picture of one's own

void pickAvatar();           // from the phone's album
void captureAvatar();        // with its camera
void popSelectAvatarMenu();  // lets him choose; MESSAGE_LORDINFO_AVATAR_UPDATE brings the result

// Asks how the review stands; the same message tells that the answer has come.
void updateColdDownTime();
struct AvatarWait {
  double seconds = 0;  // until the next upload; none or less when it may be now
  int status = 0;      // of the review
};
AvatarWait getAvatarLastTime();

// ---- pictures of others

void downloadAvatar(const std::string& address);
void downloadBigAvatar(const std::string& address);  // MESSAGE_LORDINFO_BIG_HEAD
void reportAvatar(const std::string& address);

}  // namespace userSDKManager
