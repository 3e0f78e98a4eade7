// Prices in the colours that tell whether the player can pay them.
#pragma once

#include "engine/text/text.h"
#include "engine/widgets/button.h"

inline constexpr Color kGoldEnough{255, 230, 100}, kGoldShort{135, 0, 0}, kGoldGray{200, 200, 200};

// Around a price in the colour of enough or too little: keeps it readable on any ground.
void outlinePrice(Text& label, bool isEnough);
void showPriceEnough(Text& label, bool isEnough);
void VornDSetGoldTextColor(Text* label, double gold, bool isGray = false);
// The same for a button with a price; parts may be missing.
void VornDSetGoldBtnColor(Text* goldLabel, Node* goldIcon, Text* label, double gold, Button* btn,
                          bool isGray = false);
void gSetBtnColor(Button& btn, bool isGray);
