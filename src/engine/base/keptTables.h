// Records which of the tables that are stored somewhere have changed, so that nobody has to search
// for them.
#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

#include "engine/base/value.h"

namespace keptTables {

// Records each change of the table from now on, but not those of tables inside it. `id` is a number
// below 2^31 that identifies the table; 0 ends the recording.
void keep(const Table& table, std::uint32_t id);
// The table's number; 0 for a table whose changes aren't recorded.
std::uint32_t idOf(const Table& table);
// The recorded tables that have changed since the last call, each once.
std::vector<Table> takeChanged();
// How many tables have changed since the last `takeChanged`.
std::size_t countChanged();
// Called before each change of a recorded table, if set; used for checks.
extern void (*changing)(const Table& table);

}  // namespace keptTables
