/*
 * Checks that a `Store` keeps values and texts in a database file over restarts, kills, damage,
 * locks and a full device. The usual pattern is to write with one store, close it by leaving its
 * scope and look with a second one on the same path. What can't be written stays readable in the
 * running store and reaches the file with a later write. A file that can't be used is moved aside
 * under a new name, and the store starts empty.
 */
#include <gtest/gtest.h>
#include <signal.h>
#include <sqlite3.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/base/log.h"
#include "engine/system/files.h"
#include "engine/system/store.h"
#include "fullDevice.h"
#include "scratchFolder.h"

namespace {

TEST(Store, ValuesComeBackInALaterRun) {
  ScratchFolder folder;
  std::string path = folder.path("deep/settings.db");
  Table table{{"a", 1}, {"list", Table::list({1, "x", false})}, {"9", Table{{"c", 0.1}}}};
  // 13 bytes with a zero, a quote and SQL signs among them: the text must be stored as bytes and
  // must not become part of a command.
  std::string text("it's\0'%;--é\n", 13);
  {
    Store store(path);
    EXPECT_TRUE(store.set("t~table", table));
    EXPECT_TRUE(store.set("n'~float", 0.1));
    EXPECT_TRUE(store.set("", ""));
    EXPECT_TRUE(store.set("f", false));
    EXPECT_TRUE(store.set("gone", 1));
    // Setting null removes the key.
    EXPECT_TRUE(store.set("gone", nullptr));
    // The same key as the table above. Values and texts are kept apart, so neither replaces the
    // other.
    EXPECT_TRUE(store.setText("t~table", text));
    EXPECT_TRUE(store.setText("empty", ""));
  }
  Store store(path);
  EXPECT_TRUE(store.get("t~table").table().hasSameContent(table));
  EXPECT_EQ(store.get("n'~float"), 0.1);
  EXPECT_EQ(store.get(""), "");
  EXPECT_EQ(store.get("f"), false);
  EXPECT_EQ(store.get("gone"), Value());
  EXPECT_EQ(store.text("t~table"), text);
  EXPECT_EQ(store.text("empty"), "");
  EXPECT_FALSE(store.text("f"));
  // The table that `get` returns belongs to the caller: changing it must not change what the store
  // holds.
  store.get("t~table").table().set("a", 2);
  EXPECT_EQ(store.get("t~table")["a"], 1);
}

// Writes pairs of equal numbers for ever, and reports each pair once it is stored.
[[noreturn]] void writeUntilKilled(const std::string& path, int tell) {
  Store store(path);
  for (int i = 1;; ++i) {
    // The filler between the two numbers goes from 0 to 2400 bytes (i = 8), so the entry changes
    // its size all the time. A half-written one would show as two different numbers.
    Table pair{{"first", i}, {"between", std::string(std::size_t(i % 9) * 300, 'x')}, {"last", i}};
    // `_exit` ends the child without running the exit handlers it has inherited from the test
    // program.
    if (!store.set("pair", pair) || ::write(tell, &i, sizeof i) != sizeof i) ::_exit(1);
  }
}

TEST(Store, AWriteReportedDoneSurvivesAKill) {
  ScratchFolder folder;
  std::string path = folder.path("settings.db");
  for (int round = 0; round < 12; ++round) {
    int pipe[2];
    ASSERT_EQ(::pipe(pipe), 0);
    pid_t child = ::fork();
    if (child == 0) writeUntilKilled(path, pipe[1]);
    ::close(pipe[1]);
    // The write end is closed in the parent, so reading ends once the child is dead. With it open,
    // the last loop below would wait for ever.
    int reported = 0, next = 0;
    // Every third round goes on until the journal has been merged into the file.
    const int least = round % 3 == 2 ? 500 : 5;
    while (reported < least && ::read(pipe[0], &next, sizeof next) == sizeof next) reported = next;
    ::usleep(unsigned(round) * 137);
    ::kill(child, SIGKILL);
    ::waitpid(child, nullptr, 0);
    while (::read(pipe[0], &next, sizeof next) == sizeof next) reported = next;
    ::close(pipe[0]);
    ASSERT_GE(reported, least);
    LogRecorder log;
    Value pair = Store(path).get("pair");
    // The kill can fall between storing a pair and reporting it, so the file may be ahead of the
    // report, but never behind.
    EXPECT_GE(pair["first"].integer(), reported);
    EXPECT_EQ(pair["first"], pair["last"]);
    EXPECT_TRUE(log.lines().empty());
  }
}

TEST(Store, ADamagedFileIsSetAside) {
  ScratchFolder folder;
  std::string path = folder.path("settings.db");
  {
    Store store(path);
    for (int i = 0; i < 200; ++i) store.set("key" + std::to_string(i), std::string(100, 'x'));
  }
  std::string sound = files::read(path).value();
  std::string torn = sound;
  // The first 4096 bytes stay as they were, so the file still begins like a database and the
  // damage shows only further in.
  for (std::size_t i = 4096; i < torn.size(); i += 7) torn[i] = '?';
  for (const std::string& bytes : {std::string("no database at all"), torn}) {
    files::write(path, bytes);
    LogRecorder log;
    Store store(path);
    EXPECT_TRUE(log.has("settings.db.damaged-"));
    EXPECT_EQ(store.get("key1"), Value());
    EXPECT_TRUE(store.set("key1", 1));
    bool isKept = false;
    for (const files::Entry& entry : files::list(folder.path())) {
      // In the second round the folder also holds the damaged file of the first, so one match
      // among the entries is enough.
      isKept |= entry.name.find("damaged") != std::string::npos &&
                files::read(folder.path(entry.name)) == bytes;
    }
    EXPECT_TRUE(isKept);
  }
}

// Another program that uses the same file.
class Stranger {
 public:
  explicit Stranger(const std::string& path) { sqlite3_open(path.c_str(), &database_); }
  ~Stranger() { sqlite3_close(database_); }
  void run(const char* command) {
    EXPECT_EQ(sqlite3_exec(database_, command, nullptr, nullptr, nullptr), SQLITE_OK) << command;
  }

 private:
  sqlite3* database_ = nullptr;
};

TEST(Store, AnotherProgramsDatabaseIsSetAside) {
  // The first has a table `settings` with other columns. The second uses the name `texts` for an
  // index, and in SQLite a table can't have the name of an index.
  for (const char* theirs : {"CREATE TABLE settings (id INTEGER, a, b)",
                             "CREATE TABLE x (a); CREATE INDEX texts ON x (a)"}) {
    ScratchFolder folder;
    std::string path = folder.path("settings.db");
    // The temporary object closes the database at the end of this statement, before the store
    // opens it.
    Stranger(path).run(theirs);
    LogRecorder log;
    Store store(path);
    EXPECT_TRUE(log.has("settings.db.damaged-"));
    EXPECT_TRUE(store.set("a", 1));
    EXPECT_TRUE(store.setText("a", "x"));
    EXPECT_EQ(store.get("a"), 1);
  }
}

TEST(Store, WhatCannotBeWrittenHoldsForTheRunAndIsTriedAgain) {
  ScratchFolder folder;
  std::string path = folder.path("settings.db");
  LogRecorder log;
  {
    Store store(path);
    EXPECT_TRUE(store.set("a", 1));
    EXPECT_TRUE(store.set("gone", 1));
    Stranger other(path);
    // Takes the write lock at once, without writing anything, so the store's writes fail until the
    // COMMIT.
    other.run("BEGIN IMMEDIATE");
    EXPECT_FALSE(store.set("a", 2));
    EXPECT_FALSE(store.set("gone", nullptr));
    EXPECT_TRUE(log.has("locked"));
    EXPECT_EQ(store.get("a"), 2);
    EXPECT_EQ(store.get("gone"), Value());
    EXPECT_FALSE(store.text("a"));
    other.run("COMMIT");
    // This write succeeds again, and the change and the removal that failed before must be in the
    // file by the end of the scope.
    EXPECT_TRUE(store.set("b", 3));
  }
  Store later(path);
  EXPECT_EQ(later.get("a"), 2);
  EXPECT_EQ(later.get("gone"), Value());
}

TEST(Store, AFullDeviceHidesNothingAndWhatIsSetIsWrittenOnceThereIsRoom) {
  for (const bool hasFile : {true, false}) {
    const ScratchFolder folder;
    const std::string path = folder.path("settings.db");
    const Value old = hasFile ? Value("old") : Value();
    if (hasFile) Store(path).set("a", old);
    const LogRecorder log;
    {
      // An optional, so that the limit can be lifted while the store is still open.
      std::optional<FullDevice> full(std::in_place);
      Store store(path);
      EXPECT_EQ(store.get("a"), old);
      EXPECT_FALSE(store.set("b", 1));
      EXPECT_EQ(store.get("b"), 1);
      full.reset();
      // Only "c" is set here, but "b", which was refused before, must be found in the later run.
      EXPECT_TRUE(store.set("c", 2));
      EXPECT_EQ(store.get("a"), old);
    }
    Store later(path);
    EXPECT_EQ(later.get("a"), old);
    EXPECT_EQ(later.get("b"), 1);
  }
}

TEST(Store, WithoutAFileItLastsForTheRunAndSaysSo) {
  ScratchFolder folder;
  files::makeFolders(folder.path("settings.db"));  // a folder where the file should be
  LogRecorder log;
  Store store(folder.path("settings.db"));
  EXPECT_TRUE(log.has("for this run only"));
  EXPECT_FALSE(store.set("a", 1));
  EXPECT_EQ(store.get("a"), 1);
}

TEST(Store, TheDevicesOwnFollowsTheWritableFolder) {
  Store::device().set("a", 1);
  {
    ScratchFolder folder;
    // While the scratch folder exists, it is the writable folder, so this is another store.
    EXPECT_EQ(Store::device().get("a"), Value());
  }
  EXPECT_EQ(Store::device().get("a"), 1);
  // Outside a scratch folder the entry would stay on the device after the test.
  Store::device().set("a", nullptr);
}

}  // namespace
