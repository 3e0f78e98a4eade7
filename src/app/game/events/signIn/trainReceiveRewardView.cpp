// The goods that the train has brought. The player signs for them.
#include <cstdio>

#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/rules/calendar.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/city/guideDef.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/state/activities/timeRewardCtrl.h"
#include "app/state/base/soundFileRead.h"
#include "app/state/overall/publicRead.h"
#include "app/state/player/guideCtrl.h"
#include "engine/widgets/button.h"

// The fixed texts are set once in ctor. The clock is rewritten by a timer, and the goods are read
// afresh from timeRewardCtrl on each showGoods, so the view keeps no copy of the reward.
class trainReceiveRewardView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    for (auto [label, text] : {std::pair{"Text_tips", "common_text_4831"},
                               {"Text_caption", "ZYM_common_text_4910"},
                               {"Text_subTitle", "StationRES_text_06"},
                               {"Text_signature", "StationRES_text_07"}})
      setChildText(node(), label, i18n(text));
    showTitle(*this, i18n("StationRES_text_01"));
    Button& receive = *receive_;
    receive.setTitle(i18n("common_text_854"));
    receive.onClick([this] { getReward(); });
    // Fills the clock right away; otherwise it would show the layout's text until the first tick
    // of the timer below.
    initTimeLabel();
    showGoods();
    // Exactly one of the two nodes is visible, depending on whether the reward is ready when the
    // view is built.
    const bool isThere = module<timeRewardCtrl>().isReady();
    node().at("Node_noSign").setVisible(isThere);
    node().at("Node_sign").setVisible(!isThere);
    VorndCreateTimer(this, [this](double) { initTimeLabel(); });
  }

  // A reward that was claimed before this view was opened may be confirmed only now, and the next
  // train brings different goods.
  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK",
                    [this](const Table&) { showGoods(); });
  }
  void onEnterPanel() override {
    constexpr int kStep = gGuideModuleStepCfg_zym::RECEIVE_TRAIN_REWARD;
    // The guide is asked to check its step on entering the panel, unless the player has completed
    // that step.
    if (!module<kestNewGuideCtrl>().isGuideStepComplete(kStep))
      VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE_ZYM", {{"step", kStep}});
  }

  // The guide gets the receive button whatever target name it asks for.
  Node* gameGuide_getTarget(std::string_view, const Table&) override { return receive_.get(); }

 private:
  // Joins a label and its value through a translated pattern, so each language can choose their
  // order. `name` is a text key, while `value` is finished text.
  static std::string line(const char* name, const std::string& value) {
    return i18n("common_text_036", {{"name", i18n(name)}, {"num", value}});
  }

  void initTimeLabel() {
    // The offset is added before the time is split into fields, so it can carry over into the day,
    // month or year. Both labels come from this one reading and therefore agree at midnight.
    const CalendarDate now =
        VornDIgnoreTimeZoneToDate(serviceFunctions::systemTime() + gZeroTimeZoneDiffTime());
    char date[32], time[32];
    // Zero padding keeps the width steady: month 3 is written as 03.
    std::snprintf(date, sizeof date, "%04d-%02d-%02d", now.year, now.month, now.day);
    std::snprintf(time, sizeof time, "%02d:%02d:%02d", now.hour, now.min, now.sec);
    setChildText(node(), "Text_date", line("StationRES_text_02", date));
    setChildText(node(), "Text_time", line("StationRES_text_03", time));
  }

  void showGoods() {
    const Table reward = module<timeRewardCtrl>().getReward();
    const Value id = reward["itemID"];
    Handle<rewardEventItem> cell = cellChild<rewardEventItem>(node(), "CCS_rewardEventItem");
    cell->initData({{"itemID", id}, {"num", reward["num"]}});
    // Text_goods below already names the item.
    cell->hideItemBottomName(true);
    Text& goods = node().at<Text>("Text_goods");
    // The text uses markup to give its parts different colours, so markup is switched on before
    // the text is set.
    goods.setMarkup(true);
    // Built from the inside out: the item's name and its count form one phrase, which becomes
    // `num` of the outer pattern. That phrase gets its own colour, and the rest takes `__default`.
    goods.setText(i18n_html(
        "common_text_036",
        {{"name", i18n("StationRES_text_04")},
         {"num", i18n("common_text_1460", {{"name", publicRead::getName(id)},
                                           {"count", thousandsText(reward["num"])}})}},
        {{"num", Table{{"color", "#C05028"}}}, {"__default", Table{{"color", "#481A06"}}}}));
    setChildText(node(), "Text_des", line("StationRES_text_05", publicRead::getDes(id)));
  }

  // Claims the reward and closes the panel in the same step. The answer isn't awaited here.
  void getReward() {
    VornDPlaySound(soundFileRead::getNormalSound(1));
    module<timeRewardCtrl>().receiveReward();
    closePanel();
  }

  Child<Button> receive_{this, "Button_receive"};
};

VIEW_CLASS(trainReceiveRewardView);
VIEW_SAMPLE(trainReceiveRewardView, [] { return Args{}; });
