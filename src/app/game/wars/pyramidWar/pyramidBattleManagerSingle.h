// A member in the list of a team: his state, and the buttons that put him in and take him out.
#pragma once

#include "app/common/widgets/timerLabel.h"
#include "app/game/wars/pyramidWar/pyramidBattleManager.h"
#include "app/state/contests/pyramidWar/pyramidWarRecords.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

// What both kinds of rows share.
class pyramidManagerRow : public View {
 public:
  void setIsMe(bool isMe) { isMe_ = isMe; }
  void setPPanel(pyramidBattleManager& manager) { manager_ = Weak<pyramidBattleManager>(&manager); }
  void initData(const PyramidAppointment& member);
  // The first rows turn over, one after the other; `index` is from 1.
  void overTurnAction(int index);

 protected:
  // How a row tells of a state, beside its words.
  enum class Tone { None, Plain, InTeam, Fighting, Blocked };
  struct Mode {
    bool isInWar = false, canOpen = false, canClose = false;
    const char* text = "";
    Tone tone = Tone::Plain;
    const char* label = "";  // of the mark of those in war, when it changes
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

// In the team of a match time.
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

// In the team of the post-season.
class pyramidBattleManagerPostSeasonSingle : public pyramidManagerRow {
 protected:
  bool isInTeam() const override { return member_.bHC(); }
  void changeMode() override;
  void open() override;
  void close() override;

 private:
  Mode modeOf() const;
};
