// What the rankings of alliances share: the columns, the rows, and the way to an alliance's
// profile.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/lists/dynamicScroll.h"
#include "app/state/contests/pyramidWar/pyramidWarRecords.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

// Places of a ranking, both ends included.
struct RankRange {
  int startrank = 0, endrank = 0;
  bool operator==(const RankRange&) const = default;
};
// Those that are loaded around a place, when the ranking ends at `last`.
RankRange rangFactory(int place, int last);

class pyramidRanking : public basePanel {
 public:
  void onMessageListener() override;

 protected:
  struct Form {
    const char* title;            // text key
    const char* list;             // the scroll view's name
    const char* tag;              // tells whose question a profile answers
    bool marksOwn;                // the own alliance's row
    const char *kingdom, *place;  // the text of a row's kingdom, and its parameter
  };
  void initForm(const Form& form);
  // Puts the rows into the list, anew each time.
  void showRows(const Table& rows);
  // Tells when there is nothing to show.
  virtual void checkNoRecord(bool isEmpty);
  void showMyRank();
  // Grows while it is pressed.
  void bindMyRank(Fn<void()> act);
  void jumpTo(int rank);

  int myRank = 0;  // 0 and less is none
  Handle<ctGridScroll> list_;

 private:
  Ref<Node> createSingle(const PyramidRankRow& row);
  void sMsgReqInfoBack(const Table& message);

  Form form_{};
  bool isShown_ = false;
  Child<Node> template_{this, "Panel_item"};
  Child<Text> noRecord_{this, "Center_Text_noRecord"};
};
