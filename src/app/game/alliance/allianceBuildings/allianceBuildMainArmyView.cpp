#include "app/game/alliance/allianceBuildings/allianceBuildMainArmyView.h"

#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/game/alliance/allianceBuildings/buildingPicture.h"
#include "app/game/alliance/allianceBuildings/garrisonSamples.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/world/kingdomMapUtil.h"
#include "app/state/world/worldMapDefine.h"

VIEW_CLASS(allianceBuildMainArmyView);
VIEW_SAMPLE(allianceBuildMainArmyView, [] { return garrisonSample(396, 410); });
VIEW_PHASE(allianceBuildMainArmyView, attacked, [] { return garrisonSample(390, 410); });
VIEW_PHASE(allianceBuildMainArmyView, building, [] { return garrisonSample(396, 404); });

namespace World = gAllianceBuildingWorldState;

namespace {

constexpr Color kBuilding{255, 238, 0};
constexpr Size kPicture{190, 190};

struct StateTexts {
  const char *name, *tip;
};

}  // namespace

void allianceBuildMainArmyView::ctor(const Args& params) {
  garrisonList::ctor(params);
  node().at("Sprite_build").setVisible(false);
  clock_ = VornDCreateTimerLabel(*title3_);
  clock_->setTimeLast(
      [this](const std::string& time, double seconds) { return showLeft(time, seconds); });
  clock_->setTimeEndListener([this] { request(); });
  initCfg();
}

void allianceBuildMainArmyView::showBuilding() {
  const int kind = kingdomMapUtil::gSplitId(instance_["id"].text()).subMapType;
  Node& flag = node().at("Node_flag");
  flag.removeAllChildren();
  Sprite& picture = node().at<Sprite>("Sprite_build");
  picture.setVisible(kind != gAllianceBuilding::FLAG);
  if (kind == gAllianceBuilding::FLAG) {
    flag.addChild(allianceDesRead::createFlagNode());
  } else {
    showBuildingPicture(picture, worldMapDefine::getAllianceBuildModel(kind), kPicture);
  }
}

void allianceBuildMainArmyView::initTopView() {
  const bool isChanging = build_.buildSpeed() > 0;
  clock_->endTime();
  auto show = [this](const StateTexts& texts, Color color) {
    name_->setText(i18n(texts.name));
    name_->setTextColor(color);
    for (const char* copy : {"Text_tip_1", "Text_tip_2"})
      node().at<Text>(copy).setText(i18n(texts.tip));
  };
  switch (build_.buildingState()) {
    case World::build:
      show(isChanging ? StateTexts{"union_build_text_06", "union_build_text_08"}
                      : StateTexts{"union_build_tips_04", "union_build_text_16"},
           kBuilding);
      break;
    case World::recovering:
      show({"union_build_text_05", "union_build_text_08"}, recovering);
      break;
    case World::complete:
      if (build_.hp() < build_.hpMax()) {
        show({"union_build_text_12", "union_build_text_02"}, damaged);
      } else {
        show({"union_build_text_01", "union_build_text_02"}, complete);
      }
      break;
    case World::dismantle:
      show({"union_build_text_04", "union_build_text_07"}, damaged);
  }
  showHP(build_.hp());
  const double left = isChanging ? build_.stateEndTime() - serviceFunctions::systemTime() : 0;
  title3_->setVisible(left > 0);
  if (left > 0) clock_->beginTime(left);
  showTroopNum(valueColor.c_str(), valueColor.c_str());
  runTipAction();
  refreshHonorNode();
}

void allianceBuildMainArmyView::showHP(double points) {
  title1_->setText(
      titled(i18n("common_text_2996"),
             VornDWrapHtmlTagByStyle(thousandsText(points) + "/" + thousandsText(build_.hpMax()),
                                     inColor(valueColor))));
}

// Returns the text of the countdown. Also updates the hit points, which are computed from the
// seconds left.
std::string allianceBuildMainArmyView::showLeft(const std::string& time, double seconds) {
  const double points = seconds * build_.buildSpeed();
  showHP(build_.buildingState() == World::dismantle ? std::ceil(points)
                                                    : std::floor(build_.hpMax() - points));
  return i18n_html("common_text_766", {{"time", time}},
                   {{"time", inColor("#58FF16")}, {"__default", inColor("#F5D2AF")}});
}
