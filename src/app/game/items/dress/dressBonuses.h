// The bonuses of dresses, as texts for the dress screens.
#pragma once

#include <string>
#include <vector>

#include "app/constdef/ids.h"
#include "engine/text/text.h"

// The colours of the lines; the defaults are for a dark background.
struct DressInk {
  std::string_view text = "#FFFFFF", value = "#00BE1E";
};

// Returns a line of markup for each bonus, and for each effect on morale.
std::vector<std::string> dressBonusLines(const Table& bonuses, const Value& morale,
                                         const DressInk& ink = {});
std::vector<std::string> wornBonusLines(DressId dressId, const DressInk& ink = {});
std::vector<std::string> ownedBonusLines(DressId dressId, const DressInk& ink = {});

// Returns one dress for each of the castle's looks that the player has, even if they have the look
// for several durations. The default look and dresses that are still items in the bag aren't
// included.
std::vector<int> ownedCastles();

// Returns the height of a panel with that number of lines.
double dressBonusHeight(int lines);

// How `makeDressBonuses` copies a panel and fills it with a title and lines. If there are no lines,
// the panel says that there is no bonus.
struct DressBonusPanel {
  const Node& panel;  // holds Text_useAttribute between sprint_left and sprint_right
  const Text& line;
  double height;
  double width = 540;  // the width of a line
  double firstLine = 40;
  double step = 30;
  std::string_view ink = "#FFFFFF";
};
Ref<Node> makeDressBonuses(const DressBonusPanel& how, const std::string& title,
                           const std::vector<std::string>& lines);
