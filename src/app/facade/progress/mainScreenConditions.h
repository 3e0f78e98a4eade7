// When the buttons of the main screen are visible and unlocked.
#pragma once

#include <string>
#include <string_view>

#include "app/constdef/ids.h"
#include "engine/scene/node.h"

// Whether a condition is met. `conditionData` is {conditionType, condition}: a gMainUiCondition,
// and an id, a level or a list of them.
bool VornDMatchCondition(const Table& conditionData);
// Why a chapter or a building keeps something locked; "" for any other condition.
std::string VornDGetLockTip(const Table& conditionData);

bool VornDCheckUiBottom();  // whether the bar at the bottom is unlocked
// Whether the button is unlocked. If not, tells the player what is missing.
bool VornDCheckMainUiBtnUnlock(std::string_view componentKey);
bool VornDCheckMainUiBtnVisible(std::string_view componentKey);
// Shows the button's picture, layout or figure in its node.
void VornDMainUIEffectNode(std::string_view componentKey, Node& parentNode);
// Points at one of two gift buttons, chosen at random.
void VornDRandomNtqOrFscz();
// Despite its name: whether the activity is listed in the activity centre.
bool VornDCheckActivityHide(ActivityId activityId);
// Returns the list with the running activities added, for the activity centre.
Table VornDAddEventToList(Table eventList, bool isRechagre = false);

bool VornDGetZymMainBottomIsOpen();
bool VornDGetZymActivtyEntranceIsOpen();
bool VornDCheckFirstRechargeNodeVisible();
bool VornDIsAllianceMainShow();

View* gGetMainUi();
