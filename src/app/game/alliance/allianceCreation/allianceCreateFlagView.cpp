/*
 * Lets the player compose a flag from an emblem and a colour, by tapping, dragging or at random.
 * Each choice goes through onSelectFlag or refreshColorNode, which store the id and update the
 * controls, the large flag and the small one. Both write to figure_, so initData must create the
 * large flag before it calls them. The choice reaches the caller only in onConfirm, through the
 * handler passed to initData.
 */
#include "app/game/alliance/allianceCreation/allianceCreateFlagView.h"

#include <algorithm>
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/services/sound.h"
#include "app/state/alliance/allianceDesRead.h"
#include "engine/layout/timeline.h"
#include "engine/system/digest.h"

VIEW_CLASS(allianceCreateFlagView, .height = 960);
VIEW_SAMPLE(allianceCreateFlagView, [] { return Args{Table{{"flagId", 3}, {"colorId", 7}}}; });

namespace {

constexpr int kColumns = 5;
constexpr double kCell = 95;
constexpr double kFirstKnobX = -218;
constexpr double kSmallFlagScale = 0.16;

// Ids below 10 get a leading zero: "l_" with 3 gives "l_03", and with 12 "l_12".
std::string attachment(const char* prefix, int id) {
  return prefix + std::string(id < 10 ? "0" : "") + std::to_string(id);
}

}  // namespace

void allianceCreateFlagView::ctor(const Args&) {
  showTitle(*this, i18n("common_text_208"));
  // Serves only as the pattern for the emblem cells; each clone is made visible again in
  // addEmblems.
  template_->setVisible(false);
  knob_->onTouch([this](const Touch& touch) { onColorSelect(touch); });
  bar_->onTouch([this](const Touch& touch) { onBarTouched(touch); });
  bindClick(node().at("Button_random"), [this] { onRandomFlag(); });
  bindClick(node().at("Button_confirm"), [this] { onConfirm(); });
}

// Closes when an alliance has admitted the player, because the form that asked for the flag closes
// too.
void allianceCreateFlagView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIANCE_JOIN_FRESH", [this](const Table&) { closePanel(); });
}

void allianceCreateFlagView::initData(const Args& args) {
  FlagChoice choice = args[0];
  flagId_ = choice.flagId();
  colorId_ = choice.colorId();
  comfirmHandle_ = choice.comfirmHandle();
  addEmblems();
  // Without this, a second initData would put another flag on top of the first.
  flag_->removeAllChildren();
  Node* flag = flag_->add(allianceDesRead::createFlagNode({flagId_, colorId_}));
  figure_ = dynamic_cast<AllianceFlagFigure*>(flag->find("spineFlag"));
  onSelectFlag(flagId_);
  refreshColorNode(colorId_);
}

// ---- the emblem

void allianceCreateFlagView::addEmblems() {
  emblems_->removeAllChildren();
  // The cell it pointed to has just been removed, and onSelectFlag would otherwise still try to
  // unmark it.
  selected_ = nullptr;
  Table flags = allianceDesRead::new_flag();
  for (int i = 0; i < flags.size(); ++i) {
    Ref<Node> cell = template_->clone();
    double x = i % kColumns * kCell;
    cell->setVisible(true);
    // The tag is the emblem's id, counted from 1, by which onSelectFlag finds the cell.
    cell->setTag(i + 1);
    // The eighth emblem has i = 7, so it stands in column 2 of row 1, at (190, -95), or at (-190,
    // -95) when mirrored.
    cell->setPosition(VornDFIsRA() ? -x : x, -(i / kColumns) * kCell);
    cell->at("Image_icon").showFrame(flags[i + 1]["mIcon"].view());
    cell->at("Image_selected").setVisible(false);
    bindClick(cell->at("Button_emblem"), [this, id = i + 1] {
      if (id != flagId_) onSelectFlag(id);
    });
    emblems_->addChild(cell);
  }
}

void allianceCreateFlagView::onSelectFlag(int flagId) {
  flagId_ = flagId;
  if (Node* cell = emblems_->childByTag(flagId)) {
    if (selected_) selected_->at("Image_selected").setVisible(false);
    selected_ = cell;
    cell->at("Image_selected").setVisible(true);
  }
  figure_->setAttachment("logo", attachment("l_", flagId));
  refreshFlag2();
}

// ---- the colour

void allianceCreateFlagView::refreshColorNode(int colorId) {
  colorId_ = colorId;
  // Colour 1 is at kFirstKnobX, and colour 3 two steps to the right of it.
  knob_->setX(kFirstKnobX + (colorId - 1) * stepWidth());
  swatch_->setColor(allianceDesRead::getNewFlagColor(colorId));
  figure_->setAttachment("flag", attachment("f_", colorId));
  refreshFlag2();
}

// Changes the colour while the finger drags along the bar. The steps are rounded down, so any
// movement to the left changes the colour at once, but only a whole step to the right does.
void allianceCreateFlagView::onColorSelect(const Touch& touch) {
  // Each movement is measured from where the touch began, so the steps must be added to the colour
  // of that moment. Added to the current colour, they would be counted again with every movement.
  if (touch.phase == TouchPhase::Began) colorAtBegin_ = colorId_;
  if (touch.phase == TouchPhase::Ended) VornDPlaySound();
  if (touch.phase != TouchPhase::Moved) return;
  // With a step width of 30, moving by -1 gives -1, by 29 gives 0 and by 30 gives 1.
  int steps = int(std::floor((touch.at.x - touch.begin.x) / stepWidth()));
  refreshColorNode(std::clamp(colorAtBegin_ + steps, 1, kFlagChoices));
}

void allianceCreateFlagView::onBarTouched(const Touch& touch) {
  // A drag that ends on the bar is ignored; only a tap jumps to a colour.
  if (touch.phase != TouchPhase::Ended || !touch.isTap()) return;
  VornDPlaySound();
  // With a step width of 30, a tap at 65 gives 1 + 2 = 3. The clamp below keeps taps at the edges
  // within the valid colours.
  const int colour = 1 + int(bar_->toNode(touch.at).x / stepWidth());
  refreshColorNode(std::clamp(colour, 1, kFlagChoices));
}

// ---- shape and colour

void allianceCreateFlagView::refreshFlag2() {
  // The small flag takes its emblem and colour when it is created, so each change replaces it.
  flag2_->removeAllChildren();
  Node* flag = flag2_->add(allianceDesRead::createNewFlag({flagId_, colorId_}));
  flag->setScale(kSmallFlagScale);
}

void allianceCreateFlagView::onRandomFlag() {
  // Uses the same methods as a choice by hand, so the marked emblem, the knob and both flags
  // follow.
  onSelectFlag(int(Random::whole(1, kFlagChoices)));
  refreshColorNode(int(Random::whole(1, kFlagChoices)));
  playTimeline(node(), className(), {.isLooped = false});
}

void allianceCreateFlagView::onConfirm() {
  // Called before closing, because the handler and the chosen ids belong to this panel.
  comfirmHandle_({flagId_, colorId_});
  closePanel();
}
