// The home of the player's alliance.
#pragma once

#include "app/common/basePanel.h"
#include "app/game/alliance/allianceMainScroll.h"
#include "engine/widgets/button.h"

// A base that an edition can derive from: it replaces the virtual methods and reuses the protected
// steps and nodes, while the private texts are out of its reach.
class allianceMainView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void endShow() override;
  Node* gameGuide_getTarget(std::string_view itemName, const Table& parameters) override;

 protected:
  // ---- what the second edition has otherwise
  virtual std::string leaderLine(const std::string& name) const;
  virtual void refreshFlag();
  virtual int inviteCount() const;

  void setTitle();
  void bindButtons(std::string_view memberList);
  void refreshAllianceData();

  Handle<allianceMainScroll> scroll_;
  Child<Node> flag_{this, "Node_flag"};

 private:
  void refreshBadge();

  // These are found by their names in the layout, so renaming a node there means changing its
  // string here.
  Child<Text> name_{this, "Text_alliance"};
  Child<Text> leader_{this, "Text_leader"};
  Child<Text> power_{this, "Text_power"};
  Child<Text> members_{this, "Text_member"};
  Child<Text> language_{this, "Text_language"};
  Child<Node> badge_{this, "Image_invites"};
};
