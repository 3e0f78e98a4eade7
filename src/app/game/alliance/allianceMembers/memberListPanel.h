// A screen that lists an alliance's members and keeps the list up to date.
#pragma once

#include "app/common/panels/basePanel.h"
#include "engine/widgets/scrollView.h"

class memberListPanel : public basePanel {
 public:
  void onMessageListener() override;

 protected:
  // Shows the members as they are now. If the message has `reload`, requests them again.
  virtual void refresh(const Table& message) = 0;
  // Called when the members of the player's alliance have changed, perhaps including the player's
  // own rank.
  virtual void onMemberUpdate(const Table& message) = 0;

  // Whether this is the player's alliance. The answer can change while the screen is open, when the
  // alliance admits the player.
  bool isOwn() const;
  // Shows the bar at the bottom to members of the alliance. For others, the list takes its room.
  void showBar();

  Value aid_;
  Child<ScrollView> list_{this, "Top_Size_ScrollView_member"};
  Child<Node> bottom_{this, "Bottom_Node"};
};
