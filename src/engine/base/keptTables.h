// Tables that are kept somewhere tell of their changes, so that nobody has to look for them.
#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

#include "engine/base/value.h"

namespace keptTables {

// From now on each change of the table is noted, under a number below 2^31; 0 ends that. The tables
// inside aren't meant.
void keep(const Table& table, std::uint32_t id);
// 0 for one that isn't kept.
std::uint32_t idOf(const Table& table);
// Those that have changed since the last call, each once.
std::vector<Table> takeChanged();
// How many those are by now.
std::size_t countChanged();
// Called before each change of one, if set: for checks.
extern void (*changing)(const Table& table);

}  // namespace keptTables
