// The name shown on a building while the city shows names.
#pragma once

#include "app/common/panels/baseView.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class cityBuildName : public View {
 public:
  void initWithData(const Table& data);  // {name}

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  Child<Image> background_{this, "Image_bg"};
  Child<Text> name_{this, "Text_name"};
};
