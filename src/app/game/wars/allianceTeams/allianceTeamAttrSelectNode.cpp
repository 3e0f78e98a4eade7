/*
 * Runs a folding list from which the player picks an army type. A tap on an option closes the list
 * and goes through choose, which updates the text and the buttons and then calls clicked_.
 * initData takes the same path, so clicked_ also hears of a type that was set from outside. Type 0
 * stands for no choice and has a text of its own.
 */
#include "app/game/wars/allianceTeams/allianceTeamAttrSelectNode.h"

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/game/wars/allianceTeams/allianceTeamAttrSwitchNode.h"
#include "app/game/wars/allianceTeams/teamTexts.h"

VIEW_CLASS(allianceTeamAttrSelectNode);

namespace {

constexpr double kFoldSeconds = 0.2, kTitleGap = 5;

}  // namespace

void allianceTeamAttrSelectNode::ctor(const Args&) {
  VornDToCenter(&node().at("Node_center_army_title"), kTitleGap, VornDFIsRA(), true);
  const Node& bar = node().at("Panel_top");
  Node& list = node().at("Panel_options");
  // Puts the list at the middle of the bar, which extends to the other side in a mirrored layout:
  // a bar at x = 0, 200 wide, gives 100 or -100.
  list.setX(bar.x() + bar.width() / 2 * (VornDFIsRA() ? -1 : 1));
  options_ = createView<foldingPanel>(&list, {kFoldSeconds});
  bindClick(*toggle_, [this] { options_->getIsShowing() ? hidePanel() : showPanel(); });
  for (const std::string& name : teamTexts::allArmies()) {
    const int type = int(buttons_.size()) + 1;
    Button& button = list.at<Button>("Button_option_" + std::to_string(type));
    button.setTitle(name);
    VornDAutoSizeButtonTextScale(&button, 0.9, 0.8);
    bindClick(button, [this, type] {
      hidePanel();
      choose(type);
    });
    buttons_.push_back(&button);
  }
}

void allianceTeamAttrSelectNode::initData(int armyType) {
  hidePanel();
  options_->resetPanel();
  choose(armyType);
}

void allianceTeamAttrSelectNode::choose(int armyType) {
  curSelectedArmyType_ = armyType;
  chosen_->setText(armyType ? teamTexts::army(armyType) : i18n("common_text_286"));
  // The flag is true for the options that are not chosen. Type 0 equals no i + 1, so it marks
  // none.
  for (int i = 0; i < int(buttons_.size()); ++i)
    allianceTeamAttrSwitchNode::setBtnState(buttons_[i], i + 1 != armyType);
  clicked_(armyType);
}

void allianceTeamAttrSelectNode::hidePanel() {
  toggle_->setScaleY(-1);
  options_->hidePanel();
}

void allianceTeamAttrSelectNode::showPanel() {
  toggle_->setScaleY(1);
  options_->showPanel();
}
