/*
 * Flattens values into log lines: one call joins texts into a single line, the other walks nested
 * tables recursively, with a deeper indent and one level less of depth for each table entered.
 */
#include "app/game/lord/developer/printing.h"

#include "engine/base/log.h"

void print(std::initializer_list<Value> values) {
  std::string line;
  for (const Value& value : values) line += (line.empty() ? "" : "\t") + value.text();
  logNote(line);
}

static void dumpBelow(const Value& value, const std::string& name, int depth,
                      const std::string& indent) {
  if (!value.isTable()) return logNote(indent + name + " = " + value.text());
  // Plain values have returned above, so depth 0 cuts off tables only.
  if (depth == 0) return logNote(indent + name + " = *MAX NESTING*");
  logNote(indent + name + " = {");
  for (auto [key, inside] : value.table())
    dumpBelow(inside, Value(key).text(), depth - 1, indent + "    ");
  logNote(indent + "}");
}

void dump(const Value& value, std::string_view label, int depth) {
  dumpBelow(value, std::string(label), depth, "- ");
}
