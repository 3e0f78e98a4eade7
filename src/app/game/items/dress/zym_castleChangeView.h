// The second edition's way of dressing up: castle, scene, nameplate, march line and castle effect,
// seen in the city or on the map. What isn't owned is had elsewhere, by items.
#pragma once

#include <array>
#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/lists/commonListView.h"
#include "app/common/widgets/sidesScale9Node.h"
#include "app/game/items/dress/castleChangeScrollSingle.h"
#include "app/game/items/dress/dressStage.h"
#include "app/game/items/dress/onlyOnMapTip.h"
#include "engine/widgets/button.h"

class zym_castleChangeView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void initData(const Args& data) override;  // optionally the dress to begin with
  void onEnterPanel() override;
  void endShow() override;
  void onExitPanel() override;

  // ---- for whoever opens it
  void setIsSkipRecover(bool isSkipped) { skip_ = isSkipped; }
  void jumpToDressByID(const Value& dressID);
  void showScene();
  void setIsVoiceType() { listDress->setIsVoiceType(); }
  void setIsPlaySound(bool isOn) { listDress->isPlaySound = isOn; }

  Handle<commonListView> listDress;

 private:
  enum Filter { All = 1, NotOwned = 2, Owned = 3 };

  // ---- the screen and the city behind it
  void toggleNight();
  void showNight(std::optional<bool> isNight);
  void tellPreview();
  Rect previewArea() const;

  // ---- categories, filters and the strip: zym_castleChangeStrip.cpp
  void buildCategories();
  void buildFilters();
  void selectCategory(int category);
  void tapCategory(int category);
  void tapFilter(int filter);
  void useFilter(int filter);
  void colorFilters();
  void showFilters(bool areShown);
  Table looks(int category) const;
  Table held(int category) const;
  bool isOwnAllDress() const;
  void updateView();
  void updateData();
  void rankLooks(const Table& all, const Table& held);
  void buildStrip();
  void select(Node& item, int index);
  void showArrows(int index);
  void scrollBy(int step);
  void refreshDressRed();
  Button& categoryButton(int category) const;
  castleChangeScrollSingle& cellOf(Node& item) const;

  // ---- the preview: zym_castleChangeStage.cpp
  void buildStage();
  void placeCastle();
  void zoomCastle();
  void changeWorld(bool toWorld);
  void refreshCastleSkin(const Table& message);
  void refreshMask();

  // ---- what is known of the dress: zym_castleChangeInfo.cpp
  void fitInfo();
  void updataDressInfo();
  void showActions();
  void openTimeUp();
  void use();
  void obtain();

  Args first_;
  std::optional<DressRecord> curDressData_;
  int curDressType_ = 1, btntag_ = 1;  // categories are gDressTypes as numbers
  int tag_ = All;
  bool isSort_ = true;        // the next refresh orders all looks anew
  bool isShowSence_ = false;  // the screen chooses by itself, without a sound
  bool isInit_ = true;
  bool isBuilding_ = false;  // the strip, which has no chosen dress until it is whole
  bool skip_ = false;
  bool isNight_ = false;
  double oldScale_ = 1;  // of the city, before
  int listDressIndex_ = 0;
  std::vector<int> ranking_;  // skins, in the order of the strip that shows all
  std::vector<DressRecord> strip_;
  OnlyOnMapTip onlyOnMap_;

  Ref<dressStage> stage_;
  Ref<Image> scene_;
  Ref<sidesScale9Node> mask_;
};
