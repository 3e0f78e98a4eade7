// The base of both editions' dress-up screens: a strip of dresses, and a preview and a description
// of the selected one.
#pragma once

#include <optional>
#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/lists/commonListView.h"
#include "app/constdef/ids.h"
#include "app/game/items/dress/castleChangeScrollSingle.h"
#include "app/game/items/dress/dressStage.h"
#include "app/game/items/dress/onlyOnMapTip.h"

class dressingView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void initData(const Args& data) override { first_ = data; }
  void onExitPanel() override;

  // ---- for the code that opens the screen
  void setIsSkipRecover(bool isSkipped) { skip_ = isSkipped; }
  void setIsVoiceType() { listDress->setIsVoiceType(); }
  void setIsPlaySound(bool isOn) { listDress->isPlaySound = isOn; }

  Handle<commonListView> listDress;

 protected:
  virtual void collect() = 0;  // adds the dresses to `strip_`
  virtual void fitCell(castleChangeScrollSingle& cell) = 0;
  virtual void select(Node& item, int index);
  virtual void updataDressInfo() = 0;
  virtual void refreshCastleSkin(const Table& message) = 0;

  void updateView();
  void updateData();
  void buildStrip();
  void startOver();  // selects the first dress
  // Selects a dress with the same look, or the first dress if there is none.
  void chooseAlike(DressId dressId);
  void tellPreview();
  castleChangeScrollSingle& cellOf(Node& item) const;
  // Second edition: moves the city back to the building, with the zoom that the city had before.
  void giveCityBack(int building);

  Args first_;
  std::vector<DressRecord> strip_;
  std::optional<DressRecord> curDressData_;
  int listDressIndex_ = 0;             // from 0
  int curDressType_ = 1, btntag_ = 1;  // gDressTypes as numbers
  bool isInit_ = true;
  OnlyOnMapTip onlyOnMap_;
  Ref<dressStage> stage_;

 private:
  void showArrows(int index);
  void scrollBy(int step);

  Value worn_;               // the dress worn when the strip was last built
  double wornFor_ = 0;       // how many seconds `worn_` still lasted at that time
  bool isBuilding_ = false;  // the strip is being built and has no selected dress yet
  bool skip_ = false;
  double oldScale_ = 1;  // the city's zoom before the screen was opened
};
