// The tour reports taps that lead nowhere, or to a screen that shows less than its samples.
#include "app/facade/world/navigation.h"
#include "app/state/world/realmMap.h"
#include "clientTest.h"
#include "tour/doors.h"

TEST(DoorBookTest, ADoorThatShowsLessThanTheSampleIsPoor) {
  DoorBook book;
  book.add({"sample", "kest", "shopView", "bare", "/title", "/list[]/name"});
  book.add({"sample", "kest", "shopView", "bare", "/title", "/list[]/name", "/hint"});
  book.add({"sample", "kest", "menuView", "bare", "/title"});
  book.add({"sample", "kest", "menuRow", "bare", "/title"});
  book.add({"part", "menuRow"});
  book.add({"door", "kest", "shopView", "menuView", "bare", "/title", "/list[]/name"});
  EXPECT_FALSE(book.faults(true).contains("shopView from menuView"));
  book.add({"door", "kest", "shopView", "bagView", "bare", "/title"});
  EXPECT_TRUE(book.faults(true).contains("shopView from bagView"));
  EXPECT_TRUE(book.faults(true).contains("menuView without a door"));
  EXPECT_FALSE(book.faults(false).contains("menuView without a door")) << "others may open it";
  EXPECT_FALSE(book.faults(true).contains("shopView without a door"));
  EXPECT_FALSE(book.faults(true).contains("menuRow without a door"));
}

TEST(DoorBookTest, ADoorThatForgetsTheDataIsPoorWhateverItShows) {
  DoorBook book;
  book.add({"sample", "kest", "itemView", "given", "/title", "/hint", "/close", "/name"});
  book.add({"door", "kest", "itemView", "bagView", "given", "/title", "/hint", "/close"});
  EXPECT_FALSE(book.faults(false).contains("itemView from bagView"));
  book.add({"door", "kest", "itemView", "mailView", "bare", "/title", "/hint", "/close"});
  EXPECT_TRUE(book.faults(false).contains("itemView from mailView"));
}

TEST_F(ClientTest, ATapThatLeadsToAnEmptyPlaceIsTold) {
  const MapObject city = module<realmMap>().objects().at(0);
  LogRecorder log;
  TapWatch watch("bagView", "kest", log);
  watch.listen();
  const auto told = [] {
    const std::vector<std::string> words = toldTour(testing::internal::GetCapturedStderr());
    return words.empty() ? std::string() : words.at(1);
  };
  testing::internal::CaptureStderr();
  VornDGotoWorldMapPoint(Table{{"x", city.x()}, {"y", city.y()}}, true);
  EXPECT_EQ(told(), "");
  testing::internal::CaptureStderr();
  VornDGotoWorldMapPoint(Table{{"x", 5}, {"y", 5}}, true);
  EXPECT_EQ(told(), "bagView to a place where nothing stands");
  testing::internal::CaptureStderr();
  VornDGotoWorldMapPoint(Table(), false);
  EXPECT_EQ(told(), "bagView to the corner of the map");

  for (const bool leads : {true, false}) {
    testing::internal::CaptureStderr();
    watch.beforeTap("Button_go", true);
    if (leads) open("bagView");
    watch.afterTap([this] { step(1); });
    EXPECT_EQ(told(), leads ? "" : "bagView to nothing");
  }
}
