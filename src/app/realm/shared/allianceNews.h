// What happens in the player's alliance, written into its log.
#pragma once

#include <optional>

#include "app/state/alliance/allianceLog.h"

namespace allianceNews {

// A gALogType; now, unless it happened at an earlier server time.
void add(int type, const Table& data, std::optional<double> time = {});
// {atk, def, winner}
void addBattle(const Table& battle);
void setNotice(const std::string& content);
void clear();
// A log that begins with the player's entry.
void begin(const Member& newcomer);

}  // namespace allianceNews
