// The title row of a screen, with its close button. The node's origin is at the upper edge.
#pragma once

#include "app/constdef/ids.h"
#include "engine/scene/view.h"
#include "engine/widgets/button.h"

class commonFramTitle : public View {
 public:
  void setTitle(const std::string& text);
  Text* returnTitle() const { return title_.get(); }
  // Scales the title down if it is too wide.
  void setTitleSize();
  void setTitleWidthHeight(Size size);
  void setTitleWidthEx(double width);
  void setFontSize(double size);
  void setTitleBgClickCallBack(Fn<void()> callBack);
  // Does nothing, because layouts are mirrored as a whole.
  void setArLayout() {}

  // While the background and the title are hidden, only the player's resources are shown.
  void setBackgroundAndTitleVisible(bool isVisible);
  // The position of the resource's picture, in world coordinates.
  Point getResWorldPos(ResourceId resourceId);
  void runAnimation();

  void onEnter() override;

 protected:
  void ctor(const Args& params) override;

 private:
  View* resources();

  Child<Text> title_{this, "Text_title"};
  Child<Node> bar_{this, "Node_titleBar"};
  Child<Node> background_{this, "Image_titleBg"};
  Child<Node> resourceRow_{this, "CCS_commonResBanner_title"};
  Child<Button> close_{this, "Button_close"};
  Child<Button> help_{this, "Button_help"};
  Handle<View> resources_;
  Size titleRoom_{380, 52};
};
