// What the server has told the client, by topic. Controllers read it; only the realm writes there.
//
//   List<AllianceGift> gifts = records("allianceGifts")["gifts"].table();
#pragma once

#include <string_view>

#include "engine/base/value.h"

// Begins as res/config/realm/<name>.json. It stays the same table, also over a login.
Table records(std::string_view name);

// The realm begins anew, and with it all controllers: for each run of the client, and each test.
void beginRealmAnew();
