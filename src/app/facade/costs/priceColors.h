// Colours prices by whether the player can pay them.
#pragma once

#include "engine/text/text.h"
#include "engine/widgets/button.h"

inline constexpr Color kGoldEnough{255, 230, 100}, kGoldShort{135, 0, 0}, kGoldGray{200, 200, 200};

// Outlines a price so that it stays readable on any background.
void outlinePrice(Text& label, bool isEnough);
void showPriceEnough(Text& label, bool isEnough);
void VornDSetGoldTextColor(Text* label, double gold, bool isGray = false);
// Colours a button and the price on it. Missing parts may be null.
void VornDSetGoldBtnColor(Text* goldLabel, Node* goldIcon, Text* label, double gold, Button* btn,
                          bool isGray = false);
void gSetBtnColor(Button& btn, bool isGray);
