// The wishing fountain: a well for each resource, and what a wish brings.
#pragma once

#include <array>
#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/game/events/fountain/treasureHuntSingle.h"
#include "engine/widgets/scrollView.h"

class commonPromptBox;

class treasureHuntView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void onEnterPanel() override;
  Node* gameGuide_getTarget(std::string_view itemName, const Table& parameters) override;

 protected:
  static constexpr int kWells = 5;
  // A wish that was sent or is waiting for the player's confirmation.
  struct Wish {
    Handle<treasureHuntSingle> well = {};
    int resid = 0;
    double amount = 0, gold = 0;
  };

  // What the second edition does differently.
  virtual void initUi();
  virtual void makeWells();
  virtual std::string countText(double wishes) const;
  virtual std::string freeText(int count) const;
  virtual void showCoins(double count) {}
  virtual void present(double must, const Table& drop);
  virtual void limitReached();
  virtual void setFontAniStyle(double amount, double must);
  // Returns how many times the resource's sound is played.
  virtual int soundTimes() const { return 4; }
  struct DropScales {
    double start, top, end;
  };
  virtual DropScales dropScales() const { return {0.7, 1, 0.6}; }

  void update();
  // Shows the icons and the items, plays the sound, and updates the wells.
  void showResult(double must, const Table& drop);
  void addLabel(const std::string& text, const char* font, Point at, double rotation,
                const class Action& way);
  Point wellPosition() const;

  Wish current_;
  Handle<commonFramTitle> banner_;
  std::vector<Handle<treasureHuntSingle>> wells_;
  std::vector<Weak<Node>> labels_;
  Child<ScrollView> list_{this, "Center_ScrollView_wells"};

 private:
  void fitDevice();
  std::array<Well, kWells> getData();
  void refreshChance();
  void harvestTime();
  void btnUseToolClick();

  // ---- wishing
  static Wish wishAt(const Well& well, treasureHuntSingle& single);
  bool huntCallBack(const Well& well, treasureHuntSingle& single);
  bool showCheckWindow(double price);
  void windowOkClick(const commonPromptBox& box);
  bool goldForContinueSpecial();
  void send(const Wish& wish);
  void receiveData(const Table& answer);
  void receiveDropData(const Table& drop);

  // ---- the result (treasureHuntResult.cpp)
  void addBurst(bool isCritical);
  void huntAction(double must, int resid, double amount);
  void clearAnimationCache(int count);
  void harvestItems(const Table& drop);
  void soundAction(int resid);

  Wish pending_;
  int freeWishes_ = 0;
  std::vector<Weak<Node>> icons_;  // the icons of the last wish
};
