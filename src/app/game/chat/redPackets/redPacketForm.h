// The base of the forms for all kinds of red packets. The sending screen shows one form at a time
// and lends it the send button.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/game/chat/redPackets/amountField.h"
#include "app/game/chat/redPackets/packetReceivers.h"
#include "engine/widgets/button.h"

class basePanel;

class redPacketForm : public baseView {
 public:
  void setBtnSend(Button& button);
  void setCrunPanel(basePanel& screen);
  virtual void initData(int itemID) {}

 protected:
  void construct() override;
  // Returns why the packet can't be sent although everything is filled in, or an empty string if it
  // can.
  virtual std::string obstacle() const { return {}; }
  virtual bool isFilled() const { return false; }
  virtual void send() {}
  // Brings the numbers within their limits.
  virtual void checkValid() { shares_->check(); }

  void updateCreateBtnTouchEnable();
  void btnSendCallback();
  // Sends the packet by using the item `itemID_`. On success the screen closes and the chat shows
  // the packet; otherwise the form stays as it is.
  void useItem(double gold, const std::string& text, const Table& more = {});
  void closseView();

  int itemID_ = 0;
  Button* btnSend = nullptr;
  Weak<View> screen_;
  Handle<packetReceivers> receivers_;
  Handle<amountField> shares_;
};

// A list that folds out of a button, with the chosen entry marked.
class foldedChoice : public View {
 public:
  struct Parts {
    Node *list, *row, *button, *arrow;
  };
  void init(const Parts& parts, const std::vector<std::string>& texts, Fn<void(int)> chosen);
  void choose(int index);  // from 0
  int chosen() const { return chosen_; }
  void showSort(bool isOpen);
  // Closes the list after a touch beside it.
  void touchCloseSort();

 private:
  Parts parts_{};
  std::vector<Node*> rows_;
  Fn<void(int)> handler_;
  int chosen_ = -1;
};
