// What the alliance has given to a player's request, as the screens of the springs tell it.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "app/state/revival/lifeWaterCtrl.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

constexpr int kLifeWater = 811351;

double helpedTroops(const LifeWaterHelp& help);
// Whether nothing more can be given.
bool isHelpFull(const LifeWaterHelp& help);
double lifeWaterCount();

// Shows a text whose named numbers stand out, the first as what was reached and the second as what
// can be.
void showHelpText(Text& label, std::string_view key, const Table& data);
// "4%" of the soldiers.
std::string helpPercent(double rate);
void showHelpRate(Text& label, const LifeWaterHelp& help);
void showHelpedTroops(Text& label, const LifeWaterHelp& help);
void showHelpCount(Text& label, const LifeWaterHelp& help);
// The number on a button that gives items.
void showGiveText(Text& label, int count);
// The items that the player has, in the middle of their row.
void showOwnLifeWater(Text& label, Node& row, double count);
void openLifeWaterSources();

inline bool isRefused(const Table& reply) {
  return !reply["err"].isNothing() && !(reply["err"] == gErrDef::Err_None);
}
