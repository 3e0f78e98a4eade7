// The second edition's dress screen for castles, scenes, nameplates, march lines and castle
// effects, previewed in the city or on the map. Dresses that the player doesn't own are obtained
// elsewhere, through items.
#pragma once

#include "app/common/widgets/sidesScale9Node.h"
#include "app/constdef/ids.h"
#include "app/game/items/dress/dressingView.h"
#include "engine/widgets/button.h"

class zym_castleChangeView : public dressingView {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void onEnterPanel() override;  // data: optionally the dress to begin with
  void endShow() override;
  void onExitPanel() override;

  // ---- for the code that opens the screen
  void jumpToDressByID(DressId dressID);
  void showScene();

 private:
  enum Filter { All = 1, NotOwned = 2, Owned = 3 };

  // ---- the screen and the city behind it
  void toggleNight();
  void showNight(std::optional<bool> isNight);
  Rect previewArea() const;

  // ---- categories, filters and the strip: zym_castleChangeStrip.cpp
  void buildCategories();
  void buildFilters();
  void selectCategory(int category);
  void tapCategory(int category);
  void tapFilter(int filter);
  void useFilter(int filter);
  void setFilter(int filter);
  void colorFilters();
  void showFilters(bool areShown);
  Table looks(int category) const;
  Table held(int category) const;
  bool isOwnAllDress() const;
  void collect() override;
  void rankLooks(const Table& all, const Table& held);
  void fitCell(castleChangeScrollSingle& cell) override;
  void select(Node& item, int index) override;
  void refreshDressRed();
  Button& categoryButton(int category) const;

  // ---- the preview: zym_castleChangeStage.cpp
  void buildStage();
  void placeCastle();
  void zoomCastle();
  void changeWorld(bool toWorld);
  void refreshCastleSkin(const Table& message) override;
  void refreshMask();

  // ---- information about the dress: zym_castleChangeInfo.cpp
  void fitInfo();
  void updataDressInfo() override;
  void showActions();
  void openTimeUp();
  void use();
  void obtain();

  int tag_ = All;
  bool isSort_ = true;        // the next refresh sorts all looks again
  bool isShowSence_ = false;  // other code, not the player, selects the dress: no sound
  bool isNight_ = false;
  std::vector<int> ranking_;  // skins in the order of the unfiltered strip
  Ref<Image> scene_;
  Ref<sidesScale9Node> mask_;
};
