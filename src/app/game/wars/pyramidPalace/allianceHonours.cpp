#include "app/game/wars/pyramidPalace/allianceHonours.h"

#include "app/common/language/i18n.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/world/pyramidWarDef.h"

namespace {

using namespace gAllianceHororType;

constexpr const char* kUnknown = "???";

constexpr HonourCategory kCategories[] = {{AHT_ZHANSHEN, "Node_ZhanShen", "Hall_of_Fame_title_01"},
                                          {AHT_HEIMA, "Node_HeiMa", "Hall_of_Fame_title_02"},
                                          {AHT_XINJIN, "Node_XinJin", "Hall_of_Fame_title_03"},
                                          {AHT_RENQI, "Node_RenQi", "Hall_of_Fame_title_04"}};

struct ReasonText {
  int category, type;
  const char* key;
};
constexpr ReasonText kReasons[] = {
    {AHT_ZHANSHEN, 1, "Hall_of_Fame_text_11"}, {AHT_HEIMA, 1, "Hall_of_Fame_text_12"},
    {AHT_XINJIN, 1, "Hall_of_Fame_text_16"},   {AHT_RENQI, 1, "Hall_of_Fame_text_13"},
    {AHT_RENQI, 2, "Hall_of_Fame_text_14"},    {AHT_RENQI, 3, "Hall_of_Fame_text_15"}};

// Returns how far an alliance came in the championship, from the last sixteen to the champion.
std::string rankText(double rank) {
  constexpr const char* kRanks[] = {"Hall_of_Fame_text_30", "Hall_of_Fame_text_26",
                                    "Hall_of_Fame_text_27", "Hall_of_Fame_text_28",
                                    "Hall_of_Fame_text_29"};
  for (int i = 0; i < int(std::size(kRanks)); ++i)
    if (rank == i + 1) return i18n(kRanks[i]);
  return kUnknown;
}

}  // namespace

const HonourCategory (&honourCategories())[4] { return kCategories; }

std::string honourName(int type, const Table& reason) {
  for (const HonourCategory& category : kCategories)
    if (category.type == type) return i18n(category.name, reason);
  return kUnknown;
}

std::string honourReason(int type, const AllianceHonour::Reason& reason) {
  Table params = reason.table.copy();
  if (type == AHT_ZHANSHEN) params.set("param2", thousandsText(reason.param2()));
  if (type == AHT_HEIMA) params.set("param2", rankText(reason.param2()));
  if (type == AHT_XINJIN) params.set("param1", rankText(reason.param1()));
  for (const ReasonText& text : kReasons)
    if (text.category == type && text.type == reason.type()) return i18n(text.key, params);
  return kUnknown;
}
