// One of the fountain's wells: what a wish there brings, and what it costs.
#pragma once

#include <optional>

#include "app/common/panels/baseView.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

struct Well {
  int resid = 0;
  double needGold = 0;
  std::optional<Table> resper = {};  // {otherTotal, actTotal, resTotal}, see `treviFountainCtrl`
  bool isLocked = true;
  std::string name = {};  // a text key; only the second edition shows the name
};

class treasureHuntSingle : public baseView {
 public:
  // Makes a wish. Returns false if it wasn't sent, because the player has to answer a question or
  // lacks gold.
  using Hunt = Fn<bool(const Well& well, treasureHuntSingle& single)>;

  void ctor(const Args& params) override;
  void setHuntHandl(Hunt handler) { hunt_ = std::move(handler); }
  void initData(const Well& well, bool isFree);
  virtual void setIsFree(bool isFree);
  virtual void harvestEffect(bool isOn);
  // Stops repeating the wish, even if a finger still rests on the button.
  void stop() { isStopped_ = true; }
  Node& wishButton() { return *button_; }
  bool isLocked() const { return well_.isLocked; }

 protected:
  // What the second edition does differently.
  virtual std::string pictureOf(int resid) const;
  virtual void showLocked(bool isLocked);
  virtual void showAmounts() {}

  void fitPrice(double width);

  Well well_;
  Child<Button> button_{this, "Button_wish"};
  Child<Node> resources_{this, "Node_res"}, priceRow_{this, "Node_price"};
  Child<Text> free_{this, "Text_free"}, price_{this, "Text_price"}, lock_{this, "Text_lock"};

 private:
  void btnSingleClick(const struct Touch& touch);
  void repeatWish();
  void wish();

  Hunt hunt_;
  bool isStopped_ = false, isMoved_ = false, isRepeating_ = false;
  TimerId hold_ = 0;
};
