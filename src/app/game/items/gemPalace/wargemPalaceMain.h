// The halls of the gem palace, as a page of the war gem screen.
#pragma once

#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/game/items/gemPalace/wargemPalaceHallTypeSingle.h"

class wargemPalaceMain : public basePanel {
 public:
  // Fits the page to the node that holds it.
  void doLayoutWithParent();
  void onMessageListener() override;

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;
  virtual void autoFit() {}
  virtual double lowerLaceY() const { return 0; }
  virtual const char* hallsNode() const { return "Node_Hall_SingleItems"; }
  struct HelpColors {
    const char *title, *highlight, *text;
    const char* gems[5];  // red, yellow, blue, green, purple
  };
  virtual const HelpColors& helpColors() const;

  std::vector<Handle<wargemPalaceHallTypeSingle>> halls_;

 private:
  void refresh();
  void showHelp();
};
