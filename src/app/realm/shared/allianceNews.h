// What happens in the player's alliance, written into its log.
#pragma once

#include <optional>

#include "app/state/alliance/allianceLog.h"

namespace allianceNews {

// `type` is a gALogType. `time` is the server time of an earlier event; without it, the event
// happened now.
void add(int type, const Table& data, std::optional<double> time = {});
// `battle` is {atk, def, winner}.
void addBattle(const Table& battle);
void setNotice(const std::string& content);
void clear();
// Starts a new log. Its first entry says that the player has joined the alliance.
void begin(const Member& newcomer);

}  // namespace allianceNews
