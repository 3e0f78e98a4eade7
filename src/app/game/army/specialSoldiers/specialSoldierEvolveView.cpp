// What a soldier becomes when it is evolved, and what that requires.
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/valueTexts.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/game/army/specialSoldiers/specialSoldierNeeds.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/armyLogic.h"
#include "app/state/city/artifactRuneRead.h"
#include "app/state/city/collegeDesRead.h"

namespace {

constexpr const char *kValues = "#C05028", *kText = "#2D190F";

// The pop-up that describes an evolution. It sends no request itself: the base class supplies the
// requirements and the button, and specialSoldierFlow reads the technology from it and makes the
// order.
class specialSoldierEvolveView : public specialSoldierNeeds {
 public:
  specialSoldierEvolveView() : specialSoldierNeeds("ScrollView_1", "Button_special") {}

  void ctor(const Args& params) override {
    specialSoldierNeeds::ctor(params);
    ok_->setTitle(i18n("specialsoldier_text_26"));
  }

  // `data`: the soldier's record.
  void initData(const Args& data) override {
    soldier_ = data[0].table();
    // Set before the calls below, since the effects and the title are both looked up by this id.
    technologyId_ = soldier_.technologyID();
    const int armyId = soldier_.armyID(), level = armyLogic::getArmyOrTrapLv(armyId);
    const Table style = inColor(kValues);
    node().at<Text>("Text_des").setMarkup(true);
    // Both levels are the same number, as the text sets two names of the same army id side by
    // side. The four inserted values get one colour and the words around them the other.
    setChildText(node(), "Text_des",
                 i18n_html("specialsoldier_text_29",
                           {{"level1", level},
                            {"level2", level},
                            {"armyName1", armyDesRead::getName(armyId)},
                            {"armyName2", armyDesRead::getName(armyId, true)}},
                           {{"level1", style},
                            {"level2", style},
                            {"armyName1", style},
                            {"armyName2", style},
                            {"__default", inColor(kText)}}));
    setChildText(node(), "Text_attr", effects());
    showTechnologyIcon();
    node().at("Image_level").showFrame(armyDesRead::getLvImg(armyId));
    showTitle(*this, collegeDesRead::getName(technologyId_));
    updateLuckyState();
  }

 private:
  // Only reports the press. The hear step of specialSoldierFlow takes this name, checks the
  // requirements and then sends the request.
  void confirm() override { tell({{"name", "Evolve_Soldier"}}); }

  std::string effects() const {
    // A list with a single pair of id and level, so the effects shown are those of the technology
    // at level 1.
    const Table first = Table::list({Table::list({technologyId_, 1})});
    std::string lines;
    for (const Value& effect : module<technologyCtrl>().getTechnologyEffectList(first).values()) {
      // Put before each line but the first, so the text has no empty line at its end.
      if (!lines.empty()) lines += "\n";
      lines += i18n("common_text_1000",
                    {{"name", i18n(artifactRuneRead::getAttrDesc(effect["id"].integer()))},
                     {"msg", leftToRight((effect["value"].num() > 0 ? "+" : "") +
                                         artifactRuneRead::getAttrValueStr(effect["id"].integer(),
                                                                           effect["value"]))}});
    }
    return lines;
  }
};
VIEW_CLASS(specialSoldierEvolveView, .height = 960);
VIEW_SAMPLE(specialSoldierEvolveView,
            [] { return Args{*specialSoldierltCtrl::getSpecialInfo(505)}; });
VIEW_PHASE(specialSoldierEvolveView, locked,
           [] { return Args{*specialSoldierltCtrl::getSpecialInfo(508)}; });

}  // namespace
