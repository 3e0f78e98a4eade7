/*
 * Adds an invite button with a waiting time to the rally's screen and sets its colours and
 * measures. The base class calls initVisitBtnState when it updates the bottom bar and when its
 * flow starts. While a wait is left, that method starts a countdown, whose end calls it again to
 * restore the button.
 */
#include "app/common/language/mirroring.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/widgets/timeTabs.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/game/alliance/warHall/allianceWarRallyView.h"
#include "app/game/alliance/warHall/rallyInvitations.h"

class zym_allianceWarRallyView : public allianceWarRallyView {
 protected:
  void initCfg() override {
    redBtnPng = "zym_common_btn_red_long.png";
    blueBtnPng = "zym_common_btn_green_long.png";
    redColor = redColor1 = {193, 0, 0};
    greenColor = greenColor1 = {0, 91, 6};
    blueColor = {0, 89, 146};
    scrollScale = 5;
    offsetScroll = -60;
  }

  void decorateInfo() override {
    VornDDrawTextUnderLine(node().at<Text>("Text_pos_value"), {57, 103, 151}, 3);
  }

  // A leader can invite others, with a wait after each time.
  void initVisitBtnState() override {
    const bool isLeader = viewType == gAWarViewMemberType::ATTACKER;
    visit_->setVisible(isLeader);
    const double middle = 320, beside = 464;
    // The button stands alone in the middle unless the leader's invite button needs the space
    // beside it.
    const double x = isLeader ? beside : middle;
    dissolve_->setX(VornDFIsRA() ? -x : x);
    if (!isLeader) return;
    const double left = rallyInvitations::remaining(indexID);
    const bool waits = left > 0;
    Text& caption = node().at<Text>("Text_visit");
    caption.setY(waits ? 23 : 34);
    caption.setFontSize(waits ? 20 : 26);
    visit_->setBright(!waits);
    node().at("Text_visit_time").setVisible(waits);
    node().at("Image_visit_icon").setVisible(waits);
    // Before the flow exists only the look can be set; tabMain calls this method again once it
    // runs.
    if (!c()) return;
    // Each update ends the previous countdown first, or several would write to the same text. It
    // also stops one that is no longer needed.
    c()->abort("tabMassTime");
    if (waits) c()->call(tabMassTime(left), "tabMassTime");
  }

 private:
  // The countdown takes an end time, so the seconds left are added to the present system time.
  Tab tabMassTime(double seconds) {
    return {{"s1",
             [this, seconds](Context& c) {
               c.call(VornDTabCountDown(serviceFunctions::systemTime() + seconds,
                                        node().at<Text>("Text_visit_time")),
                      "s2");
             }},
            {"s3", [this](Context& c) {
               // Delayed, because `initVisitBtnState` aborts the flow that is ending here.
               node().after(0, [this] { initVisitBtnState(); });
             }}};
  }
};

VIEW_OVERLAY(allianceWarRallyView);
