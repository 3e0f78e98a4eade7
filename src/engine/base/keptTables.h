// Records which of the tables that are stored somewhere have changed, so that nobody has to search
// for them.
#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

#include "engine/base/value.h"

namespace keptTables {

// From now on each change of the table is recorded, under a number below 2^31; 0 ends that. Tables
// inside it aren't included.
void keep(const Table& table, std::uint32_t id);
// 0 for a table that isn't kept.
std::uint32_t idOf(const Table& table);
// The kept tables that have changed since the last call, each once.
std::vector<Table> takeChanged();
// How many tables have changed since the last `takeChanged`.
std::size_t countChanged();
// Called before each change of a kept table, if set; used for checks.
extern void (*changing)(const Table& table);

}  // namespace keptTables
