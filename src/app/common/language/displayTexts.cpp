/*
 * Small helpers that turn values into what a label shows, such as numerals, percentages, JSON
 * text, colours and a bold style, and one that builds a centred label. None of them calls another
 * or keeps state.
 */
#include "app/common/language/displayTexts.h"

#include "app/common/language/markupText.h"
#include "engine/system/json.h"
#include "engine/system/native.h"

// Works from the largest symbol down, with pairs such as CM ahead of D, so 1994 gives M, CM, XC
// and IV. Zero and negative numbers give an empty text.
std::string VornDSwitchRomanMumerals(int number) {
  struct Symbol {
    int value;
    const char* text;
  };
  static constexpr Symbol kSymbols[] = {
      {1000, "M"}, {900, "CM"}, {500, "D"}, {400, "CD"}, {100, "C"}, {90, "XC"}, {50, "L"},
      {40, "XL"},  {10, "X"},   {9, "IX"},  {5, "V"},    {4, "IV"},  {1, "I"}};
  std::string numeral;
  for (const Symbol& symbol : kSymbols)
    for (; number >= symbol.value; number -= symbol.value) numeral += symbol.text;
  return numeral;
}

std::string VornDAddPercentSign(const Value& value) { return value.text() + "%"; }

Table VornDWrapBoldFontStyle(Table style) {
  if (Native::current().platform() == "android") {
    style.set("bold", 1);
  } else {
    style.set("face", "NotoSerif-Bold");
  }
  return style;
}

Color gHex2Color(std::string_view hex) { return VornDHtmlColor2RGB(hex); }
std::string gTable2str(const Value& tab) { return json::write(tab); }

Ref<Text> VornDCreateText(const std::string& msg, Size size) {
  auto label = make<Text>(msg, 20);
  label->setAnchor(0.5, 0.5);
  label->setAlign(Align::Center);
  label->setVerticalAlign(VerticalAlign::Center);
  label->setTextArea(size);
  label->setSize(size);
  return label;
}
