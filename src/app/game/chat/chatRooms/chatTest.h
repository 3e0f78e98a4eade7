// A test screen for developers: every kind of chat cell, made from samples, and a page that turns.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/game/chat/chatRooms/cells/chatNodeFactory.h"
#include "engine/effects/pageTurn.h"

class chatTest : public basePanel {
 public:
  void ctor(const Args& params) override;
  // Shows the test with that name in place of the page.
  void initData(const Args& name) override;

  void testPageTurn3D();
  void testPageTurn3DAnimation();
  void testAllBubbles();
  void testAllTextNodes();
  void testAllChatNodes();
  void testAudioNodes();
  void testAllRedPacketNodes();
  void testHeadNodes();
  void testNameNodes();
  void testDateAndSysTip();
  void testGroupNodes();
  void testAllGroupBubbles();
  void testParser();

 private:
  struct Cell {
    Ref<Node> node;
    int direction;  // gChatDirection
  };
  Cell makeCell(int nodeType, ChatRecord record);
  // Shows a cell of that type for each bubble skin.
  void testSkins(int nodeType, ChatRecord (*recordOf)(int bubbleId), bool isDebug);
  // Lists the cells from top to bottom, each `fromEdge` points from the edge on its side.
  void showColumn(const std::vector<Cell>& cells, double fromEdge, double below = 10);
  PageTurn& addPage(const char* frame);
  void testPageTurn3DBack();
  void setProgress(double progress);
  void clearPages();

  std::vector<Ref<Node>> pageParts_;
  std::vector<PageTurn*> pages_;  // the front and the back of the page that turns
};
