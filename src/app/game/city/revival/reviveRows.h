// Lists of troops that fell or were revived, a row for each kind.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/constdef/ids.h"
#include "app/state/revival/reviveCtrl.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

// A row. Its three ways to be filled take a record of the troops.
class resurgenceDeadArmyInfoSingle : public basePanel {
 public:
  void initData(const Args& data) override;  // that fell: {id, dead, wait, allArmyCount}
  void initDataEx(const Table& record);      // that were revived: {id, num}
  // That fell, less those whom the alliance's help revived.
  void initDataForLifeSpring(const Table& record, bool fromSpring, double helpCount);
  void setBgVisible(int) {}  // for lists that alternate the grounds of their rows

  void ctor(const Args& params) override;

 private:
  void showCount(const char* label, double count);
  void showLost(const Table& record, double helpCount);
  void showIcon(ArmyId id);
};

// Fills a list from the top, each row that much below the one before it.
void fillReviveRows(ScrollView& list, const Table& records, double pitch, double margin,
                    const char* layout,
                    const Fn<void(resurgenceDeadArmyInfoSingle& row, const Table& record)>& fill);

// The troops of that war, each kind with all that fell in `allArmyCount`.
Table fallenRecords(const reviveCtrl& fallen);
// "30%", of what the server lets come back.
std::string revivePercent();
