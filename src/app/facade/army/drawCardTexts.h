// Texts of the screen that draws heroes, for labels in markup mode, and the time to the new year of
// 2021 that its view counts down.
#pragma once

#include <string>

#include "engine/base/value.h"

// Free draws left. The second edition takes styles by name (`num`, `__default`), the first a size.
std::string VornDGetDrawCardFreeTimeText(const Value& curr, const Value& total,
                                         double fontSize = 20, const Value& colorStyle = {});
std::string VornDGetDrawCardFreeTimeCountDownText(const Value& timeText, double fontSize = 20);

struct TicketColors {
  std::string clrEnough = "#ffba00", clrNotEnough = "#ff0000", clrDefault = "#afafaf";
};
// The tickets owned for draws of that type.
std::string VornDGetDrawCardItemCountOwnText(int heroDrawType, const TicketColors& colorStyle = {});

// What the button of a draw says; `ifAgain` after one.
std::string VornDGetDrawCardTimesText(int heroDrawType, int times, bool ifAgain = false);
std::string VornDGetTimeText(int times, bool ifAgain = false);

// Seconds until the new year of 2021, below 0 once it has begun.
double VornDGetRemainTimeToNewYear2021();
// Puts the new year 20 seconds from now, for this run, and lets its view open again.
void VornDGetRemainTimeToNewYear2021Debug();
