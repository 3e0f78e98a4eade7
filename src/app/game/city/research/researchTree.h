// The tree of one kind of research. The layout defines where the technologies are. Only those near
// the visible part have nodes.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/constdef/ids.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

// A technology in a tree. Its node is reused for other technologies while the tree is scrolled.
class researchTreeSingle : public baseView {
 public:
  virtual void initData(TechnologyId tid, const std::string& type) = 0;
  virtual Button& btnBg() = 0;

 protected:
  // Opens the details only once: the touch areas of neighbours overlap, so a tap between two
  // technologies hits both.
  static void openDetails(const Args& technology);
};

class researchTree : public basePanel {
 public:
  // Gives nodes to the technologies near the visible part. Reuses the nodes of those that are no
  // longer near it.
  void initCollegeList();
  // Scrolls to the technology. Returns its number in the tree, or 1 when it isn't in the tree.
  int jumpToTechnologyByID(TechnologyId tid);
  // Scrolls to the technology and returns its view. For an id that isn't in the tree, doesn't
  // scroll, and returns the first technology's view if there is one.
  researchTreeSingle* getCollegeSingleById(TechnologyId tid);

 protected:
  struct Icon {
    TechnologyId id;
    Node* base;  // the technology's place in the layout
    Handle<researchTreeSingle> view;
  };
  // Reads the tree of that type, and finds the places of its technologies.
  void readTree(const std::string& type);
  virtual Handle<researchTreeSingle> makeSingle() = 0;
  void followScrolling();

  ScrollView* scroll_ = nullptr;
  std::string treeType_;
  std::vector<Icon> arrTechnologyIcon_;
  double aboveBase_ = 0;    // how far technologies are above their base nodes
  double leastScroll_ = 0;  // scrolling less than this doesn't update the nodes

 private:
  std::vector<Handle<researchTreeSingle>> tableSpare_;
  std::optional<double> offsetY_;
};
