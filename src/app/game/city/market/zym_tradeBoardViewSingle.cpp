#include <utility>

#include "app/common/language/directionMarks.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/widgets/HtmlRichText.h"
#include "app/common/widgets/screenTimers.h"
#include "app/game/city/market/tradeBoardViewSingle.h"

class zym_tradeBoardViewSingle : public tradeBoardViewSingle {
 protected:
  void initUi() override {
    time_ = VornDChangeTextToHtml(node().at<Text>("Text_timeTitle"));
    field_->setTextColor({30, 30, 30});
    field_->setPlaceholderColor({30, 30, 30});
  }

  void initView() override {
    tradeBoardViewSingle::initView();
    button_->setTitleColor(isOwnTop() ? Color{200, 200, 200} : Color{255, 255, 255});
  }

  // Dark, because the background is paper.
  Color nameColor() const override { return {0x2D, 0x19, 0x0F}; }

  void showTime() override {
    endTime();
    if (updateTime()) timer_ = VorndCreateTimer(this, [this](double) { updateTime(); });
  }

 private:
  // Shows a caption, an hourglass and the time that is left. Returns false once the offer has
  // ended.
  bool updateTime() {
    const double left = secondsLeft();
    if (left <= 0) return endTime(), false;
    const std::string clock = VornDWrapReplaceTag({{"param", "#zym_common_icon_huaibiao.png"},
                                                   {"width", 25},
                                                   {"height", 31},
                                                   {"offsety", 10},
                                                   {"custom", "Sprite"}});
    const std::string time = VornDConvertSecondToString(left);
    // The inner part always runs from left to right; its order is chosen so that the hourglass is
    // next to the caption.
    const std::string inner = VornDFIsRA() ? line(time + "  ", "#006400", clock, {})
                                           : line(clock, {}, "  " + time, "#006400");
    time_->label().setText(_p(line(i18n("common_text_1663") + " ", "#2D190F", inner, {})));
    return true;
  }

  static std::string line(const std::string& first, std::string_view firstColor,
                          const std::string& second, std::string_view secondColor) {
    Table styles{{"__default", inColor("#FFFFFF")}};
    if (!firstColor.empty()) styles.set("num", inColor(firstColor));
    if (!secondColor.empty()) styles.set("char", inColor(secondColor));
    return i18n_html("common_text_1470", {{"num", first}, {"char", second}}, styles);
  }

  void endTime() {
    if (timer_) VornDManagerRemoveTimer(this, std::exchange(timer_, 0));
  }

  Handle<HtmlRichText> time_;
  TimerId timer_ = 0;
};

VIEW_OVERLAY(tradeBoardViewSingle, .isPart = true);
