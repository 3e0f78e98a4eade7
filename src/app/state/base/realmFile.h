// The files from which the game state begins: res/config/realm/<name>.json. For a new lord, the
// fields in res/config/newLord/<name>.json stand in place of those of the same name.
//
// Their times are told from the moment of loading, so that countdowns always run: a text such as
// "now", "now+90s", "now-3d" or "now+1d12h" becomes that server time, in seconds. "midnight",
// "midnight+3d" and the like are told from the end of the server's day.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/fn.h"
#include "engine/base/value.h"

namespace realmFile {

// The records of a file, the caller's own. None where it is damaged.
Table read(std::string_view name);
// The same as it was read at another server time.
Table readAsOf(std::string_view name, double now);

// Whether the player is a new lord.
extern bool isNewLord;
// Whether somebody plays. In samples and tests some names and lines of others have signs that a
// careless screen would take for markup: res/config/samples/words.json.
extern bool isPlayed;

// Hears of each damaged file, at every reading.
extern Fn<void(const std::string& file)> damaged;

// The server time that such a text tells; nothing for any other text.
std::optional<double> timeOf(std::string_view text, double now);

}  // namespace realmFile
