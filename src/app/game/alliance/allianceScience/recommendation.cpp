/*
 * Holds no state of its own: each function reads the recommendations afresh from the
 * allianceScience module. showToggle paints the state that toggle acts on. toggle asks before
 * withdrawing, refuses when the list is full, and otherwise sends the request through set.
 */
#include "app/game/alliance/allianceScience/recommendation.h"

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

namespace {

constexpr int kMost = 2;
constexpr double kBoxGap = 20;  // the gap between the label and the check box

// With isCancel true the request withdraws the recommendation, with false it adds one. The panel
// closes right after the request is made, so it need not be repainted.
void set(basePanel& panel, ScienceId technologyId, bool isCancel) {
  module<allianceScience>().reqSetRecommend(technologyId.integer(), isCancel);
  panel.closePanel();
}

}  // namespace

int recommendation::count() { return module<allianceScience>().getRecommendList().size(); }

bool recommendation::isFull() { return count() >= kMost; }

void recommendation::showToggle(const View& view, bool isRecommended) {
  Text& label = view.node().at<Text>("Text_recommend");
  label.setText(i18n(isRecommended ? "ZYM_common_text_4942" : "hero_title_04") + " " +
                std::to_string(count()) + "/" + std::to_string(kMost));
  // Placed after setText because the label's width depends on its text. When mirrored, the box
  // lies 20 past the label's width, otherwise 20 before its start.
  label.at("Image_2").setX(VornDFIsRA() ? label.width() + kBoxGap : -kBoxGap);
  view.node().at("Image_gouxuan").setVisible(isRecommended);
  const char* frame = isRecommended ? "zym_lianmeng2_hou.png" : "zym_lianmeng2_tjan.png";
  view.node().at<Button>("Button_recommend").setImages(frame, frame, frame);
}

void recommendation::toggle(basePanel& panel, ScienceId technologyId) {
  const auto technology = module<allianceScience>().getScienceData(technologyId);
  if (!technology) return;
  // Checked before isFull, so that a recommendation can still be withdrawn when the count stands
  // at 2/2.
  if (technology->recommend()) {
    VornDShowMsgBox(i18n("ZYM_common_text_4941"), i18n("common_text_054"), i18n("common_text_185"),
                    onYes(panel.own([&panel, technologyId] { set(panel, technologyId, true); })));
  } else if (isFull()) {
    VornDShowMsgTip(i18n("alliance_science_des_01"));
  } else {
    set(panel, technologyId, false);
  }
}
