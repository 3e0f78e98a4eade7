// What happens in the player's alliance, written into its log.
#pragma once

#include "app/state/alliance/allianceLog.h"

namespace allianceNews {

void add(int type, const Table& data);  // a gALogType
// {atk, def, winner}
void addBattle(const Table& battle);
void setNotice(const std::string& content);
void clear();
// A log that begins with the player's entry.
void begin(const Member& newcomer);

}  // namespace allianceNews
