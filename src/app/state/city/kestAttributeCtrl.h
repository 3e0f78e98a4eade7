// Bonuses to attributes, by source. A bonus applies under a gAttrCondDef, to a gAttrTargetDef or an
// army type, and raises a gAttributeDef or an attribute of soldiers.
#pragma once

#include <string_view>

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

class kestAttributeCtrl : public PlayerModule {
 public:
  // The sum of the bonuses from one gAttrSourceModule, per mille. `data` comes from the answer to
  // reqGetNewModuleData; without it, the player's own bonuses count.
  double queryModuleId(int cond, int target, int attribute, const std::string& source,
                       const Value& data = {}) const;
  // Returns `baseValue` with all bonuses added. `request` is {cond, target, attribute, baseValue}.
  double calc(const Table& request) const;

  // ---- the sums of one source each, by gConfigDataType
  // What the battle skills of the heroes add, and what their awakened skills add. `heroes` are ids
  // by place. The skills in `excluded` don't count.
  Table _queryBattleHeroAttr(int cond, int target, int attribute, const Table& heroes,
                             const Table& excluded = {}) const;
  Table _queryNoBattleHeroAttr(int cond, int target, int attribute, const Table& heroes,
                               const Table& excluded = {}) const;
  Table _queryRuneAttr(int cond, int target, int attribute) const;
  Table _queryNewTechnologyAttr(int cond, int target, int attribute) const;
  Table _queryWargemPalaceAttr(int cond, int target, int attribute, int palaceType) const;
  Table _queryPetAttr(int cond, int target, int attribute, PetId petId) const;

  // MESSAGE_CHEAT_GET_ATTRIBUTE_SUCCESS {data}
  static constexpr Question<void(int source)> reqGetNewModuleData{
      "kestAttributeCtrl.reqGetNewModuleData"};

 private:
  // `of` is the pet or the palace that gives the bonus.
  double sum(const Table& bonuses, int cond, int target, int attribute, std::string_view source,
             const Value& of = {}) const;
};
