// Opens SQLite database files, sets damaged ones aside and removes them.
#pragma once

#include <string>

struct sqlite3;

namespace database {

enum class Use { Shared, Alone };  // alone: no other client can open the file meanwhile

// Opens a file, checks that it is sound, and creates the tables that it lacks. Returns an SQLite
// result code.
int open(const std::string& path, const char* tables, sqlite3*& database, Use use = Use::Shared);
// Whether an SQLite error means that the file is damaged or belongs to another program.
bool isDamage(int error);
// Renames a closed file, with `why` as a part of the new name, and returns that name.
std::string setAside(const std::string& path, const std::string& why);
// Removes a closed file with its journal.
void remove(const std::string& path);

}  // namespace database
