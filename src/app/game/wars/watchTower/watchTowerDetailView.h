// A march that comes at the player, with as much as the tower's level tells: its troops, and the
// technologies and talents of who sends it, in three sections that open one at a time.
#pragma once

#include "app/constdef/ids.h"
#include "app/game/wars/watchTower/marchKinds.h"
#include "app/game/wars/watchTower/watchTowerDetailBase.h"

class watchTowerDetailView : public watchTowerDetailBase {
 public:
  // The march's id.
  void initData(const Args& data) override { req4info(data[0]); }
  void req4info(MarchId queueId);
  void afterInitData(const MarchQueue& march);
  void onMessageListener() override;

 protected:
  // What differs between the editions.
  struct Cfg {
    Color line;  // under the places
    double lineWidth;
    double pitch;  // of the section bars, beyond their height
    double panelWidth, panelX;
    double below;     // under the troops of a single march
    double noHeroes;  // what moves them where no hero leads them
    const char* ground;
    double groundWidth;
    Rect groundInsets;
    double headHeight, headTop;  // of a member of a rally
    double groundMore;           // of his ground beyond his troops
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
  MarchQueue march_;  // with all that is known of it
  Cfg cfg_;
  Section sections_[kSections];
  int barCount_ = kSections;  // of those that are kept
};
