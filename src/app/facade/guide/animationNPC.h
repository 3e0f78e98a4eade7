// The figure that guides the player: a hero in the first edition, a picture in the second.
// VornDCreateGuideNPC creates and places it.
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
  // Mirrors the figure without moving it.
  void setNPCFlippedX();

  // Shows a picture instead of the figure.
  virtual void setNpcImage(const std::string& name, std::optional<Point> pos = {});
  void setNewPos(Point pos) { image_->setPosition(pos); }
  void setImgFlippedX(bool isFlipped);

  void setSpineNpcOffsetPos(double dx, double dy);
  // Shows the player's own lord instead of the figure.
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
