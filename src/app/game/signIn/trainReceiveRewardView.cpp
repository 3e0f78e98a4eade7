// What a train has brought to the second edition's station, on the freight note that the player
// signs.
#include <cstdio>

#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/rules/calendar.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/guideDef.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/state/activities/timeRewardCtrl.h"
#include "app/state/base/soundFileRead.h"
#include "app/state/overall/publicRead.h"
#include "app/state/player/guideCtrl.h"
#include "engine/widgets/button.h"

class trainReceiveRewardView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    useController = true;
    showTitle(*this, i18n("StationRES_text_01"));
    setChildText(node(), "Text_tips", i18n("common_text_4831"));
    setChildText(node(), "Text_caption", i18n("ZYM_common_text_4910"));
    setChildText(node(), "Text_subtitle", i18n("StationRES_text_06"));
    setChildText(node(), "Text_signature", i18n("StationRES_text_07"));
    setChildText(node(), "Text_noSign", i18n("station_empty"));
    receive_->setTitle(i18n("common_text_854"));
    receive_->onClick([this] { getReward(); });
    // The guide is told about this step only while it isn't complete, so opening the view again
    // later doesn't start it anew.
    constexpr int kStep = gGuideModuleStepCfg_zym::RECEIVE_TRAIN_REWARD;
    if (!module<kestNewGuideCtrl>().isGuideStepComplete(kStep))
      VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE_ZYM", {{"step", kStep}});
    initTimeLabel();
    showGoods();
  }

  // Whatever target the guide asks for, it gets the receive button, the one thing to press here.
  Node* gameGuide_getTarget(std::string_view, const Table&) override { return receive_.get(); }

  Tab tabMain() override {
    // The tick entry writes the date and time again, while the plain entry has nothing to do
    // because ctor() has filled the view.
    return {{"s1", [](Context&) {}}, {"s1_tick", [this](Context&) { initTimeLabel(); }}};
  }

 private:
  // Joins a label and its value with the same pattern that the goods line uses, so all lines of
  // the note read alike.
  static std::string line(const char* name, const std::string& text) {
    return i18n("common_text_036", {{"name", i18n(name)}, {"num", text}});
  }

  // In the time zone of the server.
  void initTimeLabel() {
    // The offset is added to the time first, and the date is then read without regard to a time
    // zone. A conversion that applied a zone as well would shift the clock twice.
    const double now = serviceFunctions::systemTime() + gZeroTimeZoneDiffTime();
    const CalendarDate date = VornDIgnoreTimeZoneToDate(now);
    char day[32], time[32];
    // Month, day and the parts of the time are padded to two digits, so 7:5:9 reads 07:05:09.
    // sizeof keeps the text within its buffer.
    std::snprintf(day, sizeof day, "%d-%02d-%02d", date.year, date.month, date.day);
    std::snprintf(time, sizeof time, "%02d:%02d:%02d", date.hour, date.min, date.sec);
    setChildText(node(), "Text_date", line("StationRES_text_02", day));
    setChildText(node(), "Text_time", line("StationRES_text_03", time));
  }

  void showGoods() {
    const timeRewardCtrl::TrainGoods goods = module<timeRewardCtrl>().getTrainGoodsData();
    // Goods wait for a signature while isReceive is 1 and isAllReceive isn't 1.
    const bool isWaiting = goods.isReceive == 1 && goods.isAllReceive != 1;
    // The two nodes are switched in just two cases: waiting goods show the sign node, and an
    // isReceive of 2 shows the other one. In other states both stay as the layout has them.
    if (goods.isReceive == 2 || isWaiting) {
      node().at("Node_sign").setVisible(isWaiting);
      node().at("Node_noSign").setVisible(!isWaiting);
    }
    // The reward is a pair, with the item's id under 1 and its number under 2.
    const Value item = goods.reward[1], count = goods.reward[2];
    auto cell = extendedChild<rewardEventItem>(*this, "CCS_rewardEventItem");
    cell->initData({{"itemID", item}, {"num", count}});
    cell->hideItemBottomName(true);
    // Built in two steps: the item's name and number are first joined into one text, which then
    // goes into the labelled line as its value. That way label and value each get one colour, and
    // the rest of the pattern takes the default.
    setChildText(node(), "Text_goods",
                 i18n_html("common_text_036",
                           {{"name", i18n("StationRES_text_04")},
                            {"num", i18n("common_text_1460", {{"name", publicRead::getName(item)},
                                                              {"count", thousandsText(count)}})}},
                           {{"name", inColor("#481A06")},
                            {"num", inColor("#C05028")},
                            {"__default", inColor("#ffffff")}}));
    setChildText(node(), "Text_des", line("StationRES_text_05", publicRead::getDes(item)));
  }

  // The request is sent and the panel closes at once, without waiting for an answer. What follows
  // from the answer can't rely on this view being open.
  void getReward() {
    VornDPlaySound(soundFileRead::getNormalSound(1));
    module<timeRewardCtrl>().receiveReward();
    closePanel();
  }

  Child<Button> receive_{this, "Button_receive"};
};

VIEW_CLASS(trainReceiveRewardView);
VIEW_SAMPLE(trainReceiveRewardView, [] { return Args{}; });
