/*
 * Shows a button that, after a yes in a message box, asks the map module to make the player set by
 * initData the captain. It borrows the layout of captainLogoNode, hides the tip in it and swaps
 * the picture.
 */
#include "app/game/alliance/allianceBuildings/captainConvertNode.h"

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "engine/pictures/sprite.h"

VIEW_CLASS(captainConvertNode, .layout = "captainLogoNode");
VIEW_SAMPLE(captainConvertNode, [] { return Args{}; });

void captainConvertNode::ctor(const Args&) {
  node().at("Node_tip").setVisible(false);
  Image& leader = node().at<Image>("Image_leader");
  leader.setFrame("zym_common_qiehuananniu.png");
  bindCellTap(leader, [this] {
    // Takes copies at the tap, so a later initData can't change which player or place the open
    // question is about.
    auto change = [uid = uid_, x = x_, y = y_, type = type_] {
      kingdomMapCtrl& map = module<kingdomMapCtrl>();
      if (type == kAllianceBuilding) {
        map.reqChangeBuildCaptain(uid, x, y);
      } else {
        map.reqChangePlaceCaptain(uid, x, y);
      }
    };
    VornDShowMsgBox(i18n("leader_change_03"), i18n("common_text_054"), i18n("common_text_185"),
                    onYes(own(change)), {.align = Align::Center});
  });
  leader.setSwallowsTouches(true);
}

void captainConvertNode::initData(PlayerId uid, int posX, int posY, int mType) {
  uid_ = uid;
  x_ = posX;
  y_ = posY;
  type_ = mType;
}
