// The second edition: smaller flags, one line for the time, and the result as one picture.
#include "app/common/language/valueTexts.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/constdef/edition.h"
#include "app/game/wars/pyramidWar/pyramidBattleHistoryView.h"

class zym_pyramidBattleHistoryView : public pyramidBattleHistoryView {
 protected:
  void showTimes(Node& cell, const std::string& date, const std::string& range) override {
    setChildText(cell, "Text_time", date + " " + leftToRight(range));
    for (const char* flag : {"Node_leftFlag", "Node_RightFlag"}) cell.at(flag).setScale(0.25);
  }
  void showResult(Node& cell, bool isWon) override {
    cell.at("Image_state").showFrame(resbw(isWon ? "win.png" : "lost.png"));
  }
};

VIEW_OVERLAY(pyramidBattleHistoryView);
