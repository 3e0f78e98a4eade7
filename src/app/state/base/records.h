// What the server has told the client, by topic. Controllers read it; only the realm writes there.
//
//   List<AllianceGift> gifts = records("allianceGifts")["gifts"].table();
#pragma once

#include <string>
#include <string_view>

#include "engine/base/value.h"

// Begins as res/config/realm/<name>.json. It stays the same table, also over a login.
Table records(std::string_view name);

// From now on the records are kept in that file, and go on from what stands there. Without a path
// they last for the run. Those that begin now may be a new lord's.
void keepRecords(const std::string& path, bool isNewLord = false);
// Writes what has changed. The realm does so before it answers.
void saveRecords();

// The realm begins anew, and with it all controllers: for each run of the client, and each test.
// What is kept in a file goes on from there.
void beginRealmAnew();
