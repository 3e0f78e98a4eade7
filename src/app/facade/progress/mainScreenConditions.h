// When the buttons of the main screen show and open.
#pragma once

#include <string>
#include <string_view>

#include "app/constdef/ids.h"
#include "engine/scene/node.h"

// {conditionType, condition}: a gMainUiCondition, and an id, a level or a list of such.
bool VornDMatchCondition(const Table& conditionData);
// Why a chapter or a building keeps something locked; "" for any other condition.
std::string VornDGetLockTip(const Table& conditionData);

bool VornDCheckUiBottom();  // the bar at the bottom
// Tells the player what is missing when the button is locked.
bool VornDCheckMainUiBtnUnlock(std::string_view componentKey);
bool VornDCheckMainUiBtnVisible(std::string_view componentKey);
// Shows the button's picture, layout or figure in its node.
void VornDMainUIEffectNode(std::string_view componentKey, Node& parentNode);
// Points at one of two gift buttons, by chance.
void VornDRandomNtqOrFscz();
// In spite of its name: whether the activity is in the activity centre's list.
bool VornDCheckActivityHide(ActivityId activityId);

bool VornDGetZymMainBottomIsOpen();
bool VornDGetZymActivtyEntranceIsOpen();
bool VornDCheckFirstRechargeNodeVisible();
bool VornDIsAllianceMainShow();

View* gGetMainUi();
