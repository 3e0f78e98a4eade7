// Shows a player without soldiers where soldiers are trained.
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/guideTaskDef.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/state/city/buildDescribeRead.h"
#include "engine/widgets/button.h"

// Gives each of four training buildings a row with its name and a button that starts a guide to
// training soldiers there.
class armyBuildingsView : public touchBaseView {
 protected:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_3616"));
    int place = 0;
    for (int bid : {BUILDID::BARRACKS, BUILDID::STABLES, BUILDID::RANGE, BUILDID::CHARIOT_PLANT}) {
      // The number goes up before use, so the barracks fill Node_building_1 and the chariot plant
      // Node_building_4. The order of the list decides which row a building gets. The child names
      // repeat in the rows, so they are looked up inside the row.
      Node& row = node().at("Node_building_" + std::to_string(++place));
      setChildText(row, "Text_name", buildDescribeRead::getName(bid));
      Button& go = row.at<Button>("Button_go");
      go.setTitle(i18n("common_text_477"));
      // The id is captured by value because the click comes long after the loop variable is gone.
      bindClick(go, [bid] {
        mildGuideManager::starMildByNewPlayerQuestID(gNewPLayerTaskType::TRAIN_SOLDIERS,
                                                     {{"bid", bid}});
      });
    }
  }
};

VIEW_CLASS(armyBuildingsView);
VIEW_SAMPLE(armyBuildingsView, [] { return Args{}; });
