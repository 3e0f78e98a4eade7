// Texts of the hero draw screen, for labels in markup mode, and the time left until New Year 2021
// for the view that counts it down.
#pragma once

#include <string>

#include "engine/base/value.h"

// Says how many free draws are left. Only the first edition uses `fontSize`, and only the second
// uses `colorStyle`: styles by name (`num`, `__default`).
std::string VornDGetDrawCardFreeTimeText(const Value& curr, const Value& total,
                                         double fontSize = 20, const Value& colorStyle = {});
std::string VornDGetDrawCardFreeTimeCountDownText(const Value& timeText, double fontSize = 20);

struct TicketColors {
  std::string clrEnough = "#ffba00", clrNotEnough = "#ff0000", clrDefault = "#afafaf";
};
// The number of tickets that the player has for draws of that type.
std::string VornDGetDrawCardItemCountOwnText(int heroDrawType, const TicketColors& colorStyle = {});

// The caption of a draw button; with `ifAgain`, the caption of the button that is shown after a
// draw.
std::string VornDGetDrawCardTimesText(int heroDrawType, int times, bool ifAgain = false);
std::string VornDGetTimeText(int times, bool ifAgain = false);

// Seconds until New Year 2021; negative afterwards.
double VornDGetRemainTimeToNewYear2021();
// Moves New Year 2021 to 20 seconds from now, until the client exits, and lets its view open again.
void VornDGetRemainTimeToNewYear2021Debug();
