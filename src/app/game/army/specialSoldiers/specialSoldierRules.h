// What the screens of special soldiers have in common.
#pragma once

#include <string>

#include "app/common/tabMachine/context.h"
#include "app/constdef/ids.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/specialSoldierltCtrl.h"
#include "app/state/city/technologyCtrl.h"

inline constexpr int kTopRank = 6, kSkills = 3;

// A screen that was opened by a flow, and tells that flow what the player wants to do.
class flowScreen {
 public:
  void setMachine(Context& c) { c_ = Weak<Context>(&c); }

 protected:
  void tell(const Table& message) {
    if (const Ref<Context> flow = c_.lock()) flow->upwardNotify(message);
  }

 private:
  Weak<Context> c_;
};

namespace specialSoldierRules {

std::string kindName(int kind);  // the name of a gSpecialSoldierType
std::string rankIcon(int star);
std::string rankText(int star);  // "2/6"

// Returns the technology. If the client doesn't know it, the result is locked and has no levels.
Technology technology(TechnologyId tid, const std::string& type);
bool isUnlocked(TechnologyId tid);
// Whether the next level could be learnt, given enough resources.
bool isContentmented(const TechnologyDetails& details);

}  // namespace specialSoldierRules
