// The collection book: a card for each of the castle's looks, in colour if the player has the look,
// and the points of the collection.
#pragma once

#include <vector>

#include "app/common/panels/basePanel.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/windowedList.h"

// A tab with all looks, or with those of one rarity.
struct DegreeTab {
  const char* button;
  int degree;  // 0 for all
  const char* text;
  double width;  // the room for its text
};

class castleIllustrationView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;

 protected:
  static const std::vector<DegreeTab>& tabs();
  virtual void nameTab(Button& button, const DegreeTab& tab);
  virtual void showChosen(const DegreeTab& tab) {}
  // The positions of the cards' upper right corners, and the distances between them.
  struct Grid {
    double right, across, top, down;
    double mirror;  // the width in which the positions are mirrored
    Color empty;    // colour of the text shown if there are no cards
  };
  virtual Grid grid() const;
  virtual void grayCard(Node& card, bool isGray);
  virtual std::vector<int> countedForPoints(const std::vector<int>& owned) { return owned; }

 private:
  void choose(const DegreeTab& tab);
  void layCards();
  void fillCard(int index, Node& card);
  void showCounts();

  Table shown_;             // dresses by skin
  std::vector<int> skins_;  // the newest first
  Ref<Node> card_;
  Ref<WindowedList> cards_;
  Child<ScrollView> list_{this, "Top_Size_scrollView_item"};
  Child<Text> empty_{this, "Text_empty"};
};
