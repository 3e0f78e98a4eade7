// The hospital: which of the wounded to heal, what that costs, and how it is paid.
#pragma once

#include <map>
#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/commonSlider.h"
#include "app/game/army/hospital/hospitalResSingle.h"
#include "engine/text/text.h"

// A kind of wounded troops, and how many of them the player has chosen.
struct WoundedArmy {
  int id = 0;
  double num = 0, cur = 0;
  double seconds = 0, power = 0;  // for one soldier
  Table cost;                     // [{resid, rescount}] for one soldier
};

class hospitalSingle : public basePanel {
 public:
  void setScroll(ScrollView* scroll) { slider_->setScroll(scroll); }
  void setSliderChangeBack(Fn<void(double cur)> callBack) { changed_ = std::move(callBack); }
  void showArmy(const WoundedArmy& army);
  void setCurVal(const WoundedArmy& army);

  void ctor(const Args& params) override;

 private:
  void dismiss();

  Handle<commonSlider> slider_;
  Fn<void(double)> changed_;
  WoundedArmy army_;
  std::string name_;
};

class hospitalView : public basePanel {
 public:
  // Shows the hospital's level in the title, by default that of the player's own hospital.
  void setLV(const Value& level);
  // Refreshes the list of the wounded, from the player's troops or from a table of counts by id.
  void updateData(const Value& list = {});
  void initHospitalGuideView(const Table& list);

  void ctor(const Args& params) override;
  void onMessageListener() override;

 protected:
  struct Rows {
    double height, gap, shift;
  };
  virtual Rows rows() const { return {152, -5, 0}; }
  virtual void initUi() {}
  virtual void setTextWounded(double power);

  Child<Text> force_{this, "textWoundedForce"};
  Child<Button> selectAll_{this, "btnAllSelect"};

 private:
  struct Row {
    WoundedArmy army;
    double y = 0;
    Handle<hospitalSingle> view;
  };
  struct Totals {
    double seconds = 0, power = 0;
    std::map<int, double> need;  // the amount needed, by resource
  };
  void showBeds();
  void layOutRows();
  void showRows();
  void makeCells();
  Totals totals() const;
  void refreshRes();
  void showHealNow(double seconds, double resourceGold);
  void colorButtons();
  void judgeIsPyramidWar();
  void curTreatableCasualty();
  void selectedAll();
  void heal();
  void healNow();
  void send(int mode);

  Child<ScrollView> list_{this, "Top_Size_scrollViewHospital"};
  Child<Button> heal_{this, "btnHeal"}, healNow_{this, "btnHealNow"};
  std::vector<Row> rows_;
  std::vector<Handle<hospitalResSingle>> cells_;
  bool isInWar_ = false, isPyramidCDOut_ = true;
  double needGold_ = 0;
  Value level_;  // the level that `setLV` was given
};
