#include "app/facade/costs/priceColors.h"

#include "app/common/effects/grayNodes.h"
#include "app/facade/costs/costChecks.h"

namespace {

constexpr Color kWhite{255, 255, 255};

}  // namespace

void VornDSetGoldTextColor(Text* label, double gold, bool isGray) {
  if (!label) return;
  label->setTextColor(isGray ? kGoldGray : VornDEnoughGold(gold, true) ? kGoldEnough : kGoldShort);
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
