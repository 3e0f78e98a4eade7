// The tree of the war academy. Lines lead to each technology from those that it requires.
#pragma once

#include "app/game/city/research/researchTree.h"
#include "engine/effects/drawNode.h"

class warTechnologyScrollView : public researchTree {
 public:
  void initData(const Args& data) override;  // the type of the tree

  void ctor(const Args& params) override;

 protected:
  virtual void initUI() {}
  virtual void autoFit() {}
  virtual void addBackgroundEffect();
  // Draws the line from `needed` to the technology that requires it.
  virtual void addLine(const Icon& icon, const Icon& needed);
  Handle<researchTreeSingle> makeSingle() override;

 private:
  void initLines();

  Child<Node> single_{this, "node_single"};
  Ref<DrawNode> grayLines_ = make<DrawNode>(), litLines_ = make<DrawNode>();
};
