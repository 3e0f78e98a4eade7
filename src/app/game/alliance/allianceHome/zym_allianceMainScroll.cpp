// The second edition: only the log, without pages.
#include "app/common/nodes/clicks.h"
#include "app/game/alliance/allianceHome/allianceMainScroll.h"

namespace {

constexpr Size kLogRow{640, 63};
constexpr double kAboveLog = 8;

class zym_allianceMainScroll : public allianceMainScroll {
 public:
  void ctor(const Args&) override {
    log_ = createView<allianceLogList>(list_.get());
    log_->init({.row = kLogRow, .head = kAboveLog}, &openAllianceLog);
    for (const char* name : {"Button_closeLog", "Button_arrow"})
      bindClick(node().at(name), [this] { handle_(false); });
    askForLog();
  }
  void showMenu() override {}
  // Refills the log, so that long lines start to scroll from their beginning.
  void showLog() override {
    log_->refresh();
    list_->jumpToTop();
  }

 protected:
  void logChanged() override { showLog(); }
};
VIEW_OVERLAY(allianceMainScroll);

}  // namespace
