// The second edition: emblem and colour are chosen separately, and a new flag can't be changed for
// a while.
#include <algorithm>
#include <cmath>

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/timeTabs.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/constValue.h"
#include "app/facade/costs/costChecks.h"
#include "app/game/alliance/allianceManagement/allianceChangeFlagView.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceSetting.h"
#include "engine/layout/timeline.h"
#include "engine/system/digest.h"

namespace {

// Lets the player combine an emblem and one of ten colours into a new alliance flag and request
// it. Taps on an emblem, the colour bar, its handle and the random button all write flagId and
// colorId and then call showChoice, which redraws the preview and the marks and refreshes the
// change button. That button needs a choice that differs from the present flag and a cooldown that
// is over; tabMain counts the cooldown down and then refreshes the button. A tap on it leads
// through ask, which checks permission and gold before the request is confirmed.
constexpr int kColours = 10, kColumns = 5;
constexpr double kCell = 95, kFirstColourX = -218;
constexpr Color kWhite{255, 255, 255}, kDimmed{193, 193, 193};

Value ofAlliance(const char* property) {
  return module<allianceMgr>().getAllianceProperty(property);
}

// Without any flags the range is still 1 to 1, so the result stays a valid number that counts from
// 1.
int randomOf(int count) { return int(Random::whole(1, std::max(1, count))); }

class zym_allianceChangeFlagView : public allianceChangeFlagView {
 public:
  void ctor(const Args&) override {
    useController = true;
    showTitle(*this, i18n("common_text_208"));
    isFree = ofAlliance("changeFlagColorFree").isTrue();
    colorId = ownColour();
    flagId = ofAlliance("flag").integer();
    canChangeFlag = serviceFunctions::systemTime() > cooldownEnd();
    const bool isLeader = allianceDesRead::checkRank(gAllianceRank::R6);
    // The bottom part and the hint exclude each other: whoever fails the rank check sees the hint
    // instead of the controls.
    node().at("Bottom_Node").setVisible(isLeader);
    node().at("Text_tip").setVisible(!isLeader);
    createFlags();
    createColours();
    bindClick(node().at("Button_random"), [this] { chooseAtRandom(); });
    showPrice();
    bindClick(*change_, [this] { ask(); });
    // Needs the emblem cells to exist, because it marks the chosen one among them, and
    // canChangeFlag to be set, because it ends by updating the button.
    showChoice();
  }

  Tab tabMain() override {
    return {{"s1",
             [this](Context& c) {
               if (serviceFunctions::systemTime() >= cooldownEnd()) return;
               auto format = [](double left) {
                 return i18n("alliance_flag_time", {{"time", VornDConvertSecondToString(left)}});
               };
               c.call(VornDTabCountDown(cooldownEnd(), *cooldown_, format), "s2");
             }},
            {"s3", [this](Context&) {
               // The clock is read again here, because canChangeFlag still holds the result from
               // when the view was created. Without this the button would stay disabled after the
               // countdown.
               canChangeFlag = serviceFunctions::systemTime() > cooldownEnd();
               cooldown_->setVisible(!canChangeFlag);
               setComfirmBtnStatus();
             }}};
  }

 private:
  static double cooldownEnd() { return ofAlliance("modifyFlagColourCDTime").num(); }
  // An alliance without a colour, stored as 0, counts as having colour 1. Choosing colour 1 is
  // then no change.
  static int ownColour() { return std::max(1, ofAlliance("allianceColour").integer()); }
  double colourStep() { return node().at("Image_color").width() / kColours; }

  void createFlags() {
    Node& model = node().at("Node_clone");
    const Table flags = allianceDesRead::new_flag();
    for (int i = 1; i <= flags.size(); ++i) {
      const Ref<Node> cell = model.clone();
      cell->setName("flag_" + std::to_string(i));
      // Emblems fill rows of five from the top. Number 7 has column 6 % 5 = 1 and row 6 / 5 = 1,
      // so it stands at (95, -95), or at (-95, -95) when the layout is mirrored.
      const double x = (i - 1) % kColumns * kCell;
      cell->setPosition(VornDFIsRA() ? -x : x, -((i - 1) / kColumns) * kCell);
      cell->at("Sprite_icon").showFrame(flags[i]["mIcon"].text());
      bindClick(cell->at("Button_select_flag"), [this, i] {
        flagId = i;
        showChoice();
      });
      node().at("Node_flag_list").addChild(cell);
    }
    // Hidden after the loop, so that the clones are taken from a visible model.
    model.setVisible(false);
  }

  // Creates the bar with the ten colours. The player taps a colour, or drags the handle to it.
  void createColours() {
    for (int colour = 1; colour <= kColours; ++colour) {
      Node& swatch = node().at("Image_colour_" + std::to_string(colour));
      swatch.setX(kFirstColourX + (colour - 1) * colourStep());
      swatch.setColor(allianceDesRead::getNewFlagColor(colour));
    }
    node().at("Button_color_select").onTouch(own([this](const Touch& touch) {
      // The drag is measured from where the touch began, so the colour of that moment is needed
      // too. Adding the whole distance to the current colorId would count earlier moves again.
      if (touch.phase == TouchPhase::Began) draggedFrom_ = colorId;
      if (touch.phase == TouchPhase::Ended) VornDPlaySound();
      if (touch.phase != TouchPhase::Moved) return;
      // With a step of 40, a drag of 90 to the right from colour 4 gives floor(2.25) = 2 steps and
      // so colour 6. The clamp holds the handle at the ends of the bar.
      const double steps = std::floor((touch.at.x - touch.begin.x) / colourStep());
      colorId = std::clamp(draggedFrom_ + int(steps), 1, kColours);
      showChoice();
    }));
    Node& bar = node().at("Image_color");
    bar.onTouch(own([this, &bar](const Touch& touch) {
      if (touch.phase != TouchPhase::Ended || !touch.isTap()) return;
      VornDPlaySound();
      // With a step of 40, a tap at x = 130 gives 1 + int(3.25) = 4. A tap on the right edge would
      // give 11, which the clamp turns into 10.
      colorId = std::clamp(1 + int(bar.toNode(touch.at).x / colourStep()), 1, kColours);
      showChoice();
    }));
  }

  // May hit the flag that the alliance already has; the change button is then disabled until
  // something else is chosen.
  void chooseAtRandom() {
    flagId = randomOf(allianceDesRead::new_flag().size());
    colorId = randomOf(kColours);
    showChoice();
    playTimeline(node(), className(), {.isLooped = false});
  }

  void showChoice() {
    Node& preview = node().at("Node_Flag");
    preview.removeAllChildren();
    preview.addChild(allianceDesRead::createFlagNode({flagId, colorId}));
    node().at("Button_color_select").setX(kFirstColourX + (colorId - 1) * colourStep());
    // Cells are recognised by the name that createFlags gave them, so both places must build it
    // alike.
    for (const Ref<Node>& cell : node().at("Node_flag_list").children())
      cell->at("Image_select").setVisible(cell->name() == "flag_" + std::to_string(flagId));
    setComfirmBtnStatus();
  }

  void showPrice() {
    node().at("Node_1").setVisible(!isFree);
    caption_->setVisible(!isFree);
    gold_->setText(thousandsText(allianceDesRead::getAllianceFlagPrice(flagId)));
    const char* frame = isFree ? "zym_common_btn_claim_long.png" : "zym_common_btn_brown_long.png";
    change_->setImages(frame, frame, "zym_common_btn_gray_long.png");
    // A free change has its text on the button itself. Otherwise the title is empty, because
    // caption_ and the price are shown instead.
    change_->setTitle(isFree ? i18n("common_text_049") : "");
  }

  void setComfirmBtnStatus() {
    // Compared with the alliance's present flag, not with the choice at opening, so the button
    // also goes off once the chosen flag is in effect and this runs again.
    const bool isOther = flagId != ofAlliance("flag").integer() || colorId != ownColour();
    change_->setEnabled(canChangeFlag && isOther);
    caption_->setTextColor(canChangeFlag && isOther ? kWhite : kDimmed);
    VornDSetButtonGrayTextColor(*change_, kWhite, kDimmed);
  }

  // The gold check is skipped for a free change. flagId and colorId are read when the player
  // confirms, not when the question is shown.
  void ask() {
    if (!mayChange()) return;
    if (!isFree && !VornDEnoughGold(allianceDesRead::getAllianceFlagPrice(flagId))) return;
    VornDShowMsgBox(
        i18n("alliance_flag_006"), i18n("common_text_204"), i18n("common_text_185"),
        onYes(own([this] { module<allianceSetting>().reqModifyFlag(flagId, colorId); })));
  }

  bool isFree = false, canChangeFlag = false;
  // Both count from 1, like the names of the swatches.
  int colorId = 1, draggedFrom_ = 1;
  Child<Text> cooldown_{this, "Text_change_cd_time"}, caption_{this, "Text_change"};
};
VIEW_OVERLAY(allianceChangeFlagView);

}  // namespace
