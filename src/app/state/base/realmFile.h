// The files with the initial game state, res/config/realm/<name>.json. For a new lord, fields in
// res/config/newLord/<name>.json replace those of the same name.
//
// Times in these files are relative to the moment of loading, so that countdowns always run: a text
// such as "now", "now+90s", "now-3d" or "now+1d12h" becomes that server time, in seconds.
// "midnight", "midnight+3d" and the like are relative to the end of the server's day.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/fn.h"
#include "engine/base/value.h"

namespace realmFile {

// The records of a file, as the caller's own copy; an empty table if the file is damaged.
Table read(std::string_view name);
// Like `read`, but as if the file were loaded at the server time `now`.
Table readAsOf(std::string_view name, double now);

extern bool isNewLord;
// Whether a player is playing, rather than a sample or a test running. In samples and tests, some
// names and lines of other players contain characters that a careless screen would take for markup,
// see res/config/samples/words.json.
extern bool isPlayed;

// Called with the name of a damaged file, each time it is read.
extern Fn<void(const std::string& file)> damaged;

// The server time that a text such as "now+90s" means; nothing for any other text.
std::optional<double> timeOf(std::string_view text, double now);

}  // namespace realmFile
