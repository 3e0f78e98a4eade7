// The tree of a kind of research. Its layout tells the places of the technologies. Only what is
// near the view has nodes.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/constdef/ids.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

// A technology in a tree. Its node passes from one technology to another while the tree is
// scrolled.
class researchTreeSingle : public baseView {
 public:
  virtual void initData(TechnologyId tid, const std::string& type) = 0;
  virtual Button& btnBg() = 0;

 protected:
  // The areas of neighbours overlap: a tap between two technologies opens one.
  static void openDetails(const Args& technology);
};

class researchTree : public basePanel {
 public:
  // Makes nodes for what has come near the view, of those that have gone from there first.
  void initCollegeList();
  // Shows the technology. Returns its place in the tree, 1 when it isn't in it.
  int jumpToTechnologyByID(TechnologyId tid);
  // The same; null when the technology has no node.
  researchTreeSingle* getCollegeSingleById(TechnologyId tid);

 protected:
  struct Icon {
    TechnologyId id;
    Node* base;  // its place
    Handle<researchTreeSingle> view;
  };
  // Reads the tree of that type, and finds the places of its technologies.
  void readTree(const std::string& type);
  virtual Handle<researchTreeSingle> makeSingle() = 0;
  void followScrolling();

  ScrollView* scroll_ = nullptr;
  std::string treeType_;
  std::vector<Icon> arrTechnologyIcon_;
  double aboveBase_ = 0;    // how far above its place a technology stands
  double leastScroll_ = 0;  // shorter ways make no new nodes

 private:
  std::vector<Handle<researchTreeSingle>> tableSpare_;
  std::optional<double> offsetY_;
};
