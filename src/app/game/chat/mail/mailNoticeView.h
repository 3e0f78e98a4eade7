// A note on a mail that has just come: it slides in at the top of whatever is open, and leaves by
// itself. A tap on it opens the mail.
#pragma once

#include "app/state/battles/mailMgr.h"
#include "engine/text/text.h"

class mailNoticeView : public View {
 public:
  void showMail(const Mail& mail);
  // Adds it to the screen. `gone` runs when it has left, by itself or by a tap.
  void show(Fn<void()> gone);

 protected:
  void ctor(const Args& params) override;

 private:
  void leave();

  Child<Node> note_{this, "Node_note"};
  Mail mail_;
  Fn<void()> gone_;
};
