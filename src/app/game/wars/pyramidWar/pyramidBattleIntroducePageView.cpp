// A page of the battle's introduction.
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/basePanel.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/contests/pyramidWar/allianceWarCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/text/text.h"

namespace {

// Grey is for pages 2 to 6; showCamps replaces it with white on page 1.
constexpr Color kPlain{175, 175, 175}, kWhite{255, 255, 255};

// Whether the player fights for the blue camp. A player in neither camp sees the red camp's text.
bool isBlue() {
  // The camps are looked up for the kingdom whose map is current.
  const Table camps =
      module<allianceWarCtrl>().getAllianceWarCampData(worldMapDefine::currentMapKindomID);
  const double blue = camps.byId(gAllianceWarCampType::blue)["aid"].num();
  // The check for a positive id matters for a player without an alliance: their own id of 0 would
  // otherwise equal the 0 of an empty blue camp.
  return blue > 0 && blue == double(module<allianceMgr>().getOwnAid());
}

// A text key for the camp's name, and the colour that showCamps gives the name when gzym() is
// true.
struct Camp {
  const char *name, *color;
};
constexpr Camp kRed{"new_battlefield_des_58", "#9b0808"},
    kBlue{"new_battlefield_des_59", "#0a2a6a"};

}  // namespace

class pyramidBattleIntroducePageView : public basePanel {
 public:
  void initData(const Args& pageIndex) override {
    const int page = pageIndex[0].integer();
    if (VornDFIsRA()) text_->setAlign(Align::Right);
    text_->setTextColor(kPlain);
    // Page 1 leaves early because its text has the camps' names filled in. The others take a plain
    // text by number: page 2 shows text 53 and page 6 shows text 57.
    if (page == 1) return showCamps();
    text_->setText(i18n("new_battlefield_des_" + std::to_string(51 + page)));
    if (page == 2 && VornDFIsRA()) turnPictures();
    if (page == 6) showScores();
  }

 private:
  void showCamps() {
    // Part 1 of the text is the player's own camp and part 2 the opponent, so the same sentence
    // fits both camps.
    const Camp own = isBlue() ? kBlue : kRed, other = isBlue() ? kRed : kBlue;
    text_->setTextColor(kWhite);
    text_->setText(i18n_html("new_battlefield_des_52",
                             {{"part1", i18n(own.name)}, {"part2", i18n(other.name)}},
                             gzym() ? Table{{"part1", inColor(own.color)},
                                            {"part2", inColor(other.color)},
                                            {"__default", inColor("#000000")}}
                                    : Table{{"part1", inColor("#ffc000")},
                                            {"part2", inColor("#ffc000")},
                                            {"__default", inColor("#afafaf")}}));
  }

  // Mirrors the pictures, so that the march goes the other way.
  void turnPictures() {
    for (const char* name : {"alliancebaozang_bg01_1", "Image_10"}) {
      Node& picture = node().at(name);
      // Negating the scale keeps the picture's size. A second call would turn the picture back, so
      // initData should run once per page.
      picture.setScaleX(-picture.scaleX());
    }
  }

  // Shows an example in which the player's camp is ahead.
  void showScores() {
    const char *more = "2,725,000", *less = "1,659,790";
    setChildText(node(), "Text_2", i18n(kRed.name));
    setChildText(node(), "Text_2_0", i18n(kBlue.name));
    setChildText(node(), "Text_tip", i18n("new_battlefield_title_14"));
    // The first score belongs to red and the second to blue. A blue player thus sees 1,659,790 for
    // red and 2,725,000 for blue, and any other player sees the reverse.
    setChildText(node(), "Text_2_1", isBlue() ? less : more);
    setChildText(node(), "Text_2_0_0", isBlue() ? more : less);
  }

  Child<Text> text_{this, "Text_des"};
};

// This names the first page's layout; pyramidBattleIntroduceView passes the matching layout name
// for each page it creates.
VIEW_CLASS(pyramidBattleIntroducePageView, .layout = "pyramidBattlePage_1", .isPart = true);
VIEW_SAMPLE(pyramidBattleIntroducePageView, [] { return Args{1}; });
