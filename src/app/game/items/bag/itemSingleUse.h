// Asks how many of an item to use.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/commonSlider.h"
#include "app/game/items/bag/resourceShortage.h"
#include "app/state/items/backpackCtrl.h"

class itemSingleUse : public touchBaseView {
 public:
  // `data`: {id, count, bestNum}, and optionally a notice that replaces the usual one. `bestNum` is
  // the count to start with.
  void initData(const Args& data) override;
  // Selects enough items to cover what the player is short of. For `needList` see
  // `ResourceShortage::set`.
  void setNeedResCount(const Table& needList);
  // Sets what happens when the player confirms: `handle` is called with the view and {id, num}, and
  // nothing is sent to the server.
  void setHandle(const Function& handle) { handle_ = handle; }
  // Lets a flow wait until the view closes. The flow gets the count if the player confirmed.
  Tab tabProxy();
  void onMessageListener() override;

 protected:
  struct Colors {
    Color editBox;
    ResourceShortage::Colors need;
  };
  virtual Colors colors() const;
  void ctor(const Args& params) override;

 private:
  double chosen() const { return slider_->getSliderCurValue(); }
  void showHeld(double count);
  void setSlider(double value);
  void valueChanged(double value);
  void showYield();
  void coverNeed();
  void confirm();

  Child<Text> notice_{this, "Text_notice"};
  Child<Text> denominator_{this, "Text_denominator"};
  Child<Text> resNotice_{this, "Text_resNotice"};
  Child<Text> resNeed_{this, "Text_resNeed"};
  Child<Button> use_{this, "Button_use"};
  Handle<commonSlider> slider_;
  BagItem item_;
  std::string msg_;
  ResourceShortage need_{true};
  Function handle_;
};
