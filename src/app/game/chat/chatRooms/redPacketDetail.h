// How much each player got out of a red packet.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/lists/pagedList.h"
#include "app/state/chat/chatRecords.h"

class redPacketDetail : public touchBaseView {
 public:
  void ctor(const Args& params) override;
  // A RedPacketInfo, and the words that came with it, if they are known.
  void initData(const Args& data) override;

 private:
  void fillShare(int index, Node& row);

  Table log_;
  int currency_ = 0;
  Handle<pagedList> rows_;
};

// Fills the top of both red packet screens: the sender, the words, and how many shares have been
// taken.
void showRedPacketHead(Node& panel, const RedPacketInfo& info, const std::string& words);
