// The figure of whoever guides the player: a hero in the first edition, in the second a picture.
// VornDCreateGuideNPC places it.
#pragma once

#include <optional>
#include <string>

#include "app/common/panels/basePanel.h"
#include "engine/pictures/sprite.h"

class animationNPC : public basePanel {
 public:
  void setNPCScale(double scale) { group_->setScale(scale); }
  // Places the figure, by default in the middle of the screen.
  void setNPCPosition(const Value& x = {}, const Value& y = {});
  // Mirrors the figure, which stays in its place.
  void setNPCFlippedX();

  // A picture in place of the figure.
  virtual void setNpcImage(const std::string& name, std::optional<Point> pos = {});
  void setNewPos(Point pos) { image_->setPosition(pos); }
  void setImgFlippedX(bool isFlipped);

  void setSpineNpcOffsetPos(double dx, double dy);
  // The player's own lord.
  void addLordSpineAnimation(const Value& imageId, Point pos);
  void playBlinkAction();

 protected:
  void ctor(const Args& params) override;
  virtual void initUi();

  Child<Node> group_{this, "Center_Node_npc"};
  Child<Node> figure_{this, "Panel_1"};
  Child<Image> image_{this, "Image_1"};
};

Handle<basePanel> VornDCreateGuideNPC(double scale, Point pos, bool isFlipX = false);
