// The screen of a building that trains troops or builds traps: a wheel with all its kinds, and for
// the chosen kind its values, how many to train and the cost. While the building is training, it
// shows the progress instead.
#pragma once

#include <optional>
#include <vector>

#include "app/common/dialogs/commonBuyBox.h"
#include "app/common/widgets/commonSlider.h"
#include "app/common/widgets/lists/commonListView.h"
#include "app/constdef/ids.h"
#include "app/game/army/troops/costRow.h"
#include "app/game/army/troops/curSoldier.h"
#include "app/state/city/buildingEntity.h"

class soldiersCampView : public basePanel {
 public:
  // `data`: the building's id, a TRAIN_TYPE, an unused value, and the building's entity.
  void initData(const Args& data) override;
  // Opens the building that trains the kind, with that kind in the middle of the wheel.
  virtual void initDataWithArmyID(ArmyId armyId, int type);

  void updateView();       // updates everything about the selected kind
  void updateTrainNode();  // updates the costs and the time
  void updateLuckyDay();
  void initSlier();
  double getMaxCampCount() const;  // the count that is offered first
  void resBuyCallBack();
  Node* gameGuide_getTarget(std::string_view itemName, const Table& parameters) override;

  void onMessageListener() override;
  void onExitPanel() override;

 protected:
  void ctor(const Args& params) override;

  // ---- differences between the editions
  virtual void initNewUi();
  virtual void decorate();
  virtual void showSoldier();  // shows the details beside the portrait
  virtual void playVoice();
  virtual bool isBuildingBusy();  // a busy building can't train
  virtual void showTrainedArmy(const Queue& queue);
  virtual double startCount(double count) const { return count; }
  virtual Color editBoxColor() const { return {175, 175, 175}; }
  virtual double portraitScale() const;
  virtual double costsY() const { return luckyDayIsOpen_ ? 205 : 190; }
  virtual void trainNow(const Table& message);
  virtual void queueTicked() {}

  // ---- the choice
  int armyId() const { return tableCurSoldier.armyId(); }
  bool isTrapMode() const;
  double countAtHome() const;
  void readKinds();
  // Refreshes these kinds on the wheel, and the rest of the screen.
  void refreshCells(const std::vector<int>& armies);
  void refreshAllCells();
  int placeOf(int armyId) const;  // the kind's place on the wheel, from 1; 0 when it isn't there
  void scrollTo(int index);
  void openInfo();
  void closeQuestions();
  void removeSelf();
  void refshView();

  CurSoldier tableCurSoldier = noSoldier();
  armyLogic::CanTrainList tableSoldierList;
  Ref<buildingEntity> buildEntity;
  Handle<commonListView> wheel_ = {};
  Child<Node> portrait_{this, "nodeSoldier"}, portraitBase_{this, "imgSoldierBg"};
  Child<Sprite> picture_{this, "Image_soldier"};

 private:
  void open(BuildingId bid, int type, const Value& index, const Ref<buildingEntity>& entity);
  int startPlace(int openedPlace);
  void initWheel(int start);
  void wheelScrollBack(Node& item);
  std::vector<double> counts() const;
  void followCounts();
  void updatePortrait();
  void updateTip();
  static bool isLowScreen();
  void raiseValues();
  void showLock();

  // ---- training (soldiersCampActions.cpp)
  void bindButtons();
  void btnTrainClickCallBack();
  void btnTrainNowClickCallBack();
  void showResBuyView();
  void trainArmySent(int mode);
  void findTraining();
  void isTraining(bool isRunning);
  void initTraining();
  void openTimeUp();
  void speedUp();
  void cancelQueue();
  void updateToolTrainInfo();
  void btnChangeListCallBack(int step);

  std::string instantTitle() const;

  // By building: the best kind and the kind trained last, and the latter's place on the wheel.
  Table trainSoldiersLog_, curIndexes_;
  std::optional<Queue> trianQueue_;
  TimerId timer_ = 0, luckyTimer_ = 0;
  bool luckyDayIsOpen_ = false;
  double trainGold_ = 0;
  bool canTrain_ = true;  // false while there is no room for more traps
  bool needHiddleMainScene_ = false;
  int voiceOf_ = 0;
  int countedArmyId_ = 0;  // the kind whose count the slider shows
  int selected_ = 0;       // index on the wheel, from 0
  std::vector<double> counts_;
  costRow costs_;
  Handle<commonSlider> slider_ = {};
  Weak<commonBuyBox> speedUpPanel_;
  Weak<basePanel> cancelBox_;
  double speedUpGold_ = 0;
  int sentArmyId_ = 0;  // the kind that was ordered last

  Child<Node> train_{this, "Node_train"}, trainQueue_{this, "Node_trainQueue"};
  Child<Node> trainInfo_{this, "Node_trainInfo"}, unLock_{this, "Node_unLock"};
  Child<Text> unLockDes_{this, "Text_des"};
  Child<Button> btnTrain_{this, "Button_train"}, btnTrainNow_{this, "Button_trainNow"};
  Child<Text> trainTime_{this, "Text_trainTime"}, goldNow_{this, "Text_goldNow"};
  Child<Node> hourglass_{this, "Image_hourglass"};
  Child<Text> luckyDay_{this, "Text_luckyDay"};
  Child<Node> elite_{this, "Node_elite"};
  Child<Node> tool_{this, "Button_tool"}, toolInfo_{this, "Node_tool_info"};
};
