// The picture with the word for a conquest war's result in the player's language.
#pragma once

#include "app/common/language/language.h"
#include "app/constdef/edition.h"

inline std::string warResultPicture(bool isWon) {
  const std::string word = gzym()  ? isWon ? "zym_kgyz_font01_" : "zym_kgyz_font02_"
                           : isWon ? "kuafu_youwin_"
                                   : "kuafu_youlost_";
  return word + VornDGetDefaultLanguage() + ".png";
}
