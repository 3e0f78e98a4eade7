/*
 * Writes what happens in a game as lines that begin with the letter of their kind, and reads them
 * back once the game has ended. Findings::add merges the journals of the games one by one, and
 * tell() then prints the totals and turns each problem into a test failure.
 */
#include "monkey/journal.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <deque>
#include <iterator>

namespace {

std::vector<std::string> linesOf(std::FILE* file) {
  std::rewind(file);
  std::vector<std::string> lines(1);
  for (int c; (c = std::fgetc(file)) != EOF;)
    c == '\n' ? void(lines.emplace_back()) : lines.back().push_back(char(c));
  // Leaves no empty lines, so callers may read line[0].
  std::erase(lines, "");
  return lines;
}

std::set<std::string> without(const std::set<std::string>& all, const std::set<std::string>& some) {
  std::set<std::string> rest;
  std::ranges::set_difference(all, some, std::inserter(rest, rest.end()));
  return rest;
}

}  // namespace

void Journal::write(Entry kind, std::string text) {
  // A line break inside the text would split the entry in two.
  std::ranges::replace(text, '\n', ' ');
  // The kind is part of the key, so the same text can still be written once under another kind.
  if (kind != Entry::Action && !told_.insert(char(kind) + text).second) return;
  std::fprintf(file_, "%c%s\n", char(kind), text.c_str());
  std::fflush(file_);
}

void Findings::add(const Processes::Ended& game, std::FILE* journal, const std::string& again) {
  std::deque<std::string> last;
  int count = 0;
  // Reads count and last by reference, so each call describes the moment at which it is made.
  auto where = [&] {
    std::string text = game.name + ", action " + std::to_string(count) + ", after";
    for (const std::string& action : last) text += "\n    " + action;
    return text + "\n  again: " + again;
  };
  for (const std::string& line : linesOf(journal)) {
    const std::string text = line.substr(1);
    if (Entry(line[0]) == Entry::Action) {
      ++count;
      last.push_back(text);
      // With actionsTold_ at 3, the fifth action leaves 3, 4 and 5 in the queue.
      if (last.size() > actionsTold_) last.pop_front();
    } else if (Entry(line[0]) == Entry::Problem) {
      problems_[text].push_back(where());
    } else {
      names_[Entry(line[0])].insert(text);
    }
  }
  actions_ += count;
  if (game.exitCode == 0) return;
  std::string report = where();
  for (const std::string& line : linesOf(game.output))
    if (!line.starts_with("error: ") && !line.starts_with("warning: ")) report += "\n" + line;
  problems_[(game.hangs ? "hang in " : "crash or leak in ") + game.name].push_back(report);
}

std::set<std::string> Findings::names(Entry kind) const {
  const auto found = names_.find(kind);
  return found == names_.end() ? std::set<std::string>() : found->second;
}

void Findings::tell() const {
  const std::set<std::string> played = names(Entry::Played),
                              others = without(names(Entry::Class), played);
  // If city, shop and mail exist, city was played and shop sampled, then others is shop and mail,
  // and never is mail.
  const std::set<std::string> never = without(others, names(Entry::Sampled));
  std::printf("%d actions\n", actions_);
  printNames("panels reached by playing", played, " ");
  printNames("panels reached only from a sample", without(others, never), " ");
  printNames("panels never reached", never, " ");
  printNames("names asked for but not built", names(Entry::Missing), "\n  ");
  printNames("warnings", names(Entry::Warning), "\n  ");
  // A problem gets its entry together with its first place, so places[0] exists.
  for (const auto& [problem, places] : problems_)
    ADD_FAILURE() << problem << "\n  in " << places.size() << " game(s), first " << places[0];
}

void Findings::printNames(const char* title, const std::set<std::string>& names,
                          const char* gap) const {
  std::printf("%zu %s:", names.size(), title);
  for (const std::string& name : names) std::printf("%s%s", gap, name.c_str());
  std::printf("\n");
}
