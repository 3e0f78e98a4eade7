// A march towards the player, in as much detail as the tower's level allows: its troops, and its
// sender's technologies and talents. Only one of these three sections is open at a time.
#pragma once

#include "app/constdef/ids.h"
#include "app/game/wars/watchTower/marchKinds.h"
#include "app/game/wars/watchTower/watchTowerDetailBase.h"

class watchTowerDetailView : public watchTowerDetailBase {
 public:
  // `data`: the march's id.
  void initData(const Args& data) override { req4info(data[0]); }
  void req4info(MarchId queueId);
  void afterInitData(const MarchQueue& march);
  void onMessageListener() override;

 protected:
  // What differs between the editions.
  struct Cfg {
    Color line;  // underlines the places
    double lineWidth;
    double pitch;  // added to the height of a section bar
    double panelWidth, panelX;
    double below;     // space below the troops of a single march
    double noHeroes;  // how far the troops are moved if there are no heroes
    const char* ground;
    double groundWidth;
    Rect groundInsets;
    double headHeight, headTop;  // the head of a member of a rally
    double groundMore;           // how much taller the member's background is than the troops
  };
  virtual Cfg initCfg() const;
  void ctor(const Args& params) override;
  void showPlace(Text& text, const std::string& words) const override;

 private:
  void answered(const Table& message);
  void reciveData(const Table& message);
  void closeMe();

  void fillOrigin();
  void class2Load();
  void runPartyAttack();
  void checkIgnoreBtn();
  void btnHideClick();
  void btnBackClick();

  // ---- the sections (watchTowerDetailSections.cpp)
  static constexpr int kSections = 3;
  struct Section {
    Button* bar;
    ScrollView* scroll;
    bool isOpen;
  };
  double pitch() const { return armyBar_->height() + cfg_.pitch; }
  void rangeScrollHeigh(int count = kSections);
  void rangeBars(int count = kSections);
  void tapBar(int tapped);
  void arrange(int opened);  // -1 opens none
  void showSingleArmy();
  Value showMassArmy();
  void showResArmy();
  void showScience();
  void showTalent();
  template <class Block>
  void showSkills(ScrollView& scroll, const char* name, const char* field);
  void showHeroDetail(const Table& heroData);
  Table troopsOf(const MarchQueue::Shown& march) const;

  Value myQueueID;
  MarchQueue march_;  // the full record; `myQueueObj` has only what the tower reveals
  Cfg cfg_;
  Section sections_[kSections];
  int barCount_ = kSections;  // the number of sections shown
};
