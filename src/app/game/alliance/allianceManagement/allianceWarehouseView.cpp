// The alliance's warehouse: the taxes that have come in, which the leader can grant to all members.
#include <algorithm>
#include <array>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/valueTexts.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/native/userSDKManager.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/others/realmWorld.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

namespace {

// The order ties each resource to a row of the layout: Image_single_1 shows 1001 and
// Image_single_5 shows 1005.
constexpr std::array kResources{1001, 1002, 1003, 1004, 1005};  // gold first
constexpr Color kEnough{0, 90, 0}, kTooLittle{150, 30, 0};

// The constructor sets the fixed texts and the buttons once. fill() writes the amounts and runs at
// the start and again after a successful grant.
class allianceWarehouseView : public basePanel {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_3012"));
    for (auto [label, text] : {std::pair{"Text_curTitle", "common_text_3016"},
                               {"Text_needTitle", "common_text_3017"},
                               {"Text_total", "common_text_3074"},
                               {"Text_des", "common_text_3015"}})
      setChildText(node(), label, i18n(text));
    const allianceTerritoryAPI& territory = module<allianceTerritoryAPI>();
    // The rate is divided by ten before it becomes a percentage, so a getTaxPer of 150 is passed
    // on as 15.
    setChildText(node(), "Text_revenue",
                 i18n("common_text_3014", {{"count", percentText(territory.getTaxPer() / 10)}}));
    setChildText(node(), "Text_territory",
                 i18n("common_text_4342", {{"count", thousandsText(territory.getScore())}}));
    bindClick(node().at("Button_help"), [] {
      userSDKManager::showSingleFAQ(userSDKManager::FAQSingleType::ALLIANCE_WAREHOUSE);
    });
    Button& log = node().at<Button>("Button_log");
    log.setTitle(i18n("common_text_3019"));
    bindClick(log, [] { openPanel("allianceWarehouseLogView"); });
    // Ends at the first row that isn't found, so the rows must be numbered without gaps: if
    // Image_single_3 were missing, rows 4 and 5 would get neither a title nor a handler.
    for (size_t i = 1; Node* row = rowOf(i); ++i) {
      Button& grant = row->at<Button>("Button_grant");
      grant.setTitle(i18n("common_text_3018"));
      // The handler keeps its own copy of the id, because i has moved on by the time of the tap.
      bindClick(grant, [this, id = kResources[i - 1]] { grantTaxes(id); });
      // Decided once, when the panel opens. The rank can change later, which is why grantTaxes
      // checks it again.
      grant.setEnabled(allianceDesRead::checkRank(gAllianceRank::R6));
    }
    fill();
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_ALLIANCE_GIVETAX_SUCCESS", [this](const Table&) { fill(); });
  }

 private:
  // Takes an index from 1. Past the last resource it returns null without looking in the layout,
  // which ends the loops and keeps kResources[i - 1] within the array.
  Node* rowOf(size_t index) {
    return index <= kResources.size() ? node().find("Image_single_" + std::to_string(index))
                                      : nullptr;
  }

  void fill() {
    const allianceTerritoryAPI& territory = module<allianceTerritoryAPI>();
    const Table taxes = territory.getTaxWarehouseData();
    for (size_t i = 1; Node* row = rowOf(i); ++i) {
      const Value tax = taxes.byId(kResources[i - 1]);
      // A resource without tax data has its row hidden. Visibility is set on each run, so the row
      // returns as soon as there is data for it.
      row->setVisible(tax.isTable());
      if (!tax.isTable()) continue;
      const Value least = tax["allocateMin"]["min"],
                  limit = territory.getTaxResourceLimit(kResources[i - 1]);
      setChildText(*row, "Text_need", VornDConvertNumberWithUnit(least).text());
      // The limit is a text of its own, apart from Text_cur, so the colour set below affects the
      // collected amount alone.
      setChildText(*row, "Text_curMax",
                   leftToRight("/" + VornDConvertNumberWithUnit(limit).text()));
      Text& collected = row->at<Text>("Text_cur");
      collected.setText(VornDConvertNumberWithUnit(tax["count"]).text());
      // Reaching the minimum exactly is enough: with a minimum of 500, an amount of 500 is green
      // and 499 is red. grantTaxes draws the line at the same place.
      collected.setTextColor(tax["count"].num() >= least.num() ? kEnough : kTooLittle);
    }
  }

  void grantTaxes(int resource) {
    allianceTerritoryAPI& territory = module<allianceTerritoryAPI>();
    // Read again at the tap, so the decision rests on the present amounts and not on the texts,
    // which may be older.
    const Value tax = territory.getTaxWarehouseData().byId(resource);
    if (tax["allocateMin"]["min"].num() > tax["count"].num()) {
      VornDShowMsgTip(i18n("common_text_3117"));
    } else if (allianceDesRead::checkRank(gAllianceRank::R6, true, "common_text_3118")) {
      // The amounts on show don't change here but when the success message arrives and calls
      // fill().
      territory.allocateTaxes(resource);
    }
  }
};
VIEW_CLASS(allianceWarehouseView);
VIEW_SAMPLE(allianceWarehouseView, [] {
  module<realmWorld>().setLeader(module<allianceMgr>().getAllianceInfo(),
                                 module<realmWorld>().own());
  return Args{};
});
VIEW_PHASE(allianceWarehouseView, plainMember, [] { return Args{}; });

}  // namespace
