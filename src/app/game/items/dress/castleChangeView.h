// The dress-up screen. The player tries on looks for the castle, its nameplate and the marches,
// from the shop or the wardrobe, and buys, activates or wears them. The city is visible in the
// upper part.
#pragma once

#include "app/constdef/ids.h"
#include "app/game/items/dress/dressDurations.h"
#include "app/game/items/dress/dressOffer.h"
#include "app/game/items/dress/dressingView.h"

class castleChangeView : public dressingView {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  // The data may contain the first dress to select, and whether to look for it in the shop.
  void onEnterPanel() override;
  void endShow() override;
  void onExitPanel() override;

  // ---- for the code that opens the screen
  // Selects the tab for the dress's kind, and a dress with the same look.
  void jumpToDressByID(DressId dressID, bool toShop);
  // Shows, at the side of the screen, the bonuses of a dress. Hides them if the dress gives none
  // while it is worn.
  void createBuffInfo(DressId dressId);

 private:
  enum Tab { Shop = 1, Wardrobe = 2 };

  // ---- tabs, menu and strip
  void changeBtn(bool isShop);
  void switchTab(bool isShop);
  void switchMenu(int tag);
  void updateMenu(int tag);
  void collect() override;
  void fitCell(castleChangeScrollSingle& cell) override;
  void select(Node& item, int index) override;

  // ---- the preview: castleChangePreview.cpp
  void initWorldCastle();
  void changeWorld(bool toWorld);
  void showMask(bool isShown);
  void refreshCastleSkin(const Table& message) override;
  void fileDownloadByKey(const Table& message);
  // Returns how high the node `part` is above the screen's lower edge.
  double heightOf(std::string_view part) const;

  // ---- information about the dress, and its buttons: castleChangeInfo.cpp
  void prepareInfo();
  void updataDressInfo() override;
  void upDataNodeBuy();
  void upDataNodeHave();
  void setBtnBuy();
  void showSources();
  void openTimeUp();

  int tag_ = Shop;
  double buyDressType_ = 0;  // the seconds that the dress is to last
  Value curItemId_;          // the item that "Activate" uses
  DressOffer offer_;
  Handle<dressDurations> showPanelSort_;
  Ref<Text> textExplain_, labelCurDressDes_;
};
