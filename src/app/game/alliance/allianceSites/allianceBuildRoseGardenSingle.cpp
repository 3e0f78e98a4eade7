// A rose garden among the alliance's buildings.
#include <algorithm>
#include <cmath>

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/timeText.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/facade/world/alliancePlacing.h"
#include "app/game/alliance/allianceSites/siteCells.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/overall/publicRead.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/world/allianceRoseGardenCtrl.h"
#include "engine/pictures/sprite.h"
#include "engine/widgets/button.h"

using namespace gAllianceBuildingStatus;

namespace {

constexpr Color kAlert{255, 25, 25}, kBusy{55, 223, 22};
constexpr Color kTitle{255, 255, 255}, kGrayTitle{200, 200, 200};

}  // namespace

// Shows one garden as a cell. initData stores the garden in garden_ and turns on the parts that
// suit its status, and the tick renews the texts of a placed garden. A tap on the build button
// runs obstacle(), then the question about the cost, then place().
class allianceBuildRoseGardenSingle : public basePanel {
 public:
  void initData(const Args& data) override {
    garden_ = data[0];
    // The parts that depend on the status are hidden first, so a later call with another garden
    // leaves nothing behind from the one before. Each branch below turns on only what its own
    // status needs.
    for (const char* part : {"Node_state", "Button_pos", "Button_build", "Text_des"})
      node().at(part).setVisible(false);
    Image& picture = node().at<Image>("Image_build");
    picture.setFrame(garden_.getBuildingIcon());
    setChildText(node(), "Text_name", name());
    const int status = garden_.getBuildingStatus();
    // Gray is set both ways: a picture that was gray for a locked garden gets its colours back
    // when the cell is given a free one.
    for (const char* part : {"Image_build", "Image_bg"})
      VornDSetNodeGray(&node().at(part), status == LOCK || status == UNSET);
    if (status == LOCK) describe(levelBefore());
    if (status == UNSET) describe(i18n("common_text_2181"));
    if (status == FREE) showBuildButton();
    if (status == BUILD || status == COMPLETE) showPlaced();
  }

  // The first step is empty because showPlaced() has already drawn the progress. The tick runs
  // whatever the status is and relies on showProgress() to leave cells without a placed garden
  // alone.
  Tab tabMain() override {
    return {{"s1", [](Context&) {}}, {"tick", [this](Context&) { showProgress(); }}};
  }

 protected:
  void ctor(const Args&) override {
    useController = true;
    node().setAnchor(0.5, 1);
    bindCellTap(*build_, own([this] { build(); }));
    bindCellTap(node().at("Button_pos"),
                own([this] { alliancePlacing::showOnMap(garden_.getPos()); }));
  }

 private:
  std::string nameAt(int level) const { return i18n(garden_.getBuildingName(), {{"lv", level}}); }
  std::string name() const { return nameAt(garden_.getLevel()); }

  void describe(const std::string& text) {
    Text& label = node().at<Text>("Text_des");
    label.setVisible(true);
    label.setText(text);
  }

  // Names the same garden one level lower, the one that has to come first: for a garden of level 3
  // the text gets the name with lv 2.
  std::string levelBefore() const {
    return i18n("RoseGarden_text_14", {{"buildName", nameAt(garden_.getLevel() - 1)}});
  }

  void showBuildButton() {
    // Here an empty result means that nothing stands in the way of building. Otherwise the button
    // stays visible but is dimmed and takes no touches, so build() can't start from it. The
    // activity, the permission and the garden's condition are checked later, on the tap.
    const bool canBuild = module<allianceRoseGardenCtrl>().getBuildInfo(garden_.getBID()).isEmpty();
    build_->setVisible(true);
    build_->setBright(canBuild);
    build_->setTouchEnabled(canBuild);
    build_->setTitleColor(canBuild ? kTitle : kGrayTitle);
  }

  void showPlaced() {
    node().at("Node_state").setVisible(true);
    node().at("Button_pos").setVisible(true);
    siteCells::showTile(node().at<Text>("Text_pos"), garden_.getPos());
    // Draws the state right away, so the cell doesn't wait for the first tick.
    showProgress();
  }

  void showProgress() {
    if (!garden_.isBuilding() && !garden_.isCompleted()) return;
    Text& state = node().at<Text>("Text_state");
    // A maximum of 0 soldiers counts as closed only during building. A completed garden keeps the
    // kBusy colour whatever its maximum is.
    const bool isClosed = garden_.isBuilding() && garden_.getMaxNumOfSoldier() == 0;
    state.setText(i18n(garden_.isCompleted() ? "RoseGarden_text_40"
                       : isClosed            ? "common_text_2139"
                                             : "common_text_043"));
    state.setTextColor(isClosed ? kAlert : kBusy);
    // Text_des is shared: a completed garden puts its remaining life there, one in building its
    // points. The return below keeps the second text from replacing the first.
    if (garden_.isCompleted())
      describe(i18n("common_text_766",
                    {{"time", VornDConvertSecondToString(garden_.getRemainLifeTime())}}));
    if (!garden_.isBuilding()) return;
    const auto [value, total] = garden_.getBuildValueInfo();
    // Rounded down and capped, so the text never runs ahead of the work: 999.9 of 1000 shows 999
    // in the unfinished colour, and 1003.2 of 1000 shows 1000 in the finished one.
    const double reached = std::min(std::floor(value), total);
    // The points become rich text of their own first, so that only the reached number is coloured.
    // The finished piece then goes into the outer sentence, which adds no style.
    const std::string points = i18n_html(
        "common_text_155", {{"member", thousandsText(reached)}, {"total", thousandsText(total)}},
        {{"member", Table{{"color", reached < total ? "#bf1402" : "#00be00"}}}});
    describe(i18n_html("common_text_2140", {{"point", points}}, Table()));
  }

  // ---- building a new garden

  // The text that says why the garden can't be built; empty if it can.
  std::string obstacle() const {
    // The checks go from the activity to the player's permission, then to this garden's condition
    // and to others of its class. Only the first that fails is told, so their order decides which
    // reason the player reads.
    const auto& gardens = module<allianceRoseGardenCtrl>();
    if (!module<activityShowCtrl>().isActivityOpen(gActivityTimeActivityID::ROSE_GARDEN))
      return i18n("common_text_2486");
    if (!module<permissionCtrl>().hasPlayerPermission(gAPermission::BUILD_ROSE_GARDEN))
      return i18n(module<permissionCtrl>().refusal());
    if (!garden_.isCondEnough()) return levelBefore();
    if (gardens.checkSameClassBuild(garden_.getBID())) return i18n("RoseGarden_text_same_class");
    return {};
  }

  // The reasons are worked out at the tap and not when the cell was drawn, so an activity that has
  // closed in the meantime is noticed.
  void build() {
    if (const std::string reason = obstacle(); !reason.empty())
      return void(VornDShowMsgTip(reason));
    // Turns the condition into rows with itemid and count. The question quotes only the count of
    // cost[1] and takes the item's name from getSeedID(), so that row has to be the seeds. The box
    // itself gets the whole table.
    const Table cost = serviceFunctions::tableFormat(garden_.getCondition(), {"itemid", "count"});
    const Table gold{{"color", "#ffc000"}};
    const std::string question =
        i18n_html("RoseGarden_text_13",
                  {{"itemName", i18n(publicRead::getName(allianceRoseGardenltCtrl::getSeedID()))},
                   {"num", thousandsText(cost[1]["count"])},
                   {"build", name()}},
                  {{"num", gold}, {"build", gold}});
    VornDShowAllianceBuildMsgBox(question, cost, own([this](const Args&) {
                                   // Placing starts only from the box's callback; up to then
                                   // nothing has changed on the map.
                                   place();
                                   return Value();
                                 }),
                                 Table{{"showType", "viewStyle_1"}, {"showHaveNum", true}});
  }

  void place() {
    // No position and the tile -1, -1 both mean that there is no leader's place to start from.
    // This is checked even if buildMovePos is set.
    const auto leader = module<allianceMgr>().getLeaderPos();
    if (!leader || *leader == CityTile{-1, -1})
      return void(VornDShowMsgTip(i18n("common_text_2173"), {}, build_.get()));
    // Starts at buildMovePos if there is one, else at the leader's tile.
    alliancePlacing::place(alliancePlacing::getParam().buildMovePos.value_or(*leader),
                           worldMapLayInstanceTypeDef::layInstanceRoseGarden,
                           {{"roseImage", garden_.getBuildingIcon()},
                            {"bid", garden_.getBID()},
                            {"level", garden_.getLevel()},
                            {"allianceResourceBid", garden_.getBID()},
                            {"allianceResourceIiD", garden_.getIID()}});
  }

  // Set by initData; the taps and the tick read it, so they refer to the garden that was given
  // last.
  RoseGarden garden_;
  Child<Button> build_{this, "Button_build"};
};

VIEW_CLASS(allianceBuildRoseGardenSingle, .isPart = true);
VIEW_SAMPLE(allianceBuildRoseGardenSingle,
            [] { return Args{module<allianceRoseGardenCtrl>().getBuildList()[1]}; });
VIEW_PHASE(allianceBuildRoseGardenSingle, free,
           [] { return Args{module<allianceRoseGardenCtrl>().getBuildList()[4]}; });
VIEW_PHASE(allianceBuildRoseGardenSingle, locked,
           [] { return Args{module<allianceRoseGardenCtrl>().getBuildList()[3]}; });
