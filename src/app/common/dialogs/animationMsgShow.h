// Short notices that rise over the screen and fade: what was gained, who helped, what went wrong.
// VornDShowMsgMultiTip sends them; one such panel, always on screen, shows them.
#pragma once

#include <vector>

#include "app/common/panels/basePanel.h"

class animationMsgShow : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  Tab tabMain() override;

 private:
  // Notices that are shown one after another: the next one starts when the current one has risen
  // and rested, and the current one leaves while the next one rises.
  struct Line {
    std::vector<Table> waiting;
    bool canShowMsg = true;
  };

  void saveMsgList(const Table& msgData);
  void showNext(Line& line);
  void showNextInWait();
  Tab tabShowMsg(const Table& msgData, double offsetY);
  Tab tabShowInLine(Line& line, const Ref<Node>& msgNode, double offsetY);

  Ref<Node> copyOf(const char* templateName) const;
  Ref<Node> createNode(const Table& msgData) const;
  Ref<Node> createMsgNode(const Value& msg) const;
  Ref<Node> createNode_pic(const Value& iconSprite, const Value& msg) const;
  Ref<Node> createNode_multi_pic(const Table& entries) const;
  Ref<Node> createNode_text(const Value& msg) const;
  Ref<Node> createNode_text_pic(const Value& msg, const Value& number) const;
  Ref<Node> createNode_help_tip(const Value& msg, const Value& number,
                                const Value& iconSprite) const;

  Line helpList_, queue_;
  std::vector<Table> msgDataInWait_;  // notices that start shortly after each other
  bool canShowInWaitMsg_ = true;
};
