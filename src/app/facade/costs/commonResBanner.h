// A row of the player's resources with their counts, always up to date.
#pragma once

#include <vector>

#include "app/common/panels/baseView.h"
#include "app/constdef/ids.h"
#include "engine/text/text.h"

class commonResBanner : public baseView {
 public:
  void setResources(const std::vector<int>& ids);
  // The node of a resource's picture; null when the banner doesn't show that resource.
  Ref<Node> getResIcon(ResourceId resourceId);
  void onMessageListener() override;

 protected:
  void ctor(const Args& params) override;

 private:
  struct Item {
    int id;
    Ref<Node> node;
    Text* count;
  };
  void refresh();

  Child<Node> template_{this, "Node_resource"};
  std::vector<Item> items_;
};
