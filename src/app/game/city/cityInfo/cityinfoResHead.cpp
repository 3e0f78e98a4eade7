/*
 * Fills the head of a resource's page from figures that the caller has worked out. showOutput
 * writes the icon, the title, the total and its two parts, while initProgressBar hands each source
 * to the bar node whose name ends in the source's `bar`. Neither keeps the figures, so both have
 * to be called again when these change.
 */
#include "app/game/city/cityInfo/cityinfoResHead.h"

#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/language/valueTexts.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/constdef/edition.h"
#include "app/game/city/cityInfo/cityProduction.h"
#include "app/state/items/resDesRead.h"
#include "app/state/overall/publicRead.h"
#include "engine/text/text.h"
#include "engine/widgets/loadingBar.h"

VIEW_CLASS(cityinfoResHead, .isPart = true);

namespace {

// Shows a caption with its hourly figure.
void showFigure(Text& label, const char* caption, double count) {
  label.setMarkup(true);
  // Caption and figure are escaped before they are wrapped, so that a "<" in a translation shows
  // as a character and doesn't start a tag.
  label.setText(VornDWrapHtmlTagByStyle(VornDHtmlEscape(captionText(i18n(caption))) + " ",
                                        inColor(gzym() ? "#3C2800" : "#AFAFAF")) +
                VornDWrapHtmlTagByStyle(VornDHtmlEscape(perHour(count)),
                                        inColor(gzym() ? "#006400" : "#FFEEBB")));
}

class cityinfoResProgressBar : public baseView {
 public:
  void showShare(const char* title, double curval, double max) {
    setChildText(node(), "Text_Name", i18n(title));
    setChildText(node(), "Text_Bonus", perHour(curval));
    // Without a maximum the bar stays empty, which also avoids a division by 0; 300 of 1200 gives
    // 25.
    node().at<LoadingBar>("LoadingBar_progress").setPercent(max > 0 ? curval / max * 100 : 0);
  }
};
VIEW_CLASS(cityinfoResProgressBar, .isPart = true);

}  // namespace

void cityinfoResHead::showOutput(int resid, double base, double total) {
  node().at("Sprite_head").showFrame(resDesRead::getBIcon(resid));
  setChildText(node(), "Text_Title",
               i18n("common_text_411", {{"name", publicRead::getName(resid)}}));
  setChildText(node(), "Text_Perhour", perHourText(Value(wholeBelow(total)).text()));
  showFigure(node().at<Text>("Text_Basicincome"), "common_text_414", base);
  // The bonus is what remains of the total: 1500 in all with a base of 1200 shows 300.
  showFigure(node().at<Text>("Text_Totalbonus"), "common_text_415", total - base);
}

void cityinfoResHead::initProgressBar(const std::vector<Source>& sources, double max) {
  for (const auto& [bar, title, curval] : sources)
    cellChild<cityinfoResProgressBar>(node(), std::string("CCS_cityinfoResProgressBar_") + bar)
        ->showShare(title, curval, max);
}
