// Presents the champion of the post-season.
#include "app/common/language/mirroring.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/sound.h"
#include "app/common/widgets/talkText.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/base/soundFileRead.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"

namespace {

constexpr double kGap = 5;
constexpr int kChampionSound = 1;

}  // namespace

class pyramidBattleChampionDetailView : public touchBaseView {
 public:
  // Does what doesn't depend on the champion, so the title, the animation and the sound don't wait
  // for initData.
  void ctor(const Args&) override {
    bindBtnClose();
    VornDToCenter(&node().at("Node_Title"), kGap, VornDFIsRA(), true, true);
    VornDCreatAnimation("pyramidBattleChampionDetailView", &node(), false);
    VornDPlaySound(soundFileRead::getPyramidBattleSound(kChampionSound));
  }

  void initData(const Args& data) override {
    // Without a champion, the nodes stay as the layout has them.
    if (!data[0].isTable()) return;
    const PyramidChampionSide champion = data[0];
    Text& name = node().at<Text>("Text_Abbr");
    name.setText(VornDWrapAllianceName(champion.abbr(), champion.aName()));
    const Value kingdom = champion.table["nKid"];
    setChildText(node(), "Text_Kid", "K:" + (kingdom.isNothing() ? "????" : kingdom.text()));
    Node& flag = node().at("Node_Flag");
    // The flag is added as a child, so without this a second initData would put the new flag on
    // top of the old one.
    flag.removeAllChildren();
    // A champion without a flag gets flag 1.
    allianceDesRead::getFlagWithParticle(champion.flag().value_or(1), &flag,
                                         champion.allianceColour());
  }
};

VIEW_CLASS(pyramidBattleChampionDetailView, .height = 1136);
VIEW_SAMPLE(pyramidBattleChampionDetailView, [] {
  auto& season = module<pyramidNewPostSeasonWarCtrl>();
  season.setState(ePyramidWarState::END);
  // Asked for after the state is set to END. This is match 1 of round 5, and side 1 of it is shown
  // as the champion; without such a match the view gets an empty value, which initData ignores.
  const auto champion = season.getChampionMatchInfo(5, 1);
  return Args{champion ? (*champion)[1] : Value()};
});
