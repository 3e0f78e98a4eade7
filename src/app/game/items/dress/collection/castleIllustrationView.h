// The collection book: a card for each look that a castle can have, in colour where the player owns
// it, and what his collection is worth.
#pragma once

#include <vector>

#include "app/common/panels/basePanel.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/windowedList.h"

// Shows all looks, or those of one degree of rarity.
struct DegreeTab {
  const char* button;
  int degree;  // 0 for all
  const char* text;
  double width;  // of its letters
};

class castleIllustrationView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;

 protected:
  static const std::vector<DegreeTab>& tabs();
  virtual void nameTab(Button& button, const DegreeTab& tab);
  virtual void showChosen(const DegreeTab& tab) {}
  // Where the cards' upper right corners stand, and how far apart.
  struct Grid {
    double right, across, top, down;
    double mirror;  // the width in which right-to-left layouts turn the places round
    Color empty;    // of the words in their place
  };
  virtual Grid grid() const;
  virtual void grayCard(Node& card, bool isGray);
  // The castles whose points count.
  virtual std::vector<int> countedForPoints(const std::vector<int>& owned) { return owned; }

 private:
  void choose(const DegreeTab& tab);
  void layCards();
  void fillCard(int index, Node& card);
  void showCounts();

  Table shown_;             // by skin, its dresses
  std::vector<int> skins_;  // the newest first
  Ref<Node> card_;
  Ref<WindowedList> cards_;
  Child<ScrollView> list_{this, "Top_Size_scrollView_item"};
  Child<Text> empty_{this, "Text_empty"};
};
