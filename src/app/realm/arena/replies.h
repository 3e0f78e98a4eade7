// Answers of the arena, which are read by the screen that sent the request.
#pragma once

#include "app/state/base/request.h"

inline Answer arenaReply(const Table& data = {}) { return Answer(Table{{"data", data}}); }
// A refusal that the screen itself explains to the player.
inline Answer arenaDenial(std::string_view error) {
  return Answer(Table{{"err", error}, {"data", Table()}});
}
