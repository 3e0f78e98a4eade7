/*
 * Merges two attribute lists in a map ordered by id, so that both results hold the same ids in the
 * same order.
 */
#include "app/game/items/gemPalace/attributeComparison.h"

#include <map>

AttributeComparison compareAttributes(const List<HallAttribute>& candidate,
                                      const List<HallAttribute>& current) {
  // An id that one list lacks keeps 0 there: 5 against nothing gives the candidate a `cmpResult`
  // of 1 and the current side a line with 0.
  struct Values {
    double candidate = 0, current = 0;
  };
  std::map<int, Values> values;
  for (const HallAttribute& one : candidate) values[one.attrId()].candidate = one.attrValue();
  for (const HallAttribute& one : current) values[one.attrId()].current = one.attrValue();
  AttributeComparison both;
  for (const auto& [id, value] : values) {
    const double more = value.candidate - value.current;
    both.candidate.push(Table{{"attrId", id},
                              {"attrValue", value.candidate},
                              {"cmpResult", more > 0   ? 1
                                            : more < 0 ? -1
                                                       : 0}});
    both.current.push(Table{{"attrId", id}, {"attrValue", value.current}});
  }
  return both;
}
