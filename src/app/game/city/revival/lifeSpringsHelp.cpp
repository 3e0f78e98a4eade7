#include "app/game/city/revival/lifeSpringsHelp.h"

#include <cmath>

#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/valueTexts.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/edition.h"
#include "app/state/items/backpackCtrl.h"

namespace {

constexpr double kAllHelped = 10;  // the highest rate in percent, which revives `maxArmy` troops

}  // namespace

double helpedTroops(const LifeWaterHelp& help) {
  return std::ceil(help.rate() * help.maxArmy() / kAllHelped);
}

bool isHelpFull(const LifeWaterHelp& help) {
  return help.count() >= help.maxCount() || helpedTroops(help) >= help.maxArmy();
}

double lifeWaterCount() { return module<backpackCtrl>().getItemCount(kLifeWater); }

void showHelpText(Text& label, std::string_view key, const Table& data) {
  const Table reached = inColor(gzym() ? "#006400" : "#00BE1E");
  const Table most = inColor(gzym() ? "#190A00" : "#ffffff");
  label.setMarkup(true);
  label.setText(i18n_html(key, data,
                          {{"num", reached},
                           {"cur", reached},
                           {"help", reached},
                           {"percent", most},
                           {"max", most},
                           {"total", most},
                           {"__default", inColor(gzym() ? "#414141" : "#afafaf")}}));
}

std::string helpPercent(double rate) { return percentText(rate); }

void showHelpRate(Text& label, const LifeWaterHelp& help) {
  showHelpText(label, "revive_text_06",
               {{"num", helpPercent(help.rate())}, {"percent", helpPercent(help.maxRate())}});
}

void showHelpedTroops(Text& label, const LifeWaterHelp& help) {
  showHelpText(
      label, "revive_text_07",
      {{"num", thousandsText(helpedTroops(help))}, {"total", thousandsText(help.maxArmy())}});
}

void showHelpCount(Text& label, const LifeWaterHelp& help) {
  showHelpText(label, "common_text_582", {{"cur", help.count()}, {"max", help.maxCount()}});
}

void showGiveText(Text& label, int count) {
  label.setMarkup(true);
  label.setText(i18n_html("revive_text_09", {{"num", count}},
                          {{"num", inColor(gzym() ? "#FFE600" : "#ffffff")}}));
}

void showOwnLifeWater(Text& label, Node& row, double count) {
  showHelpText(label, "revive_text_08", {{"num", count}});
  VornDToCenter(&row, 5, VornDFIsRA());
}

void openLifeWaterSources() {
  auto sources = VornDCreatePanel("castleSourceView");
  sources->call("initLifeSpringData");
  sources->show();
}
