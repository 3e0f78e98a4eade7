// What all database files have in common.
#pragma once

#include <string>

struct sqlite3;

namespace database {

enum class Use { Shared, Alone };  // alone: nobody else can open it meanwhile

// Opens a file, looks whether it is sound, and makes the tables that it lacks. An SQLite code.
int open(const std::string& path, const char* tables, sqlite3*& database, Use use = Use::Shared);
// Whether the file is damaged, or another program's.
bool isDamage(int error);
// Gives a closed file another name, which says why, and returns that.
std::string setAside(const std::string& path, const std::string& why);

}  // namespace database
