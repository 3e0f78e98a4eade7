/*
 * Gives a row 55 of extra height, and shows or hides its `Node_img` as the picture.
 */
#include "app/game/city/embassy/reinforcementsSingle.h"

class zym_reinforcementsSingle : public reinforcementsSingle {
 protected:
  double extraHeight() const override { return 55; }
  void showPicture(bool isShown) override { node().at("Node_img").setVisible(isShown); }
};

VIEW_OVERLAY(reinforcementsSingle, .isPart = true);
