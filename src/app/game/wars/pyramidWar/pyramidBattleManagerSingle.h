// A member in a team's list: their state, and the buttons that add and remove them.
#pragma once

#include "app/common/widgets/timerLabel.h"
#include "app/game/wars/pyramidWar/pyramidBattleManager.h"
#include "app/state/contests/pyramidWar/pyramidWarRecords.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

// Base of both kinds of rows.
class pyramidManagerRow : public View {
 public:
  void setIsMe(bool isMe) { isMe_ = isMe; }
  void setPPanel(pyramidBattleManager& manager) { manager_ = Weak<pyramidBattleManager>(&manager); }
  void initData(const PyramidAppointment& member);
  // Turns the row over if it is one of the first rows, which turn one after the other. `index`
  // counts from 1.
  void overTurnAction(int index);

 protected:
  // How a row shows a state, besides its text.
  enum class Tone { None, Plain, InTeam, Fighting, Blocked };
  struct Mode {
    bool isInWar = false, canOpen = false, canClose = false;
    const char* text = "";
    Tone tone = Tone::Plain;
    const char* label = "";  // new text for the mark of team members, if any
    bool hasQuit = false;
  };
  void ctor(const Args& params) override;
  virtual bool isInTeam() const = 0;
  virtual void changeMode() = 0;
  virtual void open() = 0;
  virtual void close() = 0;
  virtual void show(const Mode& mode);
  virtual void setTone(Tone tone);

  PyramidAppointment member_;
  bool isMe_ = false;
  Weak<pyramidBattleManager> manager_;
  Child<Text> state_{this, "Text_itemState"};
  Child<Node> inWar_{this, "Node_Is_Battle"};
  Child<Button> open_{this, "Button_itemOpen"}, close_{this, "Button_itemClose"};

 private:
  void showLord();
};

// A row in the team of a match time.
class pyramidBattleManagerSingle : public pyramidManagerRow {
 protected:
  bool isInTeam() const override;
  void changeMode() override;
  void open() override;
  void close() override;

 private:
  Mode modeOf() const;
  bool showWaiting();
};

// A row in the team of the post-season.
class pyramidBattleManagerPostSeasonSingle : public pyramidManagerRow {
 protected:
  bool isInTeam() const override { return member_.bHC(); }
  void changeMode() override;
  void open() override;
  void close() override;

 private:
  Mode modeOf() const;
};
