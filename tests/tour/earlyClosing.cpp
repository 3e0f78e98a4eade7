#include "tour/earlyClosing.h"

#include "app/common/dialogs/commonPromptBox.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/start/screenOpener.h"
#include "app/start/seclusion.h"
#include "app/state/base/request.h"
#include "engine/base/log.h"
#include "engine/scene/secondTap.h"
#include "tour/finger.h"

namespace {

constexpr double kSecondsToAnswer = 1;
constexpr double kLongFrame = 0.25;
constexpr std::size_t kMostTaps = 60;

class EarlyClosing {
 public:
  EarlyClosing(const std::string& sample, const ClientRun& run) : sample_(sample) {
    replyWay = [this](std::string_view) -> ReplyWay {
      ++asked_;
      return {.seconds = isSlow_ ? kSecondsToAnswer : 0};
    };
    beginRun(run);
  }
  ~EarlyClosing() {
    endRun();
    replyWay = {};
  }

  void closeWhileOpening() {
    isSlow_ = true;
    open();
    close();
  }

  void closeAfterTaps() {
    if (!open()) return;
    std::vector<Point> places;
    for (const Node* node : touchables(*node_.get())) places.push_back(middleOf(*node));
    if (places.size() > kMostTaps) places.resize(kMostTaps);
    for (const Point& place : places) {
      if (!isOpen() && !open()) return;
      const int before = asked_;
      tap(place);
      if (question()) {
        closeBelow();
        tapYes();
        close();
        if (!open()) return;
        tap(place);
        tapYes();
        close();
      } else if (asked_ > before) {
        close();
      } else {
        closeOthers(view_.get());
      }
    }
  }

 private:
  bool isOpen() const { return node_ && node_->isOnStage(); }

  bool open() {
    const Handle<View> view = openScreen(sample_, sampleData(sample_));
    view_ = view.get();
    node_ = view.node();
    if (!isSlow_) world_.step(0.5, kLongFrame);
    return isOpen();
  }

  // Closes everything, and waits for the answers.
  void close() {
    closeOthers(nullptr);
    if (isOpen()) node_->removeFromParent();
    world_.step(kSecondsToAnswer + 1, kLongFrame);
    isSlow_ = false;
    closeOthers(nullptr);
  }

  void tap(Point at) {
    isSlow_ = true;
    forgetTaps();  // a second tap at the same place is intended, too
    tapAt(world_, at);
    isSlow_ = false;
  }

  // The question that lies over the screen, or null.
  commonPromptBox* question() const {
    auto* top = dynamic_cast<commonPromptBox*>(VornDCurrentTopPanelFromManager());
    return top && top != view_.get() ? top : nullptr;
  }

  void tapYes() {
    if (question() && question()->btnYes->isShown()) tap(middleOf(*question()->btnYes));
  }

  // Closes the screen, but not the question.
  void closeBelow() {
    if (isOpen()) node_->removeFromParent();
    world_.step(0.1);
  }

  std::string sample_;
  Seclusion world_;
  Weak<View> view_;
  Weak<Node> node_;
  bool isSlow_ = false;
  int asked_ = 0;
};

}  // namespace

std::vector<std::string> closeEarly(const std::string& sample, const ClientRun& run) {
  LogRecorder log;
  {
    EarlyClosing screen(sample, run);
    screen.closeWhileOpening();
    screen.closeAfterTaps();
  }
  return log.errors();
}
