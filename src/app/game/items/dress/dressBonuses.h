// What dresses add, as their screens list it.
#pragma once

#include <string>
#include <vector>

#include "app/constdef/ids.h"
#include "engine/text/text.h"

// Colours of the lines, on dark ground at first.
struct DressInk {
  std::string_view text = "#FFFFFF", value = "#00BE1E";
};

// A line of markup for each bonus, and for each effect on morale.
std::vector<std::string> dressBonusLines(const Table& bonuses, const Value& morale,
                                         const DressInk& ink = {});
std::vector<std::string> wornBonusLines(DressId dressId, const DressInk& ink = {});
std::vector<std::string> ownedBonusLines(DressId dressId, const DressInk& ink = {});

// A dress of each castle look that the player owns, however many lengths of time he has of it;
// without the default one and those that lie in his bag.
std::vector<int> ownedCastles();

// How high a panel with so many lines is.
double dressBonusHeight(int lines);

// A copy of the panel with a title and those lines, 30 points apart; without any it says that there
// is no bonus.
struct DressBonusPanel {
  const Node& panel;  // holds Text_useAttribute between sprint_left and sprint_right
  const Text& line;
  double height;
  double width = 540;  // of a line
  double firstLine = 40;
  double step = 30;
  std::string_view ink = "#FFFFFF";
};
Ref<Node> makeDressBonuses(const DressBonusPanel& how, const std::string& title,
                           const std::vector<std::string>& lines);
