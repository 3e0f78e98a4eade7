// The home of the player's alliance.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/game/alliance/allianceHome/allianceHead.h"
#include "app/game/alliance/allianceHome/allianceMainScroll.h"
#include "engine/widgets/button.h"

// Owns the scroll part and the head. Subclasses can replace the two refresh steps and reuse the
// title and the buttons.
class allianceMainView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void endShow() override;
  Node* gameGuide_getTarget(std::string_view itemName, const Table& parameters) override;

 protected:
  // ---- differences of the second edition
  virtual void refreshAllianceData();
  // Runs as part of refreshAllianceData and also alone when the flag changes, so an override must
  // not rely on the head having just been filled.
  virtual void refreshFlag();

  void setTitle();
  void bindButtons(std::string_view memberList);

  Handle<allianceMainScroll> scroll_;
  AllianceHead head_{this};

 private:
  void refreshBadge();

  Child<Node> badge_{this, "Image_invites"};
};
