// The elite palace: how many elite soldiers the player has, and may have.
#pragma once

namespace elitePalaceAPI {
double getEliteSoldierCount();
double getEliteSoldierLimit();
}  // namespace elitePalaceAPI
