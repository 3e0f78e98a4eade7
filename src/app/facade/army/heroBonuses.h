// What the player's bonuses add to the values of heroes.
#pragma once

// Both return the value with the bonuses applied, or unchanged for an unknown gHeroType.
double VorndCalHeroAttr4ConversionAttr(double baseValue, int heroType);
double VorndCalHeroAwakenSkill4ConversionAttr(double baseValue, int heroType);
