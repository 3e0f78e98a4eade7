/*
 * Builds the texts of the draw screen by choosing a language key and filling in a count, a time or
 * a ticket name. Texts about free draws go through freeText, which colours one value in a way that
 * depends on the edition. Button captions go through caption, which chooses between the wording
 * for one draw and for several. The New Year functions share debugNewYear, which replaces the real
 * date once it is set.
 */
#include "app/facade/army/drawCardTexts.h"

#include <optional>

#include "app/common/device/settings.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/constdef/edition.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "engine/system/clock.h"

namespace {

constexpr std::string_view kFreeColor = "#36e500", kFreeColorZYM = "#00ff0c",
                           kRestColorZYM = "#c3af89";
constexpr double kDebugSeconds = 20;

// Empty until the debug function sets it; while it is empty, the real date counts.
std::optional<double> debugNewYear;

// Returns a text with one highlighted value. In the first edition, the label colours the rest.
std::string freeText(std::string_view key, const char* name, const Value& value, Table data,
                     double fontSize, const Value& styles) {
  // This edition puts the tag around the value before inserting it in the text, which is why the
  // font size is needed here. The other edition inserts the plain value and passes styles by name.
  if (!gzym()) {
    Table style{{"color", kFreeColor}, {"size", fontSize}};
    data.set(name, VornDWrapHtmlTagByStyle(value, style));
    return i18n(key, data);
  }
  data.set(name, value);
  if (styles.isTable()) return i18n_html(key, data, styles.table());
  return i18n_html(
      key, data,
      {{name, Table{{"color", kFreeColorZYM}}}, {"__default", Table{{"color", kRestColorZYM}}}});
}

std::string caption(int times, const char* one, const char* many) {
  // One draw has a text of its own without a number; ten draws pass 10 as `num`.
  return times > 1 ? i18n(many, {{"num", times}}) : i18n(one);
}

}  // namespace

std::string VornDGetDrawCardFreeTimeText(const Value& curr, const Value& total, double fontSize,
                                         const Value& colorStyle) {
  return freeText("hero_drawcard_des_01", "num", curr, {{"total", total}}, fontSize, colorStyle);
}

std::string VornDGetDrawCardFreeTimeCountDownText(const Value& timeText, double fontSize) {
  // The empty styles are not a table, so freeText uses its default colours.
  return freeText("hero_drawcard_des_02", "time", timeText, {}, fontSize, {});
}

std::string VornDGetDrawCardItemCountOwnText(int heroDrawType, const TicketColors& colorStyle) {
  const Value ticket = heroRead::getDrawCost(heroDrawType)[1]["id"];
  const double count = module<backpackCtrl>().getItemCount(ticket);
  // The colour depends on whether there is any ticket, not on the price of a draw.
  const std::string& color = count == 0 ? colorStyle.clrNotEnough : colorStyle.clrEnough;
  return i18n_html(
      "hero_drawcard_des_03", {{"num", count}, {"item", itemDesRead::getName(ticket)}},
      {{"num", Table{{"color", color}}}, {"__default", Table{{"color", colorStyle.clrDefault}}}});
}

std::string VornDGetTimeText(int times, bool ifAgain) {
  return ifAgain ? caption(times, "hero_drawcard_button_07", "hero_drawcard_button_02")
                 : caption(times, "hero_drawcard_button_06", "hero_drawcard_button_01");
}

std::string VornDGetDrawCardTimesText(int heroDrawType, int times, bool ifAgain) {
  // These types share the general captions. Another type, say 3, with 10 draws and ifAgain gets
  // hero_drawcard_button_09 with 10 in it.
  if (heroDrawType == 1 || heroDrawType == 2 || heroDrawType == 4)
    return VornDGetTimeText(times, ifAgain);
  return ifAgain ? caption(times, "hero_drawcard_button_09", "hero_drawcard_button_05")
                 : caption(times, "hero_drawcard_button_08", "hero_drawcard_button_04");
}

double VornDGetRemainTimeToNewYear2021() {
  return debugNewYear.value_or(timeOfDate({.year = 2021})) - deviceTime();
}

void VornDGetRemainTimeToNewYear2021Debug() {
  // Uses the same clock as the function above, so the remaining time starts at 20 and falls from
  // there.
  debugNewYear = deviceTime() + kDebugSeconds;
  VornDConfigSet("HappyNewYearView:hasViewOpenedFor2021~bool", false, {.byUID = true});
}
