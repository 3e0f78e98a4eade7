// Languages that an alliance can speak.
#pragma once

#include <string_view>

namespace gLanguage {
inline constexpr int ALL = 0;
inline constexpr int EN = 1;
inline constexpr int TR = 2;
inline constexpr int AR = 3;
inline constexpr int FR = 4;
inline constexpr int RU = 5;
inline constexpr int ES = 6;
inline constexpr int DE = 7;
inline constexpr int NL = 8;
inline constexpr int PT = 9;
inline constexpr int ZH_CN = 10;
inline constexpr int ZH_TW = 11;
inline constexpr int ID = 12;
inline constexpr int IT = 13;
inline constexpr int JA = 14;
inline constexpr int KO = 15;
inline constexpr int PL = 16;
inline constexpr int RO = 17;
inline constexpr int VI = 18;
inline constexpr int TH = 19;
inline constexpr int SV = 20;
inline constexpr int FA = 21;
}  // namespace gLanguage

// The alliance language for a language code of the client; ALL for an unknown code.
constexpr int gAllianceID(std::string_view code) {
  if (code == "en") return gLanguage::EN;
  if (code == "tr") return gLanguage::TR;
  if (code == "ar") return gLanguage::AR;
  if (code == "fr") return gLanguage::FR;
  if (code == "ru") return gLanguage::RU;
  if (code == "es") return gLanguage::ES;
  if (code == "de") return gLanguage::DE;
  if (code == "nl") return gLanguage::NL;
  if (code == "pt") return gLanguage::PT;
  if (code == "zh-CN") return gLanguage::ZH_CN;
  if (code == "zh-TW") return gLanguage::ZH_TW;
  if (code == "id") return gLanguage::ID;
  if (code == "it") return gLanguage::IT;
  if (code == "ja") return gLanguage::JA;
  if (code == "ko") return gLanguage::KO;
  if (code == "pl") return gLanguage::PL;
  if (code == "ro") return gLanguage::RO;
  if (code == "vi") return gLanguage::VI;
  if (code == "th") return gLanguage::TH;
  if (code == "sv") return gLanguage::SV;
  if (code == "fa") return gLanguage::FA;
  return gLanguage::ALL;
}
