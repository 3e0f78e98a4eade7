// How a conquest war ended, as a picture of the word in the player's language.
#pragma once

#include "app/common/language/language.h"
#include "app/constdef/edition.h"

inline std::string warResultPicture(bool isWon) {
  const std::string word = gzym()  ? isWon ? "zym_kgyz_font01_" : "zym_kgyz_font02_"
                           : isWon ? "kuafu_youwin_"
                                   : "kuafu_youlost_";
  return word + VornDGetDefaultLanguage() + ".png";
}
