/*
 * Checks that a `TableStore` keeps a game's tables across restarts, including tables that are
 * referenced from several places. The tables come from a beginning function, the tests change them
 * directly, and a later open has to show the beginning with those changes. The fixture's `open`
 * closes the store and starts it again on the same path, optionally with another version or time.
 * Further cases deal with damaged files, a full device, two clients on one file and a process
 * killed while it saves.
 */
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cmath>

#include "engine/base/log.h"
#include "engine/system/clock.h"
#include "engine/system/files.h"
#include "engine/system/tableStore.h"
#include "fullDevice.h"
#include "scratchFolder.h"

namespace {

Table beginning(std::string_view name, double begun) {
  // `until` depends on the start: begun at 1000 it is 1060, which tells later whether a restart
  // has computed it anew.
  if (name == "purse") return {{"gold", 100}, {"until", begun + 60}};
  return {{"lords", Table::list({Table{{"name", "Ada"}, {"troops", Table::list({1, 2})}},
                                 Table{{"name", "Bea"}}})}};
}

class TableStoreTest : public testing::Test {
 protected:
  TableStoreTest() { open(); }
  void open(const char* version = "1", double now = 1000) {
    // The old store must be gone first. The assignment alone would create the new one while the
    // old one still has the file, and only one can have it open.
    store_.reset();
    store_ = std::make_unique<TableStore>(path_, version, now, beginning_);
  }
  // Asked for anew with each call, because `open` replaces the store and a table held from before
  // would belong to the old one.
  Table world() { return store_->table("world"); }
  Table lord(int place) { return world()["lords"][place].table(); }

  ScratchFolder folder_;
  // The order of these members matters: the path needs the folder, and the constructor's `open`
  // needs the path and the beginning.
  std::string path_ = folder_.path("deep/realm.db");
  TableStore::Beginning beginning_ = &beginning;
  std::unique_ptr<TableStore> store_;
};

TEST_F(TableStoreTest, GoesOnWhereItWasLeft) {
  lord(1)["troops"].table().push(3);
  lord(2).set("name", "Cyd");
  lord(2).set("guest", lord(1));  // lord 1 is now referenced from two places
  Table byId;
  byId.set(1200042, Table{{"text", std::string("a\0é", 4)}, {"isKnown", false}, {"part", 0.1}});
  // The number 1200042 and the text "1200042" are different keys and must stay so in the file.
  byId.set("1200042", "a text is no number");
  world().set("byId", byId);
  Table purse = store_->table("purse");
  purse.set("gold", nullptr);
  purse.set("owner", lord(2));
  world().set("gap", Table::list({1, 2, 3}));
  // A hole in the middle: the list keeps its size of 3 although place 2 is empty.
  world()["gap"].table().set(2, nullptr);
  open("1", 5000);
  // The purse is loaded before the world, so lord 2 is first met as its owner.
  EXPECT_EQ(store_->table("purse")["owner"]["name"], "Cyd") << "asked for before its own place";
  EXPECT_EQ(world()["gap"].table().size(), 3);
  EXPECT_FALSE(world()["gap"].table().has(2));

  EXPECT_EQ(lord(1)["troops"].table().size(), 3);
  EXPECT_EQ(lord(2)["name"], "Cyd");
  // Changed through one place and read through the other: two equal copies would pass the checks
  // above but fail here.
  lord(1).set("name", "Dan");
  EXPECT_EQ(lord(2)["guest"]["name"], "Dan") << "one table still";
  const Value known = world()["byId"][Key(1200042)];
  EXPECT_EQ(known["text"], std::string("a\0é", 4));
  EXPECT_EQ(known["isKnown"], false);
  EXPECT_EQ(known["part"], 0.1);
  EXPECT_EQ(world()["byId"]["1200042"], "a text is no number");
  EXPECT_FALSE(store_->table("purse").has("gold"));
  EXPECT_EQ(store_->table("purse")["until"], 1060) << "times are told from the beginning";

  // Removing Ada's place moves lord 2 to place 1. Her table, now called Dan, is still referenced
  // as the guest and must survive the removal of unused tables.
  world()["lords"].table().remove(1);
  open();
  open();  // the start before this one has removed the tables that nothing refers to
  EXPECT_EQ(lord(1)["name"], "Cyd");
  EXPECT_EQ(lord(1)["guest"]["name"], "Dan");
}

TEST_F(TableStoreTest, WhatHasChangedStaysWhenItsBeginningIsAnother) {
  // Only the purse is changed. The world is merely read, so it follows the new beginning below.
  store_->table("purse").set("gold", 40);
  store_->table("purse").set("until", nullptr);
  EXPECT_EQ(lord(1)["name"], "Ada");
  beginning_ = [](std::string_view name, double begun) -> Table {
    if (name == "purse") return {{"gold", 7}, {"until", begun}, {"silver", begun}};
    return {{"lords", Table::list({Table{{"name", "Zoe"}}})}};
  };
  open("1", 5000);
  Table purse = store_->table("purse");
  EXPECT_EQ(purse["gold"], 40);
  EXPECT_FALSE(purse.has("until")) << "taken away, not new";
  EXPECT_EQ(purse["silver"], 5000) << "new from now on";
  EXPECT_EQ(lord(1)["name"], "Zoe") << "nothing has changed there";

  purse.set("silver", nullptr);
  // The reference from a changed table makes this lord part of what is stored. He stays Zoe
  // although the beginning has Ada in that place again.
  purse.set("owner", lord(1));
  beginning_ = &beginning;
  open();
  EXPECT_FALSE(store_->table("purse").has("silver"));
  EXPECT_EQ(store_->table("purse")["owner"]["name"], "Zoe");
  lord(1).set("name", "Dan");
  EXPECT_EQ(store_->table("purse")["owner"]["name"], "Dan") << "one table still";
}

TEST_F(TableStoreTest, WhatNoGameCountsIsMissing) {
  // The huge number and the one that is none are gone after the restart, while 1e15 is still kept.
  store_->table("purse").merge({{"gold", 1e300}, {"until", NAN}, {"silver", 1e15}});
  open();
  EXPECT_FALSE(store_->table("purse").has("gold"));
  EXPECT_FALSE(store_->table("purse").has("until"));
  EXPECT_EQ(store_->table("purse")["silver"], 1e15);
}

TEST_F(TableStoreTest, TakesInWhatAnEarlierOneHasKept) {
  const Table prize{{"gold", 5}};  // belongs to the configuration, which outlives the store
  world().set("prize", prize);
  EXPECT_TRUE(store_->save());
  world().set("prize", nullptr);
  path_ = folder_.path("another.db");
  open();
  // The first store has already saved this very table. The second must write it in full all the
  // same, or its file would refer to a table that it lacks.
  world().set("prize", prize);
  open();
  EXPECT_EQ(world()["prize"]["gold"], 5);
}

TEST_F(TableStoreTest, SetsAsideWhatItCantGoOnWith) {
  lord(1).set("name", "Eve");
  open("2");
  EXPECT_EQ(lord(1)["name"], "Ada");
  lord(1).set("name", "Eve");
  store_.reset();
  for (const char* bytes : {"no database", "", "SQLite format 3"}) {
    ASSERT_TRUE(files::write(path_, bytes));
    // Without this, a journal left over could bring the game back, which the next test is about.
    files::remove(path_ + "-wal");
    open("2");
    EXPECT_TRUE(store_->hasLostFile()) << bytes;
    EXPECT_EQ(lord(1)["name"], "Ada") << bytes;
    lord(1).set("name", "Eve");
    EXPECT_TRUE(store_->save());
    store_.reset();
  }
  // The current file and its lock, a file of an older version and two damaged ones.
  EXPECT_EQ(files::list(folder_.path("deep")).size(), 5u);
}

// As after a power failure, when the disk has kept the journal but not the file.
TEST_F(TableStoreTest, GoesOnFromTheJournalOfAnEmptiedFile) {
  lord(1).set("name", "Eve");
  EXPECT_TRUE(store_->save());
  // Read while the store is open, because SQLite merges the journal into the file and removes it
  // when the last connection closes.
  std::string journal = files::read(path_ + "-wal").value();
  store_.reset();
  for (const bool isWhole : {true, false}) {
    // A third of the journal is not enough to restore the game, so the second round counts as a
    // lost file and starts from the beginning.
    if (!isWhole) journal.resize(journal.size() / 3);
    ASSERT_TRUE(files::write(path_, "") && files::write(path_ + "-wal", journal));
    open();
    EXPECT_EQ(store_->hasLostFile(), !isWhole);
    EXPECT_EQ(lord(1)["name"], isWhole ? "Eve" : "Ada");
    store_.reset();
  }
}

TEST_F(TableStoreTest, WritesWhatAFullDeviceRefusedOnceThereIsRoom) {
  lord(1).set("name", "Eve");
  EXPECT_TRUE(store_->save());
  {
    const FullDevice full;
    for (int i = 1; i <= 3; ++i) {
      lord(1).set("name", "Eve " + std::to_string(i));
      // A new table in each round: a failed save must not leave any of them marked as stored.
      world().set("sum" + std::to_string(i), Table{{"of", i}});
      store_->table("purse").set("gold", i);  // this table hasn't been stored before
      EXPECT_FALSE(store_->save());
    }
  }
  EXPECT_TRUE(store_->save()) << "although nothing has changed since";
  open();
  EXPECT_EQ(lord(1)["name"], "Eve 3");
  for (int i = 1; i <= 3; ++i) EXPECT_EQ(world()["sum" + std::to_string(i)]["of"], i);
  EXPECT_EQ(store_->table("purse")["gold"], 3);
}

TEST_F(TableStoreTest, AFirstGameThatFoundNoRoomIsNoLostGame) {
  store_.reset();
  path_ = folder_.path("first.db");
  {
    const FullDevice full;
    open();
    EXPECT_FALSE(store_->isOpen());
  }
  open();
  EXPECT_TRUE(store_->isOpen());
  // Whatever the start without room has left on the disk must not be taken for a damaged game.
  EXPECT_FALSE(store_->hasLostFile());
}

// Moves gold from the purse to a lord for ever, and reports each transfer once it is saved.
[[noreturn]] void playUntilKilled(const std::string& path, int tell) {
  TableStore store(path, "1", 0, &beginning);
  Table purse = store.table("purse"), lord = store.table("world")["lords"][1].table();
  // Goes on from the number in the file, as all rounds share it. In the first round there is none,
  // and the count begins with 1.
  for (int i = purse["given"].integer() + 1;; ++i) {
    purse.set("given", i);
    lord.set("taken", i);
    // Each transfer touches two tables and adds a third before the one save, so a save that is
    // done in parts would be noticed.
    lord["troops"].table().push(Table{{"number", i}});
    if (!store.save() || ::write(tell, &i, sizeof i) != sizeof i) ::_exit(1);
  }
}

// As when a player starts the game a second time while it runs.
TEST_F(TableStoreTest, OnlyOneCanHaveTheFileOpenThoughNothingIsWrittenYet) {
  open();
  const TableStore second(path_, "1", 1000, beginning_);
  EXPECT_FALSE(second.isOpen());
  lord(1).set("name", "Dan");
  // The refused second store must not have disturbed the first.
  EXPECT_TRUE(store_->save());
}

// If both clients gave way, nothing that the player does in either of them would be saved.
TEST_F(TableStoreTest, OneOfTwoThatOpenTheFileAtTheSameMomentHasIt) {
  world().set("long", std::string(4'000'000, 'x'));  // both clients take a while to read the file
  for (int round = 0; round < 2; ++round) {
    store_.reset();
    int end[2];
    ASSERT_EQ(pipe(end), 0);
    // Both processes wait for the same moment on the clock, so that their attempts overlap as
    // closely as possible.
    const double start = steadyTime() + 0.05;
    const pid_t other = fork();
    while (steadyTime() < start) continue;
    if (other == 0) {
      // The child has to close its own write end, or its read below would never see the end of the
      // pipe.
      close(end[1]);
      const TableStore second(path_, "1", 1000, beginning_);
      char none;
      while (read(end[0], &none, 1) > 0) continue;  // waits until the first client has tried, too
      _exit(second.isOpen());
    }
    open();
    close(end[0]);
    close(end[1]);
    int hasOther = 0;
    waitpid(other, &hasOther, 0);
    // Exactly one of the two must be open. The child tells its result as its exit status, 1 for
    // open.
    EXPECT_NE(store_->isOpen(), WEXITSTATUS(hasOther) == 1);
  }
}

TEST_F(TableStoreTest, WhatWasSavedSurvivesAKillAndNothingIsHalfDone) {
  // Closed before the fork, so that the child doesn't inherit an open database.
  store_.reset();
  for (int round = 0; round < 12; ++round) {
    int pipe[2];
    ASSERT_EQ(::pipe(pipe), 0);
    const pid_t child = ::fork();
    if (child == 0) playUntilKilled(path_, pipe[1]);
    ::close(pipe[1]);
    int reported = 0, next = 0;
    for (int i = 0; i < 20 && ::read(pipe[0], &next, sizeof next) == sizeof next; ++i)
      reported = next;
    ::usleep(unsigned(round) * 137);
    ::kill(child, SIGKILL);
    ::waitpid(child, nullptr, 0);
    while (::read(pipe[0], &next, sizeof next) == sizeof next) reported = next;
    ::close(pipe[0]);
    LogRecorder log;
    open();
    const int given = store_->table("purse")["given"].integer();
    EXPECT_GE(given, reported);
    // Purse and lord come from the same save, so their numbers agree whenever the kill came.
    EXPECT_EQ(lord(1)["taken"], given);
    // The lord begins with two troops and gets one with each transfer: after 20 transfers there
    // are 22.
    EXPECT_EQ(lord(1)["troops"].table().size(), given + 2);
    EXPECT_TRUE(log.lines().empty());
    store_.reset();
  }
}

}  // namespace
