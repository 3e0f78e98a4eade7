// Dressing up: the player tries looks of the castle, its name and his marches on, from the shop or
// from his wardrobe, and buys, activates or wears them. The city shows through above.
#pragma once

#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/lists/commonListView.h"
#include "app/game/items/dress/castleChangeScrollSingle.h"
#include "app/game/items/dress/dressDurations.h"
#include "app/game/items/dress/dressOffer.h"
#include "app/game/items/dress/dressStage.h"
#include "app/game/items/dress/onlyOnMapTip.h"
#include "engine/widgets/button.h"

class castleChangeView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  // Optionally the dress to begin with, and whether it is looked for in the shop.
  void initData(const Args& data) override;
  void onEnterPanel() override;
  void endShow() override;
  void onExitPanel() override;

  // ---- for whoever opens it
  void setIsSkipRecover(bool isSkipped) { skip_ = isSkipped; }
  // Chooses a dress's kind and one that looks like it. The dress card and the chat have it sound
  // only from then on.
  void jumpToDressByID(const Value& dressID, bool toShop);
  void setIsVoiceType() { listDress->setIsVoiceType(); }
  void setIsPlaySound(bool isOn) { listDress->isPlaySound = isOn; }
  // What a dress adds, beside the screen; nothing for one without bonuses while worn.
  void createBuffInfo(const Value& dressId);

  Handle<commonListView> listDress;

 private:
  enum Tab { Shop = 1, Wardrobe = 2 };

  // ---- tabs, menu and strip
  void changeBtn(bool isShop);
  void switchTab(bool isShop);
  void switchMenu(int tag);
  void updateMenu(int tag);
  void updateView();
  void updateData();
  void initDressList();
  void select(Node& item, int index);
  void scrollBy(int step);
  void showArrows(int index);
  void tellPreview();
  int currentType() const { return curDressType_; }
  castleChangeScrollSingle& cellOf(Node& item) const;

  // ---- the preview: castleChangePreview.cpp
  void initWorldCastle();
  void changeWorld(bool toWorld);
  void showMask(bool isShown);
  void refreshCastleSkin(const Table& message);
  void fileDownloadByKey(const Table& message);
  double heightOf(std::string_view part) const;  // on the screen

  // ---- what is known of the dress, and what can be done with it: castleChangeInfo.cpp
  void prepareInfo();
  void updataDressInfo();
  void upDataNodeBuy();
  void upDataNodeHave();
  void setBtnBuy();
  void openTimeUp();

  Args first_;
  int tag_ = Shop;
  int curDressType_ = 1, btntag_ = 1;
  std::vector<DressRecord> tableListData_;  // in the order of the strip
  std::optional<DressRecord> curDressData_;
  int listDressIndex_ = 0, curIndex_ = 0;  // from 0
  OnlyOnMapTip onlyOnMap_;
  bool isInit_ = true;
  bool isBuilding_ = false;  // the strip, which has no chosen dress until it is whole
  bool skip_ = false;

  Ref<dressStage> stage_;

  double buyDressType_ = 0;  // the seconds that the dress is to last
  Value curItemId_;          // the item that "Activate" uses
  DressOffer offer_;
  Handle<dressDurations> showPanelSort_;
  Ref<Text> textExplain_, labelCurDressDes_;
};
