// Tells in large letters what has just happened, one thing after another, ahead of all windows that
// open by themselves.
//
// It lies on the main screen, below all panels, and takes no touch: one that begins anywhere ends
// it, and does what it was meant for.
#pragma once

#include <string>

#include "app/common/panels/basePanel.h"

class momentView : public basePanel {
 public:
  // Queues the view of that name, which must be one of these, unless it waits already. It comes
  // again while something is left that a panel has cut short.
  static void offer(const std::string& name, bool (*isWaiting)());

  // Whether no panel lies over it, but for a note that leaves by itself, such as the call to a
  // rally.
  static bool isMainScreenSeen();

  // Whether one is told now, which a note at the top of the screen would cover. One that begins
  // while a node of this name stands in the alert layer is told below that.
  static bool isTold();
  static constexpr const char* kNote = "noteAboveMoments";

  void ctor(const Args& params) override;
  // It isn't on the stack of panels.
  void onEnterOther() override;
  void onExitOther() override;

 protected:
  // Shows the next that waits; false if there is none.
  virtual bool showNext() = 0;
  // That one has been read, or was taken away before anybody could, by a panel or a login: then it
  // has still to be told.
  virtual void read() {}
  virtual void putBack() = 0;
  // The player has seen enough: what else waits is past.
  virtual void forget() = 0;
  // Whether a touch is the view's own affair.
  virtual bool isMeant(const Touch& touch) const { return false; }

  // Lets the moment come, stay and go, and shows the next. `beforeEnd` runs so many seconds before
  // it goes.
  void play(double stay, double early = 0, Fn<void()> beforeEnd = {});
  void noteRead();

  // It lies over all panels: the player looks at what he has just done there.
  bool isOverPanels_ = false;

 private:
  void goOn();
  void leave();

  Child<Node> done_{this, "Top_Node_done"};
  bool (*isWaiting_)() = nullptr;  // null for one that wasn't offered
  int listener_ = 0;
  bool isRead_ = true;
  bool isLeaving_ = false;
};
