// Lists of the troops that were revived, and of those that fell.
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/strings/numberText.h"
#include "app/game/city/revival/reviveRows.h"
#include "app/state/revival/lifeWaterCtrl.h"

namespace {

// Both lists below hand these to fillReviveRows: a row every 62 points and 5 points kept free
// above the first, so three rows ask for an inner height of 3 * 62 + 5 = 191.
constexpr double kPitch = 62, kMargin = 5;
constexpr const char* kRow = "resurgenceDeadArmyInfoSingle";

class resurgenceArmyInfoView : public touchBaseView {
 public:
  // Expects the list of {id, num} records as the first argument. The caption shows the sum of all
  // `num`, which for the sample below is 1001 + 20 + 120 = 1,141.
  void initData(const Args& data) override {
    const Table revived = data[0].table();
    double total = 0;
    for (const Value& army : revived.values()) total += army["num"].num();
    fillReviveRows(*list_, revived, kPitch, kMargin, kRow,
                   [](resurgenceDeadArmyInfoSingle& row, const Table& r) { row.initDataEx(r); });
    setChildText(node(), "Text_3", i18n("common_text_2515", {{"count", thousandsText(total)}}));
  }
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_2505"));
    setTiled(node().at("Image_1"));
  }

 private:
  Child<ScrollView> list_{this, "ScrollView_troops"};
};
VIEW_CLASS(resurgenceArmyInfoView);
VIEW_SAMPLE(resurgenceArmyInfoView, [] {
  return Args{Table::list({Table{{"id", 404}, {"num", 1001}}, Table{{"id", 503}, {"num", 20}},
                           Table{{"id", 405}, {"num", 120}}})};
});

class resurgenceDeadArmyInfoView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_2506"));
    showFallen();
  }

  void onMessageListener() override {
    VornDAddMessage(this, module<lifeWaterCtrl>().stateChanged,
                    [this](const Table&) { showFallen(); });
  }

 private:
  // Runs from ctor and again at each stateChanged message. Both branches therefore set the
  // caption's text and height, or the -11 of an empty list would still apply once there are fallen
  // troops.
  void showFallen() {
    const lifeWaterCtrl& fallen = module<lifeWaterCtrl>();
    const double total = fallen.getTotalArmy();
    Text& caption = node().at<Text>("Text_totalDead");
    list_->setVisible(total > 0);
    for (const char* part : {"Text_totalDeadValue", "Text_tip"})
      node().at(part).setVisible(total > 0);
    // With nobody fallen only the caption is left. The rows of an earlier call stay in the hidden
    // list until the next fill removes them.
    if (total <= 0) {
      caption.setText(i18n("common_text_2504"));
      return caption.setY(-11);
    }
    // The placeholder is filled with nothing because the number has its own label,
    // Text_totalDeadValue.
    caption.setText(i18n("common_text_2509", {{"total", ""}}));
    caption.setY(0);
    setChildText(node(), "Text_totalDeadValue", thousandsText(total));
    // Centres the row only after both of its texts are set, since their widths change with the
    // total.
    VornDToCenter(&node().at("Node_Info"), 1, VornDFIsRA());
    fillReviveRows(
        *list_, fallenRecords(fallen), kPitch, kMargin, kRow,
        [](resurgenceDeadArmyInfoSingle& row, const Table& r) { row.initData(Args{r}); });
    setChildText(node(), "Text_tip", i18n("king_fight_text_5", {{"percent", revivePercent()}}));
  }

  Child<ScrollView> list_{this, "ScrollView_army"};
};
VIEW_CLASS(resurgenceDeadArmyInfoView);
VIEW_SAMPLE(resurgenceDeadArmyInfoView, [] { return Args{}; });

}  // namespace
