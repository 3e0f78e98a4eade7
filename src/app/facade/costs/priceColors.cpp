/*
 * Gives payable, short and grayed prices their text colour and outline, and grays the buttons
 * around them. The functions for gold ask `VornDEnoughGold` themselves; the others are told the
 * result.
 */
#include "app/facade/costs/priceColors.h"

#include "app/common/effects/grayNodes.h"
#include "app/facade/costs/costChecks.h"

namespace {

constexpr Color kWhite{255, 255, 255};
constexpr Color kDarkOutline{43, 24, 12}, kLightOutline{255, 230, 208};
constexpr double kOutlineWidth = 2;

}  // namespace

void outlinePrice(Text& label, bool isEnough) {
  label.setOutline(isEnough ? kDarkOutline : kLightOutline, kOutlineWidth);
}

void showPriceEnough(Text& label, bool isEnough) {
  label.setTextColor(isEnough ? kGoldEnough : kGoldShort);
  outlinePrice(label, isEnough);
}

void VornDSetGoldTextColor(Text* label, double gold, bool isGray) {
  if (!label) return;
  // Passing true keeps the check silent, since colouring a price mustn't open a dialog. A gray
  // price skips the check and gets the dark outline; its text colour is replaced afterwards, so
  // this call must come first.
  showPriceEnough(*label, isGray || VornDEnoughGold(gold, true));
  if (isGray) label->setTextColor(kGoldGray);
}

void VornDSetGoldBtnColor(Text* goldLabel, Node* goldIcon, Text* label, double gold, Button* btn,
                          bool isGray) {
  VornDSetGoldTextColor(goldLabel, gold, isGray);
  VornDSetNodeGray(goldIcon, isGray);
  if (label) {
    label->setColor(kWhite);
    label->setTextColor(isGray ? kGoldGray : kWhite);
  }
  if (btn) btn->setBright(!isGray);
}

void gSetBtnColor(Button& btn, bool isGray) {
  VornDSetNodeGray(&btn, isGray);
  btn.setTitleColor(isGray ? kGoldGray : kWhite);
}
