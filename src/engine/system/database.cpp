#include "engine/system/database.h"

#include <sqlite3.h>

#include <chrono>
#include <ctime>
#include <filesystem>
#include <random>
#include <thread>

#include "engine/system/files.h"

namespace {

// The endings of the files that a database consists of.
constexpr const char* kParts[] = {"", "-wal", "-shm"};

// Attempts while another client has the file locked; they take about a second.
constexpr int kTries = 100;

// Sleeps for a random time: two clients that start at the same moment would otherwise keep blocking
// each other.
int waitForOther(void*, int tries) {
  std::this_thread::sleep_for(std::chrono::milliseconds(1 + std::random_device()() % 19));
  return tries < kTries;
}

int noteSoundness(void* isSound, int, char** columns, char**) {
  *static_cast<bool*>(isSound) = columns[0] && std::string_view(columns[0]) == "ok";
  return 0;
}

std::uintmax_t sizeOf(const std::string& path) {
  std::error_code error;
  const std::uintmax_t size = std::filesystem::file_size(path, error);
  return error ? 0 : size;
}

// Writes a blank page into an empty database file that has a journal. Next to an empty file, SQLite
// discards the journal, even though that may hold all the data. Next to a page it reads the
// journal, and reports damage when that isn't enough. Returns false if there is no room for the
// page.
bool keepJournal(const std::string& path) {
  constexpr std::size_t kPage = 4096;
  return sizeOf(path) > 0 || sizeOf(path + "-wal") == 0 ||
         files::write(path, std::string(kPage, 0));
}

}  // namespace

int database::open(const std::string& path, const char* tables, sqlite3*& database, Use use) {
  // Allocates page memory one page at a time. By default SQLite allocates twenty in advance, of
  // which a small file needs only a few.
  [[maybe_unused]] static const int isSet = sqlite3_config(SQLITE_CONFIG_PAGECACHE, nullptr, 0, 0);
  if (!keepJournal(path)) return SQLITE_FULL;
  int error = sqlite3_open(path.c_str(), &database);
  if (error) return error;
  sqlite3_busy_handler(database, waitForOther, nullptr);
  if (use == Use::Alone)
    sqlite3_exec(database, "PRAGMA locking_mode = EXCLUSIVE", nullptr, nullptr, nullptr);
  bool isSound = false;
  error = sqlite3_exec(database, "PRAGMA quick_check(1)", noteSoundness, &isSound, nullptr);
  if (error) return error;
  if (!isSound) return SQLITE_CORRUPT;
  // Writes reach the operating system immediately, so none are lost when the client is killed.
  // Waiting for the disk as well would cost a quarter of a frame each; a power cut may lose the
  // last writes, but never leaves one half done.
  const char* ways = "PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL;";
  error = sqlite3_exec(database, ways, nullptr, nullptr, nullptr);
  return error ? error : sqlite3_exec(database, tables, nullptr, nullptr, nullptr);
}

bool database::isDamage(int error) { return error == SQLITE_CORRUPT || error == SQLITE_NOTADB; }

std::string database::setAside(const std::string& path, const std::string& why) {
  std::string aside = path + "." + why + "-" + std::to_string(std::time(nullptr));
  while (files::exists(aside)) aside += '-';
  // The journal belongs to the old file and would corrupt the new one.
  for (const char* part : kParts)
    if (files::exists(path + part)) files::rename(path + part, aside + part);
  return aside;
}

void database::remove(const std::string& path) {
  for (const char* part : kParts) files::remove(path + part);
}
