// Lists of troops that fell or were revived, a row for each kind.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/constdef/ids.h"
#include "app/state/revival/reviveCtrl.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

// A row. There are three ways to fill it, each from a record of the troops.
class resurgenceDeadArmyInfoSingle : public basePanel {
 public:
  // For troops that fell: {id, dead, wait, allArmyCount}. `wait` counts those revived.
  void initData(const Args& data) override;
  void initDataEx(const Table& record);  // for troops that were revived: {id, num}
  // Fills the row for troops that fell, minus those that were revived with the alliance's help.
  void initDataForLifeSpring(const Table& record, bool fromSpring, double helpCount);
  void setBgVisible(int) {}  // does nothing: all rows have the same background

  void ctor(const Args& params) override;

 private:
  void showCount(const char* label, double count);
  void showLost(const Table& record, double helpCount);
  void showIcon(ArmyId id);
};

// Fills a list from the top, with a row every `pitch` points.
void fillReviveRows(ScrollView& list, const Table& records, double pitch, double margin,
                    const char* layout,
                    const Fn<void(resurgenceDeadArmyInfoSingle& row, const Table& record)>& fill);

// Returns a record for each kind of troops, with the total of the fallen in `allArmyCount`.
Table fallenRecords(const reviveCtrl& fallen);
// "30%": the share of the fallen that the server lets the player revive.
std::string revivePercent();
