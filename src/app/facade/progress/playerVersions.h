// What the server and the publisher say of this player: the constants and versions that hold for
// them, their home kingdom and their account.
#pragma once

#include <string>

#include "engine/base/value.h"

class zym_cityCtrl;

// The server's constant with that key, as a text. Nothing if `key` isn't a text.
Value VornDGetConstantValue(const Value& key);
Value VrnDGetConstValue(const Value& key);

int VornDGetSourceKid();      // the kingdom the player comes from
int VornDGuideVersion_zym();  // gGuideVersionDef_zym
// The version of a city's events, by default of the player's own city.
int VornDEventVersion_zym(const zym_cityCtrl* city = nullptr);
int VornDGetChapterVersion_zym();  // gChapterVersion
// The account's id at the publisher, "" when it isn't known.
std::string VornDGetTalvoID();
