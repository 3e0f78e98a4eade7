// A battle against the environment, shown as a film while the lords' bars move at certain frames.
// `gCreateBattleView` chooses between this screen and battleView.
#pragma once

#include "app/game/wars/battle/battleView.h"

class newBattleView : public battleView {
 public:
  void refreshView(const Value& state, bool isForce = false) override;
  Tab tabMain() override;
  Tab tabMoveBattleScene() override;
  Tab tabPlay();
  Tab tabPlayVideo();
  Tab tabPlayEnd();
  Tab tabGuide();
  Tab tabSkip();
  // `event` is {frame, name}; `name` is the share of the loser's strength that is left.
  Tab tabPlayBlood(const Value& event);

  void onMessageListener() override;

 protected:
  void initBattleView() override;
  void onTouchPannel() override;
  void onBtnReturnClicked() override;

 private:
  struct Film;
  const Film& film() const;
  bool isAtkWin() const { return engine() && engine()->isAtkWin(); }
  bool isMirrored() const;
  void placeFilm(const Ref<Node>& sprite);
};
