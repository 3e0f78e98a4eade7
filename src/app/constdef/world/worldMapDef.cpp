/*
 * Translates names of map fields to short codes and back by searching one list and a table of
 * codes built from it at compile time. A code depends only on its key's position, so inserting or
 * moving a key changes the codes of others.
 */
#include "app/constdef/world/worldMapDef.h"

#include <array>
#include <iterator>

#include "app/constdef/constValue.h"

namespace {

constexpr std::size_t keyCount = std::size(gMapDataCompressKey);

struct Abbreviation {
  char text[3];
  int length;
};

constexpr auto abbreviations = [] {
  static_assert(keyCount < 100);
  std::array<Abbreviation, keyCount> all{};
  for (std::size_t i = 0; i < keyCount; ++i) {
    char tens = char('0' + (i + 1) / 10), ones = char('0' + (i + 1) % 10);
    // Index 8 gives "~9" and index 10 gives "~11"; the length is stored because the three
    // characters leave no room for a terminator.
    all[i] = tens == '0' ? Abbreviation{{'~', ones}, 2} : Abbreviation{{'~', tens, ones}, 3};
  }
  return all;
}();

constexpr std::string_view abbreviation(std::size_t i) {
  return {abbreviations[i].text, std::size_t(abbreviations[i].length)};
}

}  // namespace

std::string_view gMapDataKeyAbbr(std::string_view key) {
  for (std::size_t i = 0; i < keyCount; ++i)
    if (gMapDataCompressKey[i] == key) return abbreviation(i);
  return {};
}

std::string_view gMapDataAbbrKey(std::string_view abbr) {
  for (std::size_t i = 0; i < keyCount; ++i)
    if (abbreviation(i) == abbr) return gMapDataCompressKey[i];
  return {};
}

int gGetMapPieceMax(int kingdomClass) {
  return gConstValue::MAPCONF[kingdomClass].rang.maxX / MAP_SYNC_PIECE_SIZE;
}
