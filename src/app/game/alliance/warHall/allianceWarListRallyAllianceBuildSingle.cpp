// The row in the war hall for armies of one alliance that attack another alliance's building. It
// can't be tapped.
#include "app/common/nodes/nodeLookup.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/game/alliance/warHall/allianceWarListRallySingle.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/world/kingdomMapCtrl.h"

// The base's initData still takes the first march and resets the flags, then calls this build in
// place of its own. Sides aren't told apart by viewType here, which stays NONE, and no soldiers
// are counted. The attackers go above and the building below.
class allianceWarListRallyAllianceBuildSingle : public allianceWarListRallySingle {
 protected:
  void ctor(const Args& params) override {
    allianceWarListRallySingle::ctor(params);
    // setJoinBtnState tests this first, so the join button stays hidden whatever showPlus becomes
    // in showTop.
    hideBtn = true;
    touch_->setTouchEnabled(false);
  }

  void build() override {
    const KingdomMapCell& source = module<kingdomMapCtrl>().kingdomMapCell;
    const MarchQueue& main = tableMainData;
    findTarget();
    clearHeads();
    const bool isOurs = main.getToAid().num() == module<allianceMgr>().getOwnAid();
    setTitle(isOurs ? "union_build_text_03" : "union_build_text_04", {230, 50, 50});
    showPlus = None;
    showTop({main.from(), source.getAllianceBuildingWorkdingQueues(main),
             gAWarViewMemberType::ATTACKER});
    showBuilding(main.to());
    showQueue();
    showBlackWarnning(source.isBlock(main));
  }

  // The text stands at 51 when the close button is visible and at 26 otherwise.
  void openTimeUp(double) override { tick("common_text_766", 51, 26); }

 private:
  void showBuilding(const Table& building) {
    node()
        .at<Sprite>("Sprite_otherState")
        .setFrame(gzym() ? "Alliance_Defender.png" : "icon_alliancewar_defender.png", true);
    setChildText(node(), "Text_otherName", allianceDesRead::getBuildName(building["objId"]));
    // The defenders of a building aren't counted, so the number is fixed.
    setChildText(node(), "Text_otherMember", "0");
    // A flag building that carries its alliance's flag shows that flag at 0.15 of its size.
    // Everything else, including a flag building without that data, gets the palace picture, where
    // scale 0 fits it to a head.
    const bool isFlag = building["objId"].integer() == gAllianceBuilding::FLAG;
    if (!isFlag || !building.has("allianceFlag"))
      return showPictureBelow("Map_build_unionpalace.png", {}, 0);
    showPictureBelow({},
                     allianceDesRead::createNewFlag({building["allianceFlag"].integer(),
                                                     building["allianceColour"].integer()}),
                     0.15);
  }
};

VIEW_CLASS(allianceWarListRallyAllianceBuildSingle, .layout = "allianceWarListRallySingle");
