/*
 * Looks up titles in a config table whose rows are keyed by kind and title id joined with an
 * underscore, so kind 1 and title 3 read row "1_3"; an empty row gives no info at all.
 */
#include "app/state/contests/legendKingRead.h"

#include "app/state/base/configTable.h"

namespace {

const ConfigTable titles("legendKing");

}  // namespace

std::optional<legendKingRead::OfficialInfo> legendKingRead::getOfficialInfo(int kind,
                                                                            const Value& titleID) {
  const Table row = titles.row(std::to_string(kind) + "_" + titleID.text());
  if (row.isEmpty()) return {};
  return OfficialInfo{row["name"].text(), row["img"].text()};
}

std::string legendKingRead::getOfficialName(int kind, const Value& titleID) {
  return configText("legend_title_" + std::to_string(kind) + "_", titleID);
}
