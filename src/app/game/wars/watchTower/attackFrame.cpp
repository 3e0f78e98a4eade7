// The red frame around the main screen while an enemy marches on the player, unless the player
// ignores the march. The frame's horn opens the watch tower.
#include <cmath>
#include <numbers>

#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/baseView.h"
#include "app/common/panels/panelFactory.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "engine/scene/action.h"

namespace {

constexpr double kBeat = 1.8;  // seconds
// The lowest opacity of the pulse; the highest is 255.
constexpr double kFaint = 90;

}  // namespace

// Keeps no state of its own. Visibility is read anew from the queue manager of the world map each
// time, so a missed or repeated message can't leave a wrong count behind.
class attackFrame : public baseView {
 public:
  void ctor(const Args&) override {
    node().setTouchEnabled(false);
    fillScreen(node());
    Node& frame = node().at("Image_alert");
    frame.setSize(node().size());
    frame.setPosition(node().width() / 2, node().height() / 2);
    // The cosine swings the opacity around 172.5 by 82.5: 255 at angle 0, 90 at pi and 255 again
    // at 2 pi. Since each round ends where the next begins, the pulse repeats without a jump.
    frame.run(repeatForever(tween(kBeat, 0, 2 * std::numbers::pi, [&frame](double angle) {
      frame.setOpacity((255 + kFaint) / 2 + (255 - kFaint) / 2 * std::cos(angle));
    })));
    bindClick(node().at("Top_Button_alarm"), [] { openPanel("watchTowerView"); });
    refresh();
  }

  // All these messages lead to the same full check, so neither their content nor their order
  // matters. A new message that can change isRedFrm() has to be added here, or the frame stays
  // stale until the next refresh.
  void onMessageListener() override {
    VornDAddMessages(
        this,
        {"MESSAGE_SERVER_WATCHTOWER_ADDINFO", "MESSAGE_SERVER_WATCHTOWER_EDITINFO",
         "MESSAGE_SERVER_WATCHTOWER_REMOVEINFO", "MESSAGE_SERVER_WATCHTOWER_REFRESHALL",
         "MESSAGE_SERVER_WATCHSOULTOWER_ADDINFO", "MESSAGE_SERVER_WATCHSOULTOWER_REMOVEINFO",
         "MESSAGE_CLIENT_WATCHTOWER_INGORECONTROL", "MESSAGE_LORDINFO_UPDATE_BASE"},
        [this](const Table&) { refresh(); });
  }

  void onEnterOther() override { refresh(); }

 private:
  void refresh() {
    node().setVisible(module<kingdomMapCtrl>().kingdomMapCell.localWatchTowerQueueMgr.isRedFrm());
  }
};

VIEW_CLASS(attackFrame);
