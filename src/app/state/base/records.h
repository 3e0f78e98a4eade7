// What the server has told the client, by topic. Controllers only read it; the realm writes it.
//
//   List<AllianceGift> gifts = records("allianceGifts")["gifts"].table();
#pragma once

#include <string>
#include <string_view>

#include "engine/base/value.h"

// The records of a topic, which begin as res/config/realm/<name>.json. The table stays the same
// one, even across logins.
Table records(std::string_view name);

// From now on, keeps the records in that file and continues with its contents. Without a path,
// records last for this run only. `isNewLord` says whether a game that begins now is a new lord's.
void keepRecords(const std::string& path, bool isNewLord = false);
// Writes changed records to the file. The realm does this before each answer.
void saveRecords();

// Restarts the realm and all controllers, for each run of the client and for each test. Records
// kept in a file continue from there.
void beginRealmAnew();
