// Gives labels and buttons the standard look of the edition: tabs, counts such as "12/50", titles
// with one coloured value, ranks.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "app/constdef/edition.h"
#include "engine/pictures/sprite.h"
#include "engine/widgets/button.h"

// ---- titles of buttons, by state

// Sets the picture and title colour of a tab's button. The selected tab, which takes no touches,
// has the button's disabled picture; with `isReverse`, the other tabs have theirs.
void VornDSetTapButtonTextColor(Button& button, std::optional<Color> colorEnable = {},
                                std::optional<Color> colorDisable = {}, bool isReverse = false);
void VornDSetButtonGrayTextColor(Button& button, Color colorEnable = {255, 255, 255},
                                 Color colorDisable = {193, 193, 193});
// Colours the title by whether the button is bright, not by whether it takes touches.
void VornDSetButtonGaryColor(Button& button, Color colorEnable = {255, 255, 255},
                             Color colorDisable = {193, 193, 193});

// ---- labels, which these functions switch to markup mode

// For a count such as "12/50": the colour of {member} depends on whether it reaches {total}.
struct CountColors {
  std::string clrEnough = "#58FF16", clrNotEnough = "#FF1919", clrDefault = "#ffffff";
};
void VornDSetLabelProgress(Text& label, const Value& cur, const Value& total, bool disabled = false,
                           std::string_view key = "common_text_155",
                           const std::optional<CountColors>& colorStyle = {});
// Shows a count such as "12/50". In the first edition, the text around {member} is always white,
// whatever `clrDefault` says.
void VornDSetLabelItemCount(Text& label, const Value& cur, const Value& total,
                            std::string_view key = "common_text_155", bool useThousound = false,
                            const CountColors& colors = {});

struct TitleColors {
  std::string clrContent, clrDefault;
};
void VornDSetLabelTitleDesc(Text& label, std::string_view key, std::string_view paramKey,
                            const Value& value, bool disabled = false,
                            const std::optional<TitleColors>& colorStyle = {});
// Shows markup in a plain label, in the second edition only.
void VornDFormatLabelHtmlDisplayZYM(Text& label, std::string_view markup);

struct ValueStyle {
  Color colorSameValue, colorIncrease, colorDecrease;
  std::string increaseIcon, decreaseIcon;
};
// The current edition's colours and arrows.
const ValueStyle& defaultValueStyle();
// Shows a value, with an arrow that tells how it compares to the old one.
void VornDSetStyledValue(Text& labelValue, Sprite* spriteArrow, const Value& oldValue,
                         const Value& newValue, const Value& newValueStr = {},
                         const ValueStyle& colorStyle = defaultValueStyle());

// ---- ranks

// The picture of the medal for a rank: one for each of the first three, a plain one for all others.
std::string rankMedal(int rank, bool isSecondEdition = gzym());

struct RankDisplay {
  bool ishideBg = false;
  bool isFilter = false;           // ranks beyond `maxPlus` are shown as "<maxPlus>+"
  bool notUseSpecailRank = false;  // no medals
  int maxPlus = 100;
};
// Shows a rank in a cell that has the children `text_rank` and `text_icon`. A player without a rank
// has the rank 0, which is shown as "100+".
void VornDSetRankNodeDisplay(const Node& node, int rank, const RankDisplay& how = {});

// Makes the button look disabled; it can still be pressed.
void VornDSetBrightFalse(Button& btn);
// A text with `deputyStr` as its outline, usually the same words in another colour.
Ref<Node> vornDWordArt(const std::string& mainStr, const std::string& deputyStr,
                       std::optional<Size> customSize = {});
