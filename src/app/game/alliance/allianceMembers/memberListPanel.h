// A screen that lists an alliance's members, and follows what happens to them.
#pragma once

#include "app/common/panels/basePanel.h"
#include "engine/widgets/scrollView.h"

class memberListPanel : public basePanel {
 public:
  void onMessageListener() override;

 protected:
  // Shows the members as they are now. A message with `reload` asks for them again.
  virtual void refresh(const Table& message) = 0;
  // The members of the player's alliance have changed, perhaps his own rank too.
  virtual void onMemberUpdate(const Table& message) = 0;

  // Whether it is the player's alliance, which may take him in while he looks at it.
  bool isOwn() const;
  // The bar at the bottom is for members; without it the list has its room, too.
  void showBar();

  Value aid_;
  Child<ScrollView> list_{this, "Top_Size_ScrollView_member"};
  Child<Node> bottom_{this, "Bottom_Node"};
};
