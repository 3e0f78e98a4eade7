// One of the three sizes of a donation: what it costs and earns, and a button that calls the
// handler if the player can pay.
#pragma once

#include <string_view>

#include "app/common/panels/basePanel.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/ids.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class allianceScienceBtn : public basePanel {
 public:
  using DonateCall = Fn<void(ScienceId technologyId, int tier)>;

  void ctor(const Args& params) override;
  void onMessageListener() override;
  void setHandle(DonateCall handle) { handle_ = std::move(handle); }
  void setDonateType(int tier) { type = tier; }    // gAScienceDonateType for the next `initData`
  void initData(const Args& technology) override;  // {id, lv}
  Button& getBtnDonate() const { return *donate_; }

 private:
  void updateView();
  void updateAdd();
  void showAdd(const char* sprite, const char* label, double amount, bool isHonour);
  void addEffect(Node& sprite, bool isHonour, bool remove);
  void resUpdate();
  void btnStateChange(bool isEnabled);
  void donate();

  int type = gAScienceDonateType::Junior;
  Table tableBtnData;
  double cost_ = 0, honor_ = 0;
  int rid = 0;  // the resource that is needed, if any
  bool resEnough = false;
  DonateCall handle_;
  Child<Button> donate_{this, "Button_donate"};
  Child<Text> need_{this, "Text_need"};
};
