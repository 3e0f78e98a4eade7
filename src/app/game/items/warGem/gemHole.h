// What the war gem screens share: holes, and the handling of answers to their requests.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/state/warGems/warGemCtrl.h"
#include "app/state/warGems/wargemResRead.h"

// A hole, as one screen passes it to the next.
struct GemHoleRecord : Record {
  RECORD(GemHoleRecord)
  FIELD(int, tid)  // the gem in the hole, 0 for none
  FIELD(int, lv)   // the war level that opens the hole; `lv` and `idx` together identify the hole
  FIELD(int, idx)
  FIELD(bool, lock)
};

int miracleWarLevel();
std::vector<HolePlace> holePlaces();       // in display order
int gemInside(const GemHoleRecord& hole);  // the gem in the hole now
// Returns the gems of the bag that fit a hole of that colour, in the bag's order.
List<GemStack> gemsForHole(int color);
// Whether the bag has the material to merge the gem into a gem of the next level.
bool canMergeFurther(int gemId);

// Opens a screen whose `initData` takes no arguments.
void openOverview(std::string_view screen);

void showGemRefusal(const Table& reply);
// Removes the loading mark and tells the player how the request ended. After a success the screen
// is hidden immediately and closes with the next tick. Answers that arrive while `order` is still
// running belong to another hole and are ignored.
void endGemRequest(basePanel& screen, const Request& order, const Table& reply,
                   const std::string& success);
