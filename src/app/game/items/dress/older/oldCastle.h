// An older dress screen with a shopping cart. The looks are in a grid, with the chosen one above
// it. Nothing opens this screen any more; players use castleChangeView.
#pragma once

#include <optional>
#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/constdef/ids.h"
#include "app/game/items/dress/dressStage.h"
#include "app/game/items/dress/older/castleChangeSingle.h"
#include "engine/widgets/button.h"
#include "engine/widgets/windowedList.h"

// Returns the arguments of a sample in which a dress of the shop is chosen soon after the screen
// has opened.
Args chosenLater(const char* screen, int dress);

class oldCastle : public basePanel {
 public:
  enum Mode { Shop = 1, Wardrobe = 2 };

  void ctor(const Args& params) override;
  void onMessageListener() override;
  void onEnterPanel() override;
  void onExitPanel() override;
  // Has no effect on this screen, only on the newer one.
  void setIsSkipRecover(bool isSkipped) { isSkipRecover = isSkipped; }
  void jumpToDressByID(DressId dressID, bool toShop);

  bool isSkipRecover = false;

 protected:
  // ---- what newCastle does differently
  virtual void bindOwnControls();
  virtual const char* sheet() const { return "worldMap/warLvImage"; }
  virtual double tabY() const { return 22; }
  virtual void tabChosen() {}
  virtual void tabTapped() {}
  virtual Size contentSize(int count) const;
  virtual Point placeOf(int index) const;  // a cell's position; `index` from 0
  virtual void scrollTo(int index);
  virtual void showButtons(const DressRecord& entry);
  virtual void updateMenuRed();
  virtual double stageHeight() const { return 480; }
  virtual dressStage::Places stagePlaces() const;
  virtual bool showsChatOnStage() const { return false; }
  virtual void stageSweeps(bool toWorld);
  virtual double frameScale(int kind) const;
  virtual ScrollView& list() const { return *grid_; }

  const std::vector<DressRecord>& entries() const { return entries_; }
  int type() const { return type_; }
  Mode mode() const { return mode_; }
  Button& tab(int type) const;
  void setDescription(double height, double y);

 private:
  // ---- tabs and lists
  void buildTabs();
  void selectTab(int type);
  void updateView();
  void updateData();
  void updateScrollSize();
  void singleBack(const DressRecord& entry, bool updateRed);
  void select(int index);
  void setMode(Mode mode);
  void changeMode();

  // ---- information about the chosen dress
  void updataDressInfo();
  void showState(const char* text);
  void openTimeUp();
  void buyOrWear();
  void ask(const char* question, const char* yes, bool andWear);
  enum Use { UseItem = 1, Restore = 2, Wear = 3 };

  // ---- the cart
  void runCartAction(const std::optional<Point>& from, int dressID);
  void updateGreen();

  // ---- the stage
  void refreshCastleSkin(const Table& m);
  void fileDownloadByKey(const Table& m);
  dressStage::Content contentNow() const;
  void showOwnHead();
  void updateChatDress();

  Mode mode_ = Shop;
  int type_ = 1;  // gDressType
  std::vector<DressRecord> entries_;
  std::optional<DressRecord> selected_;
  int selectedIndex_ = 1;
  Use action_ = UseItem;
  Ref<WindowedList> cells_;
  std::vector<Ref<Button>> tabs_;
  Ref<dressStage> stage_;
  Ref<Sprite> flying_;
  Child<ScrollView> grid_{this, "Top_Size_ScrollView_castle"};
  Child<Text> name_{this, "Text_curDressName"}, des_{this, "Text_curDressDes"};
  Child<Text> state_{this, "Text_activateType"};
  Child<Button> jump_{this, "Button_jump"};
};
