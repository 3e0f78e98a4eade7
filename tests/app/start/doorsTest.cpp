// What a tap leads to is held against what there is.
#include "app/facade/world/navigation.h"
#include "app/start/doors.h"
#include "app/state/world/realmMap.h"
#include "clientTest.h"

// An entry gives its kind, the edition and the screen, for a door also the screen it starts from,
// and then the paths that are shown. Only paths common to the samples of a screen are demanded:
// "/hint" is in one of two, so the door from menuView may lack it, while the one from bagView
// lacks "/list[]/name" and is a fault.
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

TEST_F(ClientTest, ATapThatLeadsToAnEmptyPlaceIsTold) {
  const MapObject city = module<realmMap>().objects().at(0);
  LogRecorder log;
  TapWatch watch("bagView", "kest", log);
  watch.listen();
  testing::internal::CaptureStderr();
  VornDGotoWorldMapPoint(Table{{"x", city.x()}, {"y", city.y()}}, true);
  EXPECT_EQ(testing::internal::GetCapturedStderr(), "");
  testing::internal::CaptureStderr();
  // No tile has negative coordinates, so this jump leads nowhere and must be reported, whereas the
  // one to an existing city above must print nothing.
  VornDGotoWorldMapPoint(Table{{"x", -5}, {"y", -5}}, true);
  EXPECT_EQ(toldTour(testing::internal::GetCapturedStderr()).at(0), "links");
}
