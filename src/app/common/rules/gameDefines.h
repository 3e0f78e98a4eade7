// The server's time zone, and a few variables that the whole client uses.
#pragma once

#include <string>

// Other files get these definitions by including this file.
#include "app/constdef/loginDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/sceneViewDef.h"

// The game server's offset from UTC, in whole hours and in seconds. A UTC timestamp plus the
// seconds gives the server's local time.
int gCurrentServerTimeZone();
int gZeroTimeZoneDiffTime();

// Above 0 in developers' builds.
#ifdef NDEBUG
inline int DEBUG = 0;
#else
inline int DEBUG = 1;
#endif

inline std::string GameLanguageCopy;            // code of the language in use
inline bool gIsGameInFrontOrBack = true;        // whether the game is in the foreground
inline bool Global_isLoginNeedLoading = false;  // whether login steps show a loading mark
inline int GAME_LOGIN_FAIL_COUNT = 0;           // failed logins in this run
inline bool GAME_DLE_GUIDE_SHOW = true;
