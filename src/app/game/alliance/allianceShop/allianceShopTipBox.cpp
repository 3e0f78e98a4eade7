// Explains what limited goods are, and shows how long their offer lasts.
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/timeText.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/widgets/timeTabs.h"
#include "engine/text/text.h"

// Lives as long as the offer does. Button_ok closes it earlier, and otherwise its own countdown
// does.
class allianceShopTipBox : public touchBaseView {
 public:
  void ctor(const Args&) override {
    useController = true;
    showTitle(*this, i18n("allianceShop_timeLimitDesc_title"));
    setChildText(node(), "Text_tip_2",
                 VornDWrapHtmlTagByStyle(i18n("allianceShop_timeLimitDesc_text"),
                                         Table{{"color", "#FFF9CB"}}));
    bindClick(node().at("Button_ok"), own([this] { closePanel(); }));
  }

  // Must run before step "s1" of tabMain, which reads "endtime" from the stored table.
  void initData(const Args& timeinfo) override { timeinfo_ = timeinfo[0].table(); }

  // Step "s1" starts the countdown and names that call "s2", so "s3" closes the panel when the
  // countdown is over.
  Tab tabMain() override {
    return {{"s1",
             [this](Context& c) {
               // Builds the text anew from the seconds left. Only the time itself is green, and
               // the words around it take the white default.
               auto format = [](double left) {
                 return i18n_html("allianceShop_timeLimit_name",
                                  {{"var1", VornDConvertSecondToString(left)}},
                                  {{"var1", Table{{"color", "#37DF16"}}},
                                   {"__default", Table{{"color", "#FFFFFF"}}}});
               };
               // "endtime" is a moment on the clock, not a duration.
               c.call(VornDTabCountDown(timeinfo_["endtime"].num(), *left_, format), "s2");
             }},
            {"s3", [this](Context&) { closePanel(); }}};
  }

 private:
  Table timeinfo_;
  Child<Text> left_{this, "Text_tip_1"};
};

VIEW_CLASS(allianceShopTipBox);
VIEW_SAMPLE(allianceShopTipBox, [] {
  // 90000 seconds are 25 hours, so the sample shows a time of more than one day.
  return Args{Table{{"endtime", serviceFunctions::systemTime() + 90000}}};
});
