// Lists the past grants of the alliance's taxes: who granted how much, and when.
#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/lists/pagedList.h"
#include "app/constdef/edition.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/base/keepAsking.h"
#include "app/state/items/resDesRead.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr int kPage = 10;
constexpr double kWidth = 550, kPitch = 110, kNewPitch = 130;

// Loads the records page by page. load() asks for the page at nextIndex, and the success message
// appends its records and stores the index of the following page. The answer to the request itself
// matters just when it fails.
class allianceWarehouseLogView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_3019"));
    // Stays in the panel as the hidden pattern for the rows. The row factory keeps a reference to
    // it, so it must not be removed while rows can still be created.
    Node& model = node().at("Image_single");
    model.setVisible(false);
    rows_ = createView<pagedList>(list_.get());
    rows_->init(
        {.row = {kWidth, gzym() ? kNewPitch : kPitch}},
        [&model](int) {
          Ref<Node> row = model.clone();
          // The clone is taken from a hidden node and has to be shown explicitly.
          row->setVisible(true);
          return row;
        },
        [this](int index, Node& row) { fill(memberListData[index + 1], row); });
    rows_->setNotice(node().find("Text_notice"), [this] { load(); });
    load();
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_ALLIANCE_GET_TAXRECORD_SUCCESS", [this](const Table& reply) {
      // The first request carries an unset index, and its reply has to return the same in
      // clientData.
      if (!(reply["clientData"] == nextIndex)) return;  // ignores a page that arrives twice
      VornDCloseLoading(list_.get());
      // Must follow the comparison above. Once page A has moved the index to B, a second copy of A
      // no longer matches and its records aren't added twice.
      nextIndex = reply["nextReqFlag"];
      for (const Value& record : reply["data"].table().values()) memberListData.push(record);
      // Takes the total number of records, not the size of the new page, and whether another page
      // can be requested.
      rows_->show(memberListData.size(), reply["more"].isTrue());
    });
  }

 private:
  // The loading sign that appears here is removed by the success message or by the failure branch
  // below, so both paths have to close it.
  void load() {
    VornDShowLoading(list_.get());
    const auto ask = [this] {
      return module<allianceTerritoryAPI>()
          .loadTaxRecordList(nextIndex, kPage)
          .then(own([this](const Answer& answer) {
            if (answer.isDone()) return;
            rows_->show(memberListData.size(), true);  // pulling the list requests the page again
            VornDCloseLoading(list_.get());
          }));
    };
    // With records on show, one attempt is enough, as the player can pull the list again. An empty
    // list offers no rows to pull, so keepAsking takes over there; its function returns an empty
    // Request once records have arrived.
    if (!memberListData.isEmpty()) return void(ask());
    keepAsking(*this, [this, ask] { return memberListData.isEmpty() ? ask() : Request(); });
  }

  static void fill(const Value& record, Node& row) {
    // The lord's details are nested in the record, apart from the time and the resource.
    const Value lord = record["uInfo"], abbr = lord["allianceAbbr"], name = lord["nickname"];
    setChildText(row, "Text_name",
                 abbr.text().empty() ? name.text()
                                     : i18n("common_text_186", {{"abbr", abbr}, {"name", name}}));
    setChildText(row, "Text_time", VornDConvertTimeToDate(record["t"].num(), false, false, true));
    setChildText(row, "Text_valueTitle", i18n("common_text_3020"));
    setChildText(row, "Text_value", thousandsText(record["res"]["num"]));
    row.at("Image_icon").showFrame(resDesRead::getIcon(record["res"]["id"]));
    VornDGetHeadFromManager(&row.at("Image_head"), lord["userIcon"], lord["avatar"], false,
                            lord["uid"]);
  }

  Table memberListData;
  Value nextIndex;
  Handle<pagedList> rows_;
  Child<ScrollView> list_{this, "Top_Size_ScrollView_log"};
};
VIEW_CLASS(allianceWarehouseLogView);
VIEW_SAMPLE(allianceWarehouseLogView, [] { return Args{}; });

}  // namespace
