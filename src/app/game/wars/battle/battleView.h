// Replays a finished battle: two lords, their heroes, the field with the soldiers, and the
// controls. The fighting itself is played by the flow `battle`, which calls this screen for
// everything else.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "app/facade/battle/battleEngine.h"
#include "engine/layout/timeline.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class battleView : public basePanel, public battleStage {
 public:
  // ---- for the code that opens the screen, before it is shown
  using basePanel::initData;
  // `data` holds the arguments of the two functions below.
  void initData(const Args& data) override;
  void initBattleData(const Value& battleInfo);
  // `mailData` is {mail}, the report of the battle.
  void initBattleMailData(const Value& mailData);
  Value getBattleMailData() const override { return itemData; }
  void setRestTime(const std::string& text);
  void setNoShowResult() { noShowResult = true; }
  void hideTowerLeft();
  void hideTowerRight();
  void setSpeedx2Availible(bool allowed, const std::string& tip);
  void setSkipPlayAvailible(bool allowed, const std::string& tip);

  // ---- for the guide
  void setGuideReturnBtn(bool isVisible);
  void setGuideSpeedBtn();
  Node* gameGuide_getTarget(std::string_view name, const Table& parameters = {}) override;

  // ---- for the battle's flow
  basePanel& panel() override { return *this; }
  Node& getBattleNodeParent() override { return *field_; }
  void refreshView(const Value& state, bool isForce = false) override;
  bool isNpcType() const;
  Tab tabMain() override;
  Tab tabPrepare() override;
  Tab tabShowHeadIcon() override;
  Tab tabShowBattleBuff() override;
  Tab tabMoveBattleScene() override;
  Tab tabShowRandomBattleEnEff() override;
  Tab tabShowFireOnBuilding(int index);
  Tab tabShowFireOnGround(int index);
  Tab tabShowFireBoomOnGround(int index);
  Tab tabMoveNodeToPos(Point srcPos, Point destPos, const Ref<Node>& node) override;
  void removeHeroBox();
  void resetScene() override;

  void onMessageListener() override;
  void onExitPanel() override { removeHeroBox(); }

 protected:
  void ctor(const Args& params) override;
  virtual void initBattleView();
  virtual void onTouchPannel();
  virtual void onBtnReturnClicked();
  void onStepRate(void (battlePlayController::*change)());

  // The flow that plays the battle; null if it isn't running.
  Ref<battleEngine> engine() const;
  double timeScale() const;
  Tab tapPlayBattleFx(const std::string& sound);
  // Shows both lords' heads, names and bars.
  void showLords(const Value& state);

  Table battleInfo;
  Value pveType, itemData;
  Ref<Node> battleBlack;
  Child<Node> returnButton_{this, "Button_Return"};
  Child<Node> touchPanel_{this, "Touch_Panel"};

 private:
  // A hero's head, which grows and shrinks with the hero's actions.
  struct HeroHead {
    Ref<Node> item;
    Ref<Timeline> action;
    void run(std::string_view name) const;  // "large", "normal", "stop"
  };
  struct Fire {
    std::vector<Node*> anchors;
    const char* animation;
    int firstDelay, lastDelay;  // hundredths of a second
    int smallest, largest;      // scale, in tenths
    int spread;                 // largest random offset, in points
  };

  // ---- speed
  const char* speedClass() const;
  int storedSpeed() const;
  void storeSpeed(int speed);
  void showSpeed(int speed);
  void initSpeedBtn();
  void toDoubleSpeed();
  void toNormalSpeed();
  void replay();

  void makeSoldierPlaces();
  void placeField();
  void showGround();
  void groupLayers();
  void showSide(const char* side, const Value& lord, double hp, double total);

  // ---- heroes
  Tab tabShowVS();
  Tab tabShowSkills();
  void showSkills(const Table& entry, Node& parent);
  void leadHeroIn(const Table& entry, Context& flow);
  const HeroHead& loadHero(int id, bool isAtk, int index);
  void checkShowHeroHeads();
  void onHero(int id, bool isAtk);
  Table heroesOf(bool isAtk) const;
  Table mailHeroes(const char* side) const;
  void runHeroViews(std::string_view name);
  Tab tabFire(const Fire& fire, int index);

  bool speedAvailible = true, skipAvailible = true;
  std::string speedAvailibleTip, skipAvailibleTip;
  Table defSoldierPosByType, atkSoldierPosByType;  // {src, dest} by place
  std::vector<Node*> ArrBattleEnv_1, ArrBattleEnv_2;
  std::map<int, HeroHead> heroPannels[2];  // by place; [0] for the defender, [1] for the attacker
  std::map<int, HeroHead> heroViews[2];    // by hero id
  Handle<basePanel> heroBox;

  Child<Button> speed1_{this, "Button_Speed_1"};
  Child<Button> speed2_{this, "Button_Speed_2"};
  Child<Node> field_{this, "Node_Battle_Node"};
  Ref<Timeline> camera_;
};
