/*
 * Fills one row with an icon, a description, a value and an optional added value, and lays these
 * out for left-to-right or mirrored languages. initData() keeps a copy of the row with the
 * building's id in it, so that a later tap on the help button can pick its text from the same
 * data. showPlus() has to run before the alignment, since the labels are aligned only if it left
 * the added value visible.
 */
#include "app/game/city/buildings/buildInfoSingle.h"

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/city/buildDef.h"
#include "app/state/items/resDesRead.h"

VIEW_CLASS(buildInfoSingle);
VIEW_SAMPLE(buildInfoSingle, [] {
  return Args{Table{{"title", 1002}, {"value", 5400}, {"plusValue", 300}, {"moreInfoType", 4}},
              BUILDID::MARKET};
});

namespace {

constexpr int kResource = 4;  // the `moreInfoType` of a row whose title is a resource's id
constexpr double kGap = 10, kRightEnd = 534;
constexpr Color kMore{0, 190, 30}, kLess{255, 0, 0};

// The building alone picks the text, except in the elite palace, whose rows differ by `key`; other
// buildings share the last text.
const char* helpOf(int bid, const Value& key) {
  switch (bid) {
    case BUILDID::HOSTPITAL:
      return "common_text_749";
    case BUILDID::MILITARY_TENT:
      return "common_text_750";
    case BUILDID::MARKET:
      return "common_text_751";
    case BUILDID::ELITE_PALACE:
      return key == "ElitePointLimit" ? "common_text_3294" : "common_text_3295";
  }
  return "common_text_752";
}

}  // namespace

void buildInfoSingle::initData(const Table& row, BuildingId bid) {
  row_ = row;
  row_.set("bid", bid);
  const bool isResource = row["moreInfoType"] == kResource, hasValue = !row["value"].isNothing();
  value_->setText(row["value"].text());
  // A row without a value gives its room to the description: 480 wide instead of 285.
  des_->setFit({hasValue ? 285.0 : 480.0, 40});
  des_->setText(isResource ? resDesRead::getName(row["title"]) : row["title"].text());
  icon_->setFrame(isResource                     ? resDesRead::getIcon(row["title"])
                  : bid == BUILDID::WISHING_WELL ? "5003.png"
                                                 : "icon_building_research.png");
  icon_->setScale(50 / icon_->height());
  showPlus(row["plusValue"]);
  const bool isRA = VornDFIsRA();
  if (plus_->isVisible())
    VornDAlignNodeArrayOnLimitX({value_.get(), plus_.get()}, isRA, {kGap}, !isRA,
                                isRA ? 0 : kRightEnd);
  help_->setVisible(row["infoDesType"] == 1);
  if (help_->isVisible()) VornDAlignNodeArray({plus_.get(), help_.get()}, isRA, {kGap});
  bindClick(*help_, own([this] { help(); }));
}

// Numbers get a sign and a colour: 300 becomes "+300" in green, 0 also counts as a gain, and
// negative ones turn red. Text is shown unchanged in green.
void buildInfoSingle::showPlus(const Value& plusValue) {
  plus_->setVisible(!plusValue.isNothing());
  if (!plusValue.isNumber()) {
    plus_->setText(plusValue.text());
    return plus_->setTextColor(kMore);
  }
  const bool isMore = plusValue.num() >= 0;
  plus_->setText((isMore ? "+" : "") + thousandsText(plusValue));
  plus_->setTextColor(isMore ? kMore : kLess);
}

std::optional<double> buildInfoSingle::getPlusX() const {
  return plus_->isVisible() ? std::optional(plus_->x()) : std::nullopt;
}

// Moves the label that shows the added value, and the help button beside it.
void buildInfoSingle::setPlusX(double x) {
  // Runs before the label moves, because the shift is measured from its old place: with the label
  // at 400 and `x` 380, the button moves 20 to the left.
  if (plus_->isVisible()) help_->setX(help_->x() + x - plus_->x());
  plus_->setX(x);
}

void buildInfoSingle::help() const {
  VornDShowHelpMsgTip(i18n(helpOf(row_["bid"].integer(), row_["key"])));
}
