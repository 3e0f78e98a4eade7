// How much help a player's request has received from the alliance, for the screens of the springs
// of life.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "app/state/revival/lifeWaterCtrl.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

constexpr int kLifeWater = 811351;

double helpedTroops(const LifeWaterHelp& help);
// Whether the request can't get any more help.
bool isHelpFull(const LifeWaterHelp& help);
double lifeWaterCount();

// Shows a text with highlighted numbers: values that were reached in one colour, limits in another.
void showHelpText(Text& label, std::string_view key, const Table& data);
// Returns the rate as text, such as "4%".
std::string helpPercent(double rate);
void showHelpRate(Text& label, const LifeWaterHelp& help);
void showHelpedTroops(Text& label, const LifeWaterHelp& help);
void showHelpCount(Text& label, const LifeWaterHelp& help);
// Shows how many items a button gives.
void showGiveText(Text& label, int count);
// Shows how many items the player has, and centres the row.
void showOwnLifeWater(Text& label, Node& row, double count);
void openLifeWaterSources();

inline bool isRefused(const Table& reply) {
  return !reply["err"].isNothing() && !(reply["err"] == gErrDef::Err_None);
}
