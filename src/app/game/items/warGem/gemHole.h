// What the screens of war gems share about holes, and about the answers to their requests.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/state/warGems/warGemCtrl.h"
#include "app/state/warGems/wargemResRead.h"

// A hole as one screen hands it to the next.
struct GemHoleRecord : Record {
  RECORD(GemHoleRecord)
  FIELD(int, tid)  // the gem in it, 0 for none
  FIELD(int, lv)   // the war level that opens it; with `idx` it names the hole
  FIELD(int, idx)
  FIELD(bool, lock)
};

int miracleWarLevel();
std::vector<HolePlace> holePlaces();       // as they are listed
int gemInside(const GemHoleRecord& hole);  // now
// The gems of the bag that fit a hole of that colour, in the bag's order.
List<GemStack> gemsForHole(int color);
// Whether the bag could make the next level of the gem.
bool canMergeFurther(int gemId);

// Opens a screen whose `initData` needs nothing.
void openOverview(std::string_view screen);

// The player hears why a request was refused.
void showGemRefusal(const Table& reply);
// Without an answer the hole itself tells what has come of the request: what was done closes the
// screen, and of what wasn't the player hears.
void followGemRequest(basePanel& screen, const Request& request, const GemHoleRecord& hole);
// Takes the waiting mark away and tells how the request ended; after a success the screen is hidden
// at once and closes with the next tick. Until its own order ends, a screen hears of another
// hole's.
void endGemRequest(basePanel& screen, const Request& order, const Table& reply,
                   const std::string& success);
