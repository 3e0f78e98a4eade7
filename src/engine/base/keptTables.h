// Records which of the stored tables have changed, so that saving them needn't search for changes.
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
// Called before each change of a recorded table, if set. Development builds use it to report code
// that changes records it should only read.
extern void (*changing)(const Table& table);

}  // namespace keptTables
