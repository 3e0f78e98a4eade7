/*
 * Performs the same actions in two fresh starts and expects equal pages, then searches the part
 * about the tap for a request, an opened screen, and a text that went and one that came.
 */
#include "clientTest.h"
#include "engine/system/files.h"
#include "tour/diaryPage.h"

// Two pages written after the same actions are equal, and contain what a player would notice.
TEST_F(ClientTest, DiaryTellsWhatComesOfATap) {
  const auto write = [this](const std::string& name) {
    begin();
    const std::string file = folder_.path(name);
    {
      DiaryPage page(file);
      const Handle<View> view = open("allianceGiftView");
      step(1);
      page.write("opened", view.node().get());
      tap("Button_claim");
      step(2);  // the countdowns go on
      page.write("tap", view.node().get());
    }
    return files::read(file).value_or("");
  };
  const std::string page = write("first");
  EXPECT_EQ(page, write("second"));
  // Actions stand unindented on their own line. If the tap had left no entry, `substr` would throw
  // here.
  const std::string tapped = page.substr(page.find("\ntap\n"));
  for (const char* line :
       {"  asks allianceGiftCtrl.reqGiveReward ", "  opens animationMailGainItems\n",
        "  - CCS_commonProgressBar_honor/Text_progress: 410/600  #ffffff\n",
        "Text_claimed: Claimed"})
    EXPECT_NE(tapped.find(line), tapped.npos) << line << "isn't in" << tapped;
  EXPECT_EQ(tapped.find("05:40:00"), tapped.npos) << "a countdown that goes on is nothing new";
}
