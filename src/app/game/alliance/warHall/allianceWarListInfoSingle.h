// A row in the details of a war hall entry: one of its marches, or their target.
#pragma once

#include <optional>

#include "app/common/panels/baseView.h"
#include "app/state/world/marchQueue.h"

class allianceWarListInfoSingle : public baseView {
 public:
  // `dataType` is a gAWarViewMemberType: DEFENDER shows the march's target, ATTACKER its sender.
  void initData(const MarchQueue& march, int dataType);
  void resetData();

 protected:
  void ctor(const Args& params) override;

 private:
  void showMember(const Table& record, const Table& place, int dataType);
  void openTimeUp();

  MarchQueue tableShowData_;
  std::optional<Table> toPos_;
  TimerId timer_ = 0;
};
