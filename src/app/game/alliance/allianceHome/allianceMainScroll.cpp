/*
 * Fills one scroll area with either the alliance menu or the log. isMainScrollShow_ tells which of
 * the two is showing; showMenu and showLog switch it, resize the area and report the change
 * through handle_. ctor sets up the log list, shows the menu and then asks for the log. The
 * messages that follow lead to logChanged, which updates the side that is visible.
 */
#include "app/game/alliance/allianceHome/allianceMainScroll.h"

#include <algorithm>

#include "app/common/dialogs/loading.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/state/base/keepAsking.h"

VIEW_CLASS(allianceMainScroll);
VIEW_SAMPLE(allianceMainScroll, [] { return Args{}; });

namespace {

constexpr double kWidth = 640;
constexpr double kAroundMenu = 400;  // the height of the home's head and foot
constexpr double kAroundLog = 397;
constexpr double kLogRow = 85;
constexpr double kLogFoot = 30;

}  // namespace

void allianceMainScroll::ctor(const Args&) {
  log_ = createView<allianceLogList>(list_.get());
  log_->init(
      {.row = {kWidth, kLogRow}, .foot = kLogFoot},
      [this](const AllianceLogRecord& log) {
        if (log.tp() == gALogType::TECHNOLOGY_REACH) showMenu();
        openAllianceLog(log);
      },
      node().find("Text_notice"));
  bindClick(*closeLog_, [this] { showMenu(); });
  showMenu();
  askForLog();
}

void allianceMainScroll::askForLog() {
  VornDCreatrNewLoading(this);
  keepAsking(*this, [this] {
    // Either answer closes the loading. A finished one needs no redraw here, since the success
    // message in onMessageListener does that.
    return module<allianceLog>().reqAllianceLogData().then(own([this](const Answer& answer) {
      VornDCloseLoading(this);
      if (!answer.isDone()) logChanged();  // shows the entries known so far
    }));
  });
}

void allianceMainScroll::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIACNE_GET_LOG_SUCCESS", [this](const Table&) {
    hasLog_ = true;
    logChanged();
  });
  VornDAddMessages(this,
                   {"MESSAGE_ALLIACNE_LOG_ADD_SUCCESS", "MESSAGE_ALLIACNE_NOTICE_CHANGE_SUCCESS"},
                   [this](const Table&) {
                     // Added entries and notice changes are ignored until the log has arrived
                     // once. After that hasLog_ stays true.
                     if (hasLog_) logChanged();
                   });
}

void allianceMainScroll::logChanged() {
  // While the log shows, menu_ is empty because showLog removed its views, so this must return
  // before menu_.front() is used.
  if (!isMainScrollShow_) return log_->refresh();
  List<AllianceLogEntry> entries = allianceLogEntries();
  if (entries.size() > 0) menu_.front()->updateLogData(entries[1]);
}

// ---- the menu

void allianceMainScroll::showMenu() {
  isMainScrollShow_ = true;
  // The log list was created on list_, the same area the menu goes into, so its content is cleared
  // before the menu is placed.
  log_->clear();
  closeLog_->setVisible(false);
  setScrollHeight(getPanelOffsetHeight() - kAroundMenu);
  // menu_ is empty on the first call and after showLog. If the menu is already showing, its views
  // are kept and only placed again.
  if (menu_.empty()) makeMenu();
  placeMenu();
  list_->jumpToTop();
  handle_(true);
}

void allianceMainScroll::makeMenu() {
  // The order of allianceMenu() becomes the order on the screen and in menu_. logChanged relies on
  // the log's entry being in front.
  for (const AllianceMenuEntry& entry : allianceMenu()) {
    Handle<allianceMenuSingle> single = createView<allianceMenuSingle>();
    single->setTouchEventCallBack([this](int menuType) {
      menuType == ALLIANCE_MAIN_MENU_TYPE::LOG ? showLog() : openAllianceMenu(menuType);
    });
    single->initData({entry.menuType});
    single->node().setTag(entry.menuType);
    list_->addChild(single.node());
    menu_.push_back(single);
  }
}

void allianceMainScroll::placeMenu() {
  double height = 0;
  for (const auto& single : menu_) height += single->getSingleH();
  // Positions are handed out from the top down, with y growing upwards, so the total height is
  // needed first. It is at least the list's height, which keeps a short menu at the top: entries
  // 85 and 100 high in a list of 500 get y = 457.5 and 365.
  double top = std::max(height, list_->height());
  list_->setInnerSize({kWidth, top});
  for (const auto& single : menu_) {
    single->node().setPosition(kWidth / 2, top - single->getSingleH() / 2);
    top -= single->getSingleH();
  }
}

void allianceMainScroll::removeMenu() {
  for (const auto& single : menu_) single->node().removeFromParent();
  menu_.clear();
}

Node* allianceMainScroll::getSingleByTag(int menuType) const {
  // While the log shows, menu_ is empty and the result is null for each type.
  for (const auto& single : menu_)
    if (single->node().tag() == menuType) return single->nodeTouch.get();
  return nullptr;
}

// ---- the log

void allianceMainScroll::showLog() {
  isMainScrollShow_ = false;
  // The menu's views are dropped, not hidden, so the next showMenu builds them anew from the
  // entries that are open by then.
  removeMenu();
  closeLog_->setVisible(true);
  setScrollHeight(getPanelOffsetHeight() - kAroundLog);
  log_->refresh();
  list_->jumpToTop();
  handle_(false);
}
