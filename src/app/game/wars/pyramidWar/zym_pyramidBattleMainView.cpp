// The second edition: other colours, wider rows, and marks beside the titles of the tabs.
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/game/wars/pyramidWar/pyramidBattleMainView.h"

// Overrides only the hooks through which the base view asks for colours, labels and tab marks. The
// rest of the screen's behaviour stays with pyramidBattleMainView.
class zym_pyramidBattleMainView : public pyramidBattleMainView {
 protected:
  const Look& look() const override {
    // Static because look() returns a reference, which must outlive the call.
    static constexpr Look kLook{.titleWidth = 340,
                                .tab = {225, 211, 190},
                                .chosenTab = {248, 243, 183},
                                .lockedTab = {225, 211, 190},
                                .value = "#FFE591",
                                .rest = "#DDCDA9",
                                .slot = {255, 229, 149},
                                .emptySlot = {255, 229, 149},
                                .slots = {64, -40, -144},
                                .signUp = -238,
                                .manager = {255, 244, 221},
                                .refusedManager = {200, 200, 200}};
    return kLook;
  }

  void initUi() override {
    VornDShowShadow(node().at<Text>("Text_centerTitle"), {38, 18, 18}, {1, -1}, 0.1);
  }

  void showOpponentName(Text& label, const PyramidOpponent& opponent) override {
    constexpr double kBesideFlag = 340;
    label.setMarkup(true);
    // The label parses markup, so the name is escaped before it is wrapped in the colour tag.
    // Otherwise a name with markup characters in it would be read as tags.
    label.setText(VornDWrapHtmlTagByStyle(VornDHtmlEscape(nameOf(opponent)), inColor(look().rest)));
    label.setFit({kBesideFlag, 0});
  }

  // A title makes room for the lock or mark beside it. Positions are for the tab's width of 165
  // points.
  void placeTabMarks(Button& tab) override {
    constexpr double kMiddle = 82.5, kWhole = 150, kBeside = 97.5, kNarrow = 110, kMark = 25,
                     kMarkGap = 15;
    const double width = tab.width();
    // Positions are written for left-to-right and flipped when VornDFIsRA() holds: in a tab 165
    // wide, 97.5 becomes 67.5.
    auto mirrored = [width](double x) { return VornDFIsRA() ? width - x : x; };
    Node& lock = tab.at("Commom_Team_Lock");
    Node& joined = tab.at("Commom_Team_Joined");
    Node& title = tab.title();
    const bool hasMark = lock.isVisible() || joined.isVisible();
    // Scaling comes before placing, because both the returned scale and the title's width decide
    // where the mark goes.
    const double scale = VornDAutoScaleLabel(&title, hasMark ? kNarrow : kWhole);
    title.setX(mirrored(hasMark ? kBeside : kMiddle));
    if (!hasMark) return;
    // A title that had to shrink leaves no slack, so the mark takes the fixed place at 25.
    // Otherwise it stands 15 points before the title's edge: a title 60 wide gives 97.5 - 30 - 15
    // = 52.5.
    const double x = scale < 1 ? kMark : kBeside - title.width() / 2 - kMarkGap;
    lock.setX(mirrored(x));
    joined.setX(mirrored(x));
  }

  void setAllainceFlagVisibleMode(bool isInPyramid) override {
    // The base method runs first, so that the chains end up hidden whatever it did to the flags. A
    // flag without chains is skipped.
    pyramidBattleMainView::setAllainceFlagVisibleMode(isInPyramid);
    for (const char* flag : {"Node_FlagInPyramid_Blue", "Node_FlagInPyramid_Red"})
      if (Node* chains = node().at(flag).find("Node_TieSuo")) chains->setVisible(false);
  }

  bool showsTabsInBattle() const override { return true; }
};

VIEW_OVERLAY(pyramidBattleMainView);
