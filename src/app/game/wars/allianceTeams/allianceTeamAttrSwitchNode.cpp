/*
 * Lights up a group of buttons so that the chosen one stands out, and reports each click.
 * `switchGroup` finds the buttons by name and passes them to a new node, whose `clickCustom`
 * restyles the whole group before it calls the handler. The handler must be set before the first
 * click, because it is called without a check.
 */
#include "app/game/wars/allianceTeams/allianceTeamAttrSwitchNode.h"

#include "app/common/nodes/labels/buttonText.h"
#include "app/common/services/sound.h"
#include "app/constdef/edition.h"

VIEW_CLASS(allianceTeamAttrSwitchNode);

namespace {

constexpr Color kTitle{222, 212, 204}, kChosenTitle{44, 19, 0};

}  // namespace

void allianceTeamAttrSwitchNode::initData(std::vector<Button*> buttons) {
  buttons_ = std::move(buttons);
  for (int i = 0; i < int(buttons_.size()); ++i)
    buttons_[i]->onClick(own([this, i] { clickCustom(i + 1); }));
}

void allianceTeamAttrSwitchNode::clickCustom(int index) {
  if (!std::exchange(isFirstClick_, false)) VornDPlaySound();
  // `at` throws if `index` is 0 or larger than the group.
  Button* clicked = buttons_.at(index - 1);
  for (Button* button : buttons_) setBtnState(button, button != clicked);
  clicked_(*clicked);
}

void allianceTeamAttrSwitchNode::setBtnState(Button* button, bool isBright) {
  if (!button) return;
  button->setBright(isBright);
  if (gzym()) button->setTitleColor(isBright ? kTitle : kChosenTitle);
}

Handle<allianceTeamAttrSwitchNode> switchGroup(Node& parent, const std::string& prefix, int first,
                                               const std::vector<std::string>& titles,
                                               Fn<void(int number)> chosen) {
  std::vector<Button*> buttons;
  for (int i = 0; i < int(titles.size()); ++i) {
    Button& button = parent.at<Button>(prefix + std::to_string(first + i));
    button.setTag(first + i);
    button.setTitle(titles[i]);
    VornDAutoSizeButtonTextScale(&button, 0.9, 0.8);
    buttons.push_back(&button);
  }
  auto group = createView<allianceTeamAttrSwitchNode>(&parent);
  group->initData(std::move(buttons));
  // Reports the tag, not the place in the group: with `first` 3, the second button reports 4.
  group->setClickedHandle([chosen](Button& button) { chosen(button.tag()); });
  return group;
}
