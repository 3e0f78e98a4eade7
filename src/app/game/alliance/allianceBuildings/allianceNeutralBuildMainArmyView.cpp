// The garrison of a stronghold that the player's alliance holds.
#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/language/valueTexts.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/htmlEscape.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/edition.h"
#include "app/constdef/world/mapDef.h"
#include "app/game/alliance/allianceBuildings/buildingPicture.h"
#include "app/game/alliance/allianceBuildings/garrisonList.h"
#include "app/game/alliance/allianceBuildings/garrisonSamples.h"
#include "app/state/world/kingdomMapUtil.h"
#include "app/state/world/worldMapDefine.h"

// Shows the garrison of one stronghold on top of what garrisonList does: the base keeps the list
// and hears the updates, while this class fills the part above it with a countdown, the captain,
// the team count and the troop count. garrisonList::initData calls showBuilding before rebuild, so
// id_ is set by the time initTopView and canJoin ask for the team limit.
class allianceNeutralBuildMainArmyView : public garrisonList {
 protected:
  void ctor(const Args& params) override {
    constexpr double kListUp = 30;
    garrisonList::ctor(params);
    clock_ = VornDCreateTimerLabel(*name_);
    clock_->setTimeLast([this](const std::string& time, double) {
      // The caption is worked out anew from build_ at each call, so it follows a state that has
      // changed since the clock was made.
      return captionText(i18n(stateText())) + " " + time;
    });
    clock_->setTimeEndListener([this] { request(); });  // asks for the stronghold's new state
    list_->setY(list_->y() + kListUp);
    // Sprite_build comes back in showBuilding, once the place proves to be a stronghold.
    for (const char* hidden : {"Node_Score", "Top_Node_line", "Bottom_Node", "Sprite_build"})
      node().at(hidden).setVisible(false);
    if (!gzym()) resetTopUI();
  }

  void showBuilding() override {
    const auto place = kingdomMapUtil::gSplitId(instance_["id"].text());
    id_ = place.objId;
    if (place.objType != gMapObjTypeDef::mapTypeNeutralBuild) return;
    constexpr Size kPicture{190, 190};
    Sprite& picture = node().at<Sprite>("Sprite_build");
    showBuildingPicture(picture, worldMapDefine::getNeutralBuildingModel(id_), kPicture);
    picture.setVisible(true);
  }

  void initTopView() override {
    if (build_.stateEndTime() > 0) {
      // The clock takes the time left, not the end: an end at 5000 with a system time of 4400 runs
      // for 600.
      clock_->beginTime(build_.stateEndTime() - serviceFunctions::systemTime());
    } else {
      // A state without an end has no countdown, so the clock is ended before the plain state name
      // is written into its label.
      clock_->endTime();
      name_->setText(i18n(stateText()));
    }
    const std::string nickName = build_.table["captainer"]["nickName"].text();
    std::string captain = i18n("AllianceArea_text_66");
    if (!nickName.empty()) {
      const std::string abbr = build_.leagueAbbrName();
      // Player text is escaped because the title is markup. The abbreviation ABC and the name Tom
      // give (ABC)Tom; without a captain's name the default text stays.
      captain = VornDHtmlEscape((abbr.empty() ? "" : "(" + abbr + ")") + nickName);
    }
    auto inValueColor = [this](const std::string& text) {
      return VornDWrapHtmlTagByStyle(text, inColor(valueColor));
    };
    title1_->setText(titled(i18n("AllianceArea_text_65"), inValueColor(captain)));
    title3_->setText(
        titled(i18n("common_text_4816"),
               inValueColor(i18n("common_text_155",
                                 {{"member", build_.guards().size()}, {"total", mostTeams()}}))));
    const bool isFull = build_.guardArmyCapacity() == build_.guardArmyTotalNum();
    showTroopNum(isFull ? "#ff0000" : "#ffffff", "#FFFFFF");
    runTipAction();
  }

  bool canJoin() const override {
    // Two limits hold at once: with room for 5 teams and 5 guards present, no open place is
    // offered even if the troops are below capacity.
    return garrisonList::canJoin() && build_.guards().size() < mostTeams();
  }

  void fillRow(allianceBuildMainArmySingle& row) const override { row.setNeutralJoinTip(); }

 private:
  const char* stateText() const {
    return build_.state() == gNeutralBuildState::protect ? "AllianceArea_text_32"
           : build_.state() == gNeutralBuildState::war   ? "AllianceArea_text_30"
                                                         : "common_text_004";
  }

  int mostTeams() const { return worldMapDefine::getNeutralBuildingMaxTeamCount(id_); }

  // Moves the upper part, because strongholds have no scrolling tip below their picture.
  void resetTopUI() {
    constexpr Size kTop{640, 223};
    constexpr double kContentY = -90;
    node().at("Panel_cut").setSize(kTop);
    node().at("Node_content").setY(kContentY);
  }

  Handle<timerLabel> clock_;
  long long id_ = 0;
};

// Uses the layout of another view, so the node names looked up here and in garrisonList must exist
// in that layout.
VIEW_CLASS(allianceNeutralBuildMainArmyView, .layout = "allianceBuildMainArmyView");
VIEW_SAMPLE(allianceNeutralBuildMainArmyView, [] { return garrisonSample(418, 380); });
