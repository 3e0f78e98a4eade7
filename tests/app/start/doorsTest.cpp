// What a tap leads to is held against what there is.
#include "app/facade/world/navigation.h"
#include "app/start/doors.h"
#include "clientTest.h"

TEST(DoorBookTest, ADoorThatShowsLessThanTheSampleIsPoor) {
  DoorBook book;
  book.add({"sample", "kest", "shopView", "/title", "/list[]/name"});
  book.add({"sample", "kest", "shopView", "/title", "/list[]/name", "/hint"});
  book.add({"sample", "kest", "menuView", "/title"});
  book.add({"door", "kest", "shopView", "menuView", "/title", "/list[]/name"});
  EXPECT_FALSE(book.faults().contains("shopView from menuView"));
  book.add({"door", "kest", "shopView", "bagView", "/title"});
  EXPECT_TRUE(book.faults().contains("shopView from bagView"));
  EXPECT_TRUE(book.faults().contains("menuView without a door"));
  EXPECT_FALSE(book.faults().contains("shopView without a door"));
}
