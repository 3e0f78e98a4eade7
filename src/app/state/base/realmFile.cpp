#include "app/state/base/realmFile.h"

#include <charconv>
#include <string>

#include "app/common/rules/serviceFunctions.h"
#include "app/common/tables/dottedPath.h"
#include "engine/base/log.h"
#include "engine/system/json.h"

namespace {

double secondsOf(char unit) {
  switch (unit) {
    case 's':
      return 1;
    case 'm':
      return 60;
    case 'h':
      return 3600;
    case 'd':
      return 86400;
    default:
      return 0;
  }
}

// The seconds in a text such as "+1d12h": 0 for an empty text, nothing for an invalid one.
std::optional<double> offset(std::string_view text) {
  if (text.empty()) return 0;
  if (text[0] != '+' && text[0] != '-') return {};
  double sign = text[0] == '-' ? -1 : 1;
  text.remove_prefix(1);
  if (text.empty()) return {};
  double sum = 0;
  while (!text.empty()) {
    double number = 0;
    auto [end, error] =
        std::from_chars(text.data(), text.data() + text.size(), number, std::chars_format::fixed);
    if (error != std::errc() || number < 0) return {};
    text.remove_prefix(end - text.data());
    double unit = text.empty() ? 0 : secondsOf(text[0]);
    if (!unit) return {};
    text.remove_prefix(1);
    sum += number * unit;
  }
  return sign * sum;
}

void replaceWords(Table records, const Table& words) {
  for (const Table::Entry& e : records) {
    if (e.value.isTable()) {
      replaceWords(e.value.table(), words);
    } else if (const Value other = e.value.isText() ? words[e.value.text()] : Value();
               other.isText()) {
      records.set(e.key, other);
    }
  }
}

void placeTimes(Table records, double now) {
  for (const Table::Entry& e : records) {
    if (e.value.isTable()) {
      placeTimes(e.value.table(), now);
    } else if (e.value.isText()) {
      if (const auto time = realmFile::timeOf(e.value.view(), now)) records.set(e.key, *time);
    }
  }
}

// Replaces the fields that `others` names; "alliance.score" is the field `score` in the table
// `alliance`.
void replaceFields(Table records, const Table& others) {
  for (const Table::Entry& e : others) {
    const std::string path = e.key.text();
    const std::vector<PathSegment> way = pathSegments(path);
    Table holder = records;
    for (std::size_t i = 0; i + 1 < way.size(); ++i) holder = holder[way[i].key()].table();
    holder.set(way.size() > 1 ? way.back().key() : e.key, e.value);
  }
}

}  // namespace

Fn<void(const std::string& file)> realmFile::damaged;
bool realmFile::isNewLord = false;
bool realmFile::isPlayed = false;

std::optional<double> realmFile::timeOf(std::string_view text, double now) {
  for (const std::string_view start : {"now", "midnight"}) {
    if (!text.starts_with(start)) continue;
    const auto seconds = offset(text.substr(start.size()));
    if (!seconds) return {};
    return *seconds + (start == "now" ? now : serviceFunctions::getTomorrowZeroHourUTC(now));
  }
  return {};
}

Table realmFile::read(std::string_view name) {
  return readAsOf(name, serviceFunctions::systemTime());
}

Table realmFile::readAsOf(std::string_view name, double now) {
  const std::string file = "config/realm/" + std::string(name) + ".json";
  Table records = json::readFile(file);
  if (records.has(1)) {
    logError(file + ": a list in place of a record");
    records = Table();
  }
  if (records.isEmpty() && damaged) damaged(file);
  if (isNewLord)
    replaceFields(records, json::readFileIfAny("config/newLord/" + std::string(name) + ".json"));
  static const Table words = json::readFileIfAny("config/samples/words.json");
  if (!isPlayed) replaceWords(records, words);
  placeTimes(records, now);
  return records;
}
