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
#include "app/constdef/edition.h"
#include "app/facade/chat/rankingsTouchSingle.h"
#include "app/game/alliance/warHall/allianceWarHistorySingle.h"
#include "app/state/alliance/allianceLog.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/keepAsking.h"
#include "engine/text/text.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr double kWidth = 640, kNotice = 40;
constexpr double kPull = 50;  // points past the end at which the next page is requested
constexpr double kMenu = 180;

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
    notice_->setVisible(false);
    if (gzym()) {
      itemInfo_ = extendedChild<rankingsTouchSingle>(*this, "CCS_rankingsTouchSingle_node");
      itemInfo_.node()->setVisible(false);
    }
    list_->onScroll([this](ScrollEvent event) {
      if (event == ScrollEvent::Scrolling) updateWindow();
      if (event == ScrollEvent::BounceBottom) nextPage();
      if (event == ScrollEvent::Stopped && std::exchange(fromLoadText_, false))
        notice_->setText(i18n("common_text_089"));  // the player has pushed the list back
    });
    request(1);
  }

 private:
  struct Entry {
    BattleRecord data;
    double posY = 0;  // the row's upper edge
    Handle<allianceWarHistorySingle> point;
  };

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
    if (!entries_.empty()) return void(ask());
    keepAsking(*this, [this, ask] { return entries_.empty() ? ask() : Request(); });
  }

  // Skips records that an earlier page has shown already: new battles push them on to the next
  // page.
  void addPage(const Table& page) {
    for (const Value& record : page["msglist"].table().values()) {
      const auto isRecord = [&](const Entry& entry) {
        return entry.data.table.hasSameContent(record.table());
      };
      if (std::ranges::none_of(entries_, isRecord)) entries_.push_back({record});
    }
    next_ = page["nextindex"];
    offerNextPage();
  }

  void offerNextPage() {
    notice_->setText(i18n("common_text_089"));
    notice_->setVisible(!next_.isNothing());
    place();
  }

  // Places the rows, with room for the open menu below its row.
  void place() {
    const double rows = rowHeight() * double(entries_.size());
    const double menu = openRow_ ? kMenu : 0;
    const double height =
        std::max(rows + (notice_->isVisible() ? kNotice : 0), list_->height()) + menu;
    const double y = list_->innerPosition().y - (height - list_->innerSize().height);
    list_->setInnerSize({kWidth, height});
    list_->setInnerPosition({0, std::clamp(y, list_->height() - height, 0.0)});
    for (int i = 0; i < int(entries_.size()); ++i) {
      Entry& entry = entries_[i];
      entry.posY = height - rowHeight() * i - (openRow_ && i >= openRow_ ? menu : 0);
      if (entry.point) placeRow(i);
    }
    notice_->setY(height - rows - menu - kNotice / 2);
    if (openRow_) itemInfo_.node()->setY(entries_[openRow_ - 1].posY - rowHeight());
    updateWindow();
  }

  // Places a row. The line that separates it from the next one goes below its open menu.
  void placeRow(int index) {
    Node& row = *entries_[index].point.node();
    row.setPosition(kWidth / 2, entries_[index].posY);
    if (Node* line = row.find("Image_fgx")) line->setY(openRow_ == index + 1 ? -kMenu : 0);
  }

  void updateWindow() {
    const double offset = -list_->innerPosition().y, view = list_->height();
    const double low = std::max(0.0, offset - 0.5 * view), high = offset + 1.5 * view;
    for (Entry& entry : entries_) {
      if (!entry.point || (entry.posY >= low && entry.posY <= high)) continue;
      entry.point.node()->setVisible(false);
      spare_.push_back(std::exchange(entry.point, {}));
    }
    for (int i = 0; i < int(entries_.size()); ++i)
      if (!entries_[i].point && entries_[i].posY >= low && entries_[i].posY <= high) showRow(i);
    if (offset >= -kPull || !notice_->isVisible()) return;
    fromLoadText_ = true;
    notice_->setText(i18n("common_text_084"));
  }

  void showRow(int index) {
    Entry& entry = entries_[index];
    if (spare_.empty()) {
      spare_.push_back(createView<allianceWarHistorySingle>());
      list_->addChild(spare_.back().node());
    }
    entry.point = spare_.back();
    spare_.pop_back();
    entry.point.node()->setVisible(true);
    placeRow(index);
    entry.point->initData(entry.data);
    entry.point->setTouchOpenHandler(
        [this, index](const HistoryMenu& menu) { openOperatingInfo(index + 1, menu); });
  }

  void nextPage() {
    if (std::exchange(fromLoadText_, false) && !next_.isNothing()) {
      notice_->setVisible(false);
      request(next_.integer());
    }
    updateWindow();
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
    updateWindow();
  }

  static double rowHeight() { return gzym() ? 167 : 150; }

  Child<ScrollView> list_{this, "Size_ScrollView_history"};
  Child<Text> notice_{this, "textNotice"};
  std::vector<Entry> entries_;
  std::vector<Handle<allianceWarHistorySingle>> spare_;
  Value next_;
  int asked_ = 0;  // the requested page, 0 for none
  bool fromLoadText_ = false;
  Handle<rankingsTouchSingle> itemInfo_;
  int openRow_ = 0;  // from 1, 0 while the menu is closed
};

VIEW_CLASS(allianceWarHistory);
VIEW_SAMPLE(allianceWarHistory, [] { return Args{}; });
