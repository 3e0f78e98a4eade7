/*
 * Switches one scroll view between the home's menu and the alliance's log. showMenu() and
 * showLog() each clear away what the other put in, resize the list, fill it and report the change
 * through handle_. The log is requested once at the start; its messages end in logChanged(), which
 * updates whichever of the two is showing. isMainScrollShow_ is what tells them apart.
 */
#include "app/game/alliance/allianceMainScroll.h"

#include <algorithm>

#include "app/common/clicks.h"
#include "app/common/gameMessageManager.h"
#include "app/common/loading.h"
#include "app/constdef/allianceDef.h"

VIEW_CLASS(allianceMainScroll);
VIEW_SAMPLE(allianceMainScroll, [] { return Args{}; });

namespace {

constexpr double kWidth = 640;
constexpr double kAroundMenu = 400;  // the home's head and foot
constexpr double kAroundLog = 397;
constexpr double kLogRow = 85;
constexpr double kLogFoot = 30;

}  // namespace

void allianceMainScroll::ctor(const Args&) {
  log_ = createView<allianceLogList>(list_.get());
  log_->init(
      {.row = {kWidth, kLogRow}, .foot = kLogFoot},
      [this](const AllianceLogRecord& log) {
        // For a technology entry the menu is back in place before the science panel opens over it.
        if (log.tp() == gALogType::TECHNOLOGY_REACH) showMenu();
        openAllianceLog(log);
      },
      node().find("Text_notice"));
  bindClick(*closeLog_, [this] { showMenu(); });
  showMenu();
  askForLog();
}

// The loading sign set here is taken away by the success message.
void allianceMainScroll::askForLog() {
  VornDCreatrNewLoading(this);
  module<allianceLog>().reqAllianceLogData();
}

void allianceMainScroll::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIACNE_GET_LOG_SUCCESS", [this](const Table&) {
    hasLog_ = true;
    logChanged();
    VornDCloseLoading(this);
  });
  // What happens before the log has come is in it.
  VornDAddMessages(this,
                   {"MESSAGE_ALLIACNE_LOG_ADD_SUCCESS", "MESSAGE_ALLIACNE_NOTICE_CHANGE_SUCCESS"},
                   [this](const Table&) {
                     if (hasLog_) logChanged();
                   });
}

void allianceMainScroll::logChanged() {
  // In the menu only the top row speaks of the log. With an empty log it keeps what it had.
  if (!isMainScrollShow_) return log_->refresh();
  List<AllianceLogEntry> entries = allianceLogEntries();
  if (entries.size() > 0) newest_->initData({entries[1]});
}

// ---- the menu

void allianceMainScroll::showMenu() {
  isMainScrollShow_ = true;
  // The log's rows have to leave before the menu moves into the same list. The size is set before
  // placeMenu(), which reads the list's height.
  log_->clear();
  closeLog_->setVisible(false);
  list_->setSize(kWidth, getPanelOffsetHeight() - kAroundMenu);
  if (!newest_) makeMenu();
  placeMenu();
  list_->jumpToTop();
  handle_(true);
}

void allianceMainScroll::makeMenu() {
  newest_ = createView<allianceLogSingle>();
  // Stands in until logChanged() next puts the newest log entry here.
  newest_->initData({allianceNoticeEntry()});
  newest_->setTouchEventCallBack([this](const AllianceLogRecord&) { showLog(); });
  list_->addChild(newest_.node());
  for (const AllianceMenuEntry& entry : allianceMenu()) {
    Handle<allianceMenuSingle> single = createView<allianceMenuSingle>();
    single->initData({entry.menuType});
    single->node().setTag(entry.menuType);
    list_->addChild(single.node());
    menu_.push_back(single);
  }
}

void allianceMainScroll::placeMenu() {
  std::vector<Node*> rows{&newest_->node()};
  for (const auto& single : menu_) rows.push_back(&single->node());
  double height = 0;
  for (const Node* row : rows) height += row->height();
  // Rows are stacked downwards from the top by their centres. Rows totalling 445 in a list 600
  // high start at 600, so a first row of 85 is centred at 557.5 and the spare room stays below.
  double top = std::max(height, list_->height());
  list_->setInnerSize({kWidth, top});
  for (Node* row : rows) {
    row->setPosition(kWidth / 2, top - row->height() / 2);
    top -= row->height();
  }
}

void allianceMainScroll::removeMenu() {
  if (newest_) newest_->node().removeFromParent();
  for (const auto& single : menu_) single->node().removeFromParent();
  newest_ = {};
  menu_.clear();
}

// Finds a tile by the menuType that makeMenu() set as its tag. While the log shows there are no
// tiles, and the result is null.
Node* allianceMainScroll::getSingleByTag(int menuType) const {
  for (const auto& single : menu_)
    if (single->node().tag() == menuType) return &single->touchArea();
  return nullptr;
}

// ---- the log

void allianceMainScroll::showLog() {
  isMainScrollShow_ = false;
  removeMenu();
  closeLog_->setVisible(true);
  list_->setSize(kWidth, getPanelOffsetHeight() - kAroundLog);
  log_->refresh();
  // After refresh(), which changes the inner size.
  list_->jumpToTop();
  handle_(false);
}
