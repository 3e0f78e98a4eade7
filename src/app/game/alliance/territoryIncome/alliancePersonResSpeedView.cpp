// What the territory yields to the player per hour.
#include "app/common/language/i18n.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/game/alliance/territoryIncome/territoryResources.h"
#include "app/state/allianceWorks/allianceLargeRes.h"

class alliancePersonResSpeedView : public touchBaseView {
 public:
  void initData(const Args& data) override {  // the yields, by the resource's id as text
    // The sample and the help button of the territory page both pass the output speeds of the
    // current income.
    const Table outputSpeed = data[0].table();
    // The name in kAll is part of the node's name, so the layout needs a node
    // "Text_<name>_addtion" for each resource listed there. All of them are filled, whether or not
    // showUnlocked displays them.
    for (const auto& [id, name] : territoryResources::kAll)
      setChildText(node(), "Text_" + std::string(name) + "_addtion",
                   i18n("AllianceArea_text_92", {{"num", outputSpeed.byId(id).num()}}));
  }

 protected:
  void ctor(const Args&) override {
    showTitle(*this, i18n("AllianceArea_text_98"));
    // Runs in the constructor, so the choice of resources is made once, before the numbers arrive.
    territoryResources::showUnlocked(node().at("Node_res"), 130);
  }
};

VIEW_CLASS(alliancePersonResSpeedView);
VIEW_SAMPLE(alliancePersonResSpeedView,
            [] { return Args{module<allianceLargeRes>().getIncome().outputSpeed()}; });
