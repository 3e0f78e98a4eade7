// The player's dresses: what the castle, the marches and the chat lines wear.
#pragma once

#include "app/state/base/playerModule.h"

class dressCtrl : public PlayerModule {
 public:
  dressCtrl();

  // The id of the dress of a gDressType that the player wears; nothing for the classic look.
  Value getCurDressID(std::string_view type) const;
  bool isCurrentSetting(const Value& dressId) const;
  bool ownDress(const Value& dressId) const;
  int getCityStyle() const;  // gCityStyle

 private:
  Table worn_;   // by gDressType
  Table owned_;  // ids; what is worn is owned too
  int cityStyle_;
};
