// Base of the alliance rankings: the columns, the rows, and opening an alliance's profile.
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
// The places to load around `place`, in a ranking that ends at `last`.
RankRange rangFactory(int place, int last);

class pyramidRanking : public basePanel {
 public:
  void onMessageListener() override;

 protected:
  struct Form {
    const char* title;            // text key
    const char* list;             // the scroll view's name
    const char* tag;              // identifies this ranking's requests for a profile
    bool marksOwn;                // highlights the row of the player's alliance
    const char *kingdom, *place;  // text key for a row's kingdom, and its parameter
  };
  void initForm(const Form& form);
  void showRows(const Table& rows);
  // Shows a note if there is nothing to list.
  virtual void checkNoRecord(bool isEmpty);
  void showMyRank();
  // Makes a tap on the player's rank call `act`. The text grows while it is pressed.
  void bindMyRank(Fn<void()> act);
  void jumpTo(int rank);

  int myRank = 0;  // 0 or less without a rank
  Handle<ctGridScroll> list_;

 private:
  Ref<Node> createSingle(const PyramidRankRow& row);
  void sMsgReqInfoBack(const Table& message);

  Form form_{};
  bool isShown_ = false;
  Child<Node> template_{this, "Panel_item"};
  Child<Text> noRecord_{this, "Center_Text_noRecord"};
};
