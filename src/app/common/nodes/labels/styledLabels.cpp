/*
 * Colours labels and buttons by the state or value they show, and fills rank displays and outlined
 * titles. Counts and descriptions go through i18n_html, which gets the values together with a
 * style for each, and the resulting markup is shown by showMarkup. Many of the default colours and
 * pictures come in two sets, and gzym() decides which one is used. The functions keep no state
 * about a node, so they have to be called again when the value or the button's state changes.
 */
#include "app/common/nodes/labels/styledLabels.h"

#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/gameConstantVarDef.h"

namespace {

// Shows markup in the label, whose own colours become white so that the markup's colours show
// unchanged.
void showMarkup(Text& label, std::string_view markup) {
  label.setColor({255, 255, 255});
  label.setTextColor({255, 255, 255});
  label.setMarkup(true);
  label.setText(markup);
}

// Only the current count can have a colour of its own. The rest, including the total, takes
// `restColor`, and so does the count if `curColor` isn't a text.
void showCount(Text& label, std::string_view key, const Value& cur, const Value& total,
               const Value& curColor, std::string_view restColor) {
  Table styles{{"__default", inColor(restColor)}};
  if (curColor.isText()) styles.set("member", inColor(curColor.view()));
  showMarkup(label, i18n_html(key, {{"member", cur}, {"total", total}}, styles));
}

}  // namespace

void VornDSetTapButtonTextColor(Button& button, std::optional<Color> colorEnable,
                                std::optional<Color> colorDisable, bool isReverse) {
  Color enabled = colorEnable.value_or(gzym() ? Color{167, 147, 126} : Color{166, 160, 143});
  Color disabled = colorDisable.value_or(gzym() ? Color{40, 12, 4} : Color{255, 253, 231});
  // The button is bright when it can be touched, or with `isReverse` when it can't. The title's
  // colour follows the touch state alone, so `isReverse` doesn't affect it.
  button.setBright(button.isTouchEnabled() != isReverse);
  button.setTitleColor(button.isTouchEnabled() ? enabled : disabled);
}

void VornDSetButtonGrayTextColor(Button& button, Color colorEnable, Color colorDisable) {
  button.setTitleColor(button.isTouchEnabled() ? colorEnable : colorDisable);
}

void VornDSetButtonGaryColor(Button& button, Color colorEnable, Color colorDisable) {
  // Goes by the brightness and not by the touch state, so setBright has to be called before this.
  button.setTitleColor(button.isBright() ? colorEnable : colorDisable);
}

void VornDSetLabelProgress(Text& label, const Value& cur, const Value& total, bool disabled,
                           std::string_view key, const std::optional<CountColors>& colorStyle) {
  CountColors colors = colorStyle.value_or(gzym() ? CountColors{"#006401", "#BF1402", "#000000"}
                                                  : CountColors{"#f63f3f", "#62e345", "#afafaf"});
  // Reaching the total is enough: 5 of 5 takes `clrEnough`, 4 of 5 `clrNotEnough`. When disabled,
  // the choice is dropped and the whole text has the default colour.
  const std::string& color = cur.num() >= total.num() ? colors.clrEnough : colors.clrNotEnough;
  showCount(label, key, cur, total, disabled ? Value() : Value(color), colors.clrDefault);
}

void VornDSetLabelItemCount(Text& label, const Value& cur, const Value& total, std::string_view key,
                            bool useThousound, const CountColors& colors) {
  const std::string& color = cur.num() >= total.num() ? colors.clrEnough : colors.clrNotEnough;
  // The thousands format affects only what is shown; the comparison above uses the numbers
  // themselves.
  showCount(label, key, useThousound ? Value(thousandsText(cur)) : cur,
            useThousound ? Value(thousandsText(total)) : total, color,
            gzym() ? colors.clrDefault : "#ffffff");
}

void VornDSetLabelTitleDesc(Text& label, std::string_view key, std::string_view paramKey,
                            const Value& value, bool disabled,
                            const std::optional<TitleColors>& colorStyle) {
  TitleColors colors = colorStyle.value_or(gzym() ? TitleColors{"#633F2B", "#000000"}
                                                  : TitleColors{"#ffeebb", "#afafaf"});
  Table styles{{"__default", inColor(colors.clrDefault)}};
  // `paramKey` names both the value and its style, so the two have to match. Without a style of
  // its own, a disabled value is shown in the default colour.
  if (!disabled) styles.set(paramKey, inColor(colors.clrContent));
  Table data;
  data.set(paramKey, value);
  showMarkup(label, i18n_html(key, data, styles));
}

void VornDFormatLabelHtmlDisplayZYM(Text& label, std::string_view markup) {
  if (gzym()) showMarkup(label, markup);
}

// Both styles are built once and live until the program ends, so the reference stays valid. The
// choice between them is made at each call.
const ValueStyle& defaultValueStyle() {
  static const ValueStyle first{{255, 255, 255},
                                {98, 227, 69},
                                {246, 63, 63},
                                "common_arrow_up.png",
                                "common_arrow_down.png"};
  static const ValueStyle second{
      {0, 0, 0}, {0, 100, 1}, {191, 20, 2}, "zym_common_arrow_up.png", "zym_common_arrow_down.png"};
  return gzym() ? second : first;
}

void VornDSetStyledValue(Text& labelValue, Sprite* spriteArrow, const Value& oldValue,
                         const Value& newValue, const Value& newValueStr,
                         const ValueStyle& colorStyle) {
  // `newValueStr` replaces only the shown text; the colour and arrow depend on the two numbers.
  labelValue.setText((newValueStr.isNothing() ? newValue : newValueStr).text());
  // Without an old value there is no change, so the label gets the neutral colour and the arrow is
  // hidden. From 10 to 12 the change is 2, which gives the colour and icon for an increase.
  double change = oldValue.isNothing() ? 0 : newValue.num() - oldValue.num();
  labelValue.setTextColor(change > 0   ? colorStyle.colorIncrease
                          : change < 0 ? colorStyle.colorDecrease
                                       : colorStyle.colorSameValue);
  if (!spriteArrow) return;
  spriteArrow->setVisible(change != 0);
  if (change != 0)
    spriteArrow->setFrame(change > 0 ? colorStyle.increaseIcon : colorStyle.decreaseIcon);
}

std::string rankMedal(int rank, bool isSecondEdition) {
  const bool isTop = rank >= 1 && rank <= RANK_TOP_SPECIAL;
  if (isSecondEdition)
    return "zym_common_icon_phb_mc" + (isTop ? std::to_string(rank) : "pu") + ".png";
  // The pictures for top ranks start at 6, so rank 1 gives "common_alliance_icon06.png"; a rank
  // outside the top gives number 9.
  return "common_alliance_icon0" + std::to_string(isTop ? rank + 5 : 9) + ".png";
}

void VornDSetRankNodeDisplay(const Node& node, int rank, const RankDisplay& how) {
  Text* text = dynamic_cast<Text*>(VornDGetChildByName(&node, "text_rank"));
  Sprite* icon = dynamic_cast<Sprite*>(VornDGetChildByName(&node, "text_icon"));
  // A missing child and a child of another type both end up as null here, and then nothing is
  // changed.
  if (!text || !icon) return;
  // A rank of zero or less gets no medal, nor does a top rank with `notUseSpecailRank`, which is
  // shown as a number instead.
  bool hasMedal = rank > 0 && rank <= RANK_TOP_SPECIAL && !how.notUseSpecailRank;
  icon->setVisible(hasMedal || !how.ishideBg);
  // Zero selects the picture for ranks without a medal.
  icon->setFrame(rankMedal(hasMedal ? rank : 0));
  // The order matters: a medal replaces the number, and ranks of zero or less are caught before
  // the limit. With `isFilter` and a `maxPlus` of 50, rank 50 shows "50" and rank 51 shows "50+".
  if (hasMedal)
    text->setText("");
  else if (rank <= 0)
    text->setText("100+");
  else if (rank > how.maxPlus && how.isFilter)
    text->setText(std::to_string(how.maxPlus) + "+");
  else
    text->setText(std::to_string(rank));
}

void VornDSetBrightFalse(Button& btn) {
  btn.setBright(false);
  if (gzym()) btn.setTitleColor({200, 200, 200});
}

// Makes an outlined text from five labels: `mainStr` in front and four copies of `deputyStr`
// behind it. The outline only matches if both strings have the same letters in the same size,
// differing in colour.
Ref<Node> vornDWordArt(const std::string& mainStr, const std::string& deputyStr,
                       std::optional<Size> customSize) {
  Ref<Node> art = make<Node>();
  // The labels share their anchor and area, so that they wrap alike and differ only by the given
  // shift.
  auto add = [&](const std::string& text, Point at, int z) {
    Text* label = art->add(make<Text>(), z);
    label->setMarkup(true);
    label->setFontSize(24);
    label->setTextColor({});
    label->setAnchor(0, 1);
    if (customSize) label->setTextArea(*customSize);
    label->setText(text);
    label->setPosition(at);
  };
  add(mainStr, {0, 0}, 1);
  // The copies are shifted by 2 points to the left, right, top and bottom, and their lower z order
  // keeps them behind the main text.
  for (Point at : {Point{-2, 0}, {2, 0}, {0, 2}, {0, -2}}) add(deputyStr, at, 0);
  return art;
}
