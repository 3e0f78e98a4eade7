// The market for players without an alliance, who have nobody to send resources to.
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"

// Offers a button to the alliance list and closes itself once an alliance has been joined.
class marketNoAlliance : public basePanel {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_180"));
    Button& join = node().at<Button>("Button_join");
    join.setTitle(i18n("common_text_857"));
    VornDSingleLineScaleBtn(join, 200);
    // This panel isn't closed here, because the player may come back without having joined.
    bindClick(join, [] { openPanel("allianceJoinView"); });
  }

  void onMessageListener() override {
    // The message, not the button, ends the panel, so it also closes after a joining that began
    // elsewhere.
    VornDAddMessage(this, "MESSAGE_ALLIANCE_JOIN_FRESH", [this](const Table&) { closePanel(); });
  }
};

VIEW_CLASS(marketNoAlliance);
VIEW_SAMPLE(marketNoAlliance, [] { return Args{}; });
