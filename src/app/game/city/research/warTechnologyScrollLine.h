// The way from a technology of the war academy to one that needs it: lit once that can be learnt.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/constdef/ids.h"
#include "engine/effects/drawNode.h"

class warTechnologyScrollLine : public baseView {
 public:
  struct Way {
    TechnologyId id, toid;  // the technology, and what it needs
    std::string type;       // of the tree
    Point pos;              // from the technology to what it needs
  };
  // The lines of a tree share two nodes to be drawn on, those that are lit the second.
  void initData(const Way& way, DrawNode* grayLines = nullptr, DrawNode* litLines = nullptr);
  void updateLine();

  void onMessageListener() override;

 protected:
  virtual void addLine(bool isLit, DrawNode* grayLines, DrawNode* litLines);
  // The light runs from what is needed to the technology.
  virtual void addHightlight();
  // Whether a dark line turns lit now.
  virtual bool becomesLit() const { return isEarned(); }
  bool isEarned() const;

  Way way_;

 private:
  bool lineLight_ = false;
};
