// The line from a technology of the war academy to one that requires it. It is lit once the
// requirement is met.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/constdef/ids.h"
#include "engine/effects/drawNode.h"

class warTechnologyScrollLine : public baseView {
 public:
  struct Way {
    TechnologyId id, toid;  // the technology, and one that it requires
    std::string type;       // type of the tree
    Point pos;              // vector from `id` to `toid`
  };
  // The lines of a tree are drawn on two shared nodes, one for the dark lines and one for the lit
  // ones.
  void initData(const Way& way, DrawNode* grayLines = nullptr, DrawNode* litLines = nullptr);
  void updateLine();

  void onMessageListener() override;

 protected:
  virtual void addLine(bool isLit, DrawNode* grayLines, DrawNode* litLines);
  // Animates the light from the required technology to the one that requires it.
  virtual void addHightlight();
  virtual bool becomesLit() const { return isEarned(); }
  bool isEarned() const;

  Way way_;

 private:
  bool lineLight_ = false;
};
