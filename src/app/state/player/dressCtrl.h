// The player's dresses: what the castle, the marches and the chat lines wear.
#pragma once

#include "app/state/base/playerModule.h"

class dressCtrl : public PlayerModule {
 public:
  dressCtrl();

  // The id of the dress of a gDressType that the player wears; nothing for the classic look.
  Value getCurDressID(std::string_view type) const;
  bool isCurrentSetting(const Value& dressId) const;

 private:
  Table worn_;  // by gDressType
};
