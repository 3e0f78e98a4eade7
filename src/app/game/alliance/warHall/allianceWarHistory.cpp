// The battles of the player's alliance, page by page. In the second edition a menu unfolds below
// the row that was tapped.
#include <algorithm>
#include <vector>

#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/widgets/lists/nextPageNotice.h"
#include "app/constdef/edition.h"
#include "app/facade/chat/rankingsTouchSingle.h"
#include "app/game/alliance/warHall/allianceWarHistorySingle.h"
#include "app/state/alliance/allianceLog.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/keepAsking.h"
#include "engine/widgets/windowedList.h"

namespace {

constexpr double kWidth = 640, kMenu = 180;

}  // namespace

class allianceWarHistory : public basePanel {
 public:
  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_ALLIANCE_GET_WAR_HISTORY_SUCCESS", [this](const Table& m) {
      if (m["clientData"].integer() != asked_) return;  // not the awaited page
      asked_ = 0;
      addPage(m["historyList"].table());
      VornDCloseLoading(this);
    });
    VornDAddMessage(this, "MESSAGE_ALLIANCE_REQ_INFO_BACK", [this](const Table& m) {
      VornDCloseLoading(this);
      if (m["clientData"]["from"] == "allianceWarHistory")
        openPanel("allianceInfoView", {m["alliance"]});
    });
    VornDAddMessage(this, "MESSAGE_ALLIACNE_GET_ALLICNEINFO_CLOSE",
                    [this](const Table&) { VornDCloseLoading(this); });
  }

 protected:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_285"));
    setChildText(node(), "textOur", i18n(gzym() ? "common_text_3833_new" : "common_text_3033"));
    setChildText(node(), "textEnemy", i18n(gzym() ? "common_text_3834_new" : "common_text_3034"));
    notice_ = createView<nextPageNotice>(node().find("textNotice"));
    notice_->watch(
        *list_, [this] { request(next_.integer()); }, true);
    rows_ = make<WindowedList>(
        *list_, [](int) { return createView<allianceWarHistorySingle>().node(); },
        [this](int index, Node& row) { fillRow(index, row); });
    if (gzym()) {
      itemInfo_ = extendedChild<rankingsTouchSingle>(*this, "CCS_rankingsTouchSingle_node");
      itemInfo_.node()->setVisible(false);
    }
    request(1);
  }

 private:
  void request(int index) {
    asked_ = index;
    VornDCreatrNewLoading(this);
    const auto ask = [this, index] {
      return module<allianceLog>()
          .reqBattleRecord(module<allianceMgr>().getOwnAid(), index)
          .then(own([this, index](const Answer& answer) {
            if (answer.isDone() || asked_ != index) return;
            next_ = index;
            offerNextPage();
            VornDCloseLoading(this);
          }));
    };
    if (!battles_.empty()) return void(ask());
    keepAsking(*this, [this, ask] { return battles_.empty() ? ask() : Request(); });
  }

  // Skips records that an earlier page has shown already: new battles push them on to the next
  // page.
  void addPage(const Table& page) {
    for (const Value& record : page["msglist"].table().values()) {
      const auto isRecord = [&](const BattleRecord& battle) {
        return battle.table.hasSameContent(record.table());
      };
      if (std::ranges::none_of(battles_, isRecord)) battles_.push_back(record);
    }
    next_ = page["nextindex"];
    offerNextPage();
  }

  void offerNextPage() {
    next_.isNothing() ? notice_->hide() : notice_->show();
    place();
  }

  // Places the rows, with room for the open menu below its row.
  void place() {
    const double rows = rowHeight() * double(battles_.size());
    const double menu = openRow_ ? kMenu : 0;
    const double height = std::max(rows + notice_->room(), list_->height()) + menu;
    list_->setInnerSize({kWidth, height});
    std::vector<RowSlot> slots;
    for (int i = 0; i < int(battles_.size()); ++i)
      slots.push_back(
          {{kWidth / 2, height - rowHeight() * i - (openRow_ && i >= openRow_ ? menu : 0)}});
    if (openRow_) itemInfo_.node()->setY(slots[openRow_ - 1].at.y - rowHeight());
    notice_.node()->setY(height - rows - menu - nextPageNotice::kRoom / 2);
    rows_->moveSlots(std::move(slots));
    for (int index : rows_->shownRows()) placeLine(index, *rows_->row(index));
  }

  // The line that separates a row from the next one is below the row's menu while the menu is open.
  void placeLine(int index, Node& row) {
    if (Node* line = row.find("Image_fgx")) line->setY(openRow_ == index + 1 ? -kMenu : 0);
  }

  void fillRow(int index, Node& row) {
    auto& view = row.as<allianceWarHistorySingle>();
    view.initData(battles_[index]);
    view.setTouchOpenHandler(
        [this, index](const HistoryMenu& menu) { openOperatingInfo(index + 1, menu); });
    placeLine(index, row);
  }

  // Opens the menu of a row, counted from 1, or closes it if it is open already.
  void openOperatingInfo(int row, const HistoryMenu& menu) {
    openRow_ = openRow_ == row ? 0 : row;
    itemInfo_.node()->setVisible(openRow_ != 0);
    place();
    if (!openRow_) return;
    const double below = itemInfo_.node()->y();
    itemInfo_->initData({{"name", menu.name}, {"data", menu.operations}, {"other", menu.target}});
    const double y = list_->innerPosition().y, hiddenBelow = -(y + below - kMenu),
                 hiddenAbove = y + below + rowHeight() - list_->height();
    if (hiddenAbove > 0) {
      list_->setInnerPosition({0, y - hiddenAbove});
    } else if (hiddenBelow > 0) {
      list_->setInnerPosition({0, y + hiddenBelow});
    }
  }

  static double rowHeight() { return gzym() ? 167 : 150; }

  Child<ScrollView> list_{this, "Size_ScrollView_history"};
  Handle<nextPageNotice> notice_;
  std::vector<BattleRecord> battles_;
  Ref<WindowedList> rows_;
  Value next_;
  int asked_ = 0;  // the requested page, 0 for none
  Handle<rankingsTouchSingle> itemInfo_;
  int openRow_ = 0;  // from 1, 0 while the menu is closed
};

VIEW_CLASS(allianceWarHistory);
VIEW_SAMPLE(allianceWarHistory, [] { return Args{}; });
