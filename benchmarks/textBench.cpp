// Setting the texts of a thousand labels.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <fstream>
#include <iterator>
#include <set>
#include <sstream>
#include <string>
#include <vector>

#include "engine/text/textLayout.h"

namespace {

std::vector<std::string> readLines(const std::string& name) {
  std::ifstream file("benchmarks/data/" + name);
  std::vector<std::string> lines;
  for (std::string line; std::getline(file, line);) lines.push_back(line);
  return lines;
}

std::vector<Ref<Text>> makeLabels(std::size_t count) {
  std::vector<Ref<Text>> labels;
  for (std::size_t i = 0; i < count; ++i) labels.push_back(make<Text>("", 20));
  return labels;
}

// Splits the texts into groups in which no two texts share a word.
std::vector<std::vector<std::string>> withoutCommonWords(const std::vector<std::string>& texts) {
  std::vector<std::vector<std::string>> heaps;
  std::vector<std::set<std::string>> wordsOfHeaps;
  for (const std::string& text : texts) {
    std::istringstream line(text);
    const std::vector<std::string> words(std::istream_iterator<std::string>(line), {});
    auto isFree = [&](const std::set<std::string>& taken) {
      return std::ranges::none_of(words, [&](const std::string& w) { return taken.contains(w); });
    };
    std::size_t heap = std::ranges::find_if(wordsOfHeaps, isFree) - wordsOfHeaps.begin();
    if (heap == heaps.size()) heaps.emplace_back(), wordsOfHeaps.emplace_back();
    heaps[heap].push_back(text);
    wordsOfHeaps[heap].insert(words.begin(), words.end());
  }
  return heaps;
}

// Sets texts that no label has shown, with empty caches. A word is shaped once for all texts, and
// the thousand texts have fewer than 300 different words. With `areAllWordsNew`, the worst case,
// the words are shaped anew for every text.
void setNewTexts(benchmark::State& state, const char* file, bool areAllWordsNew) {
  const std::vector<std::string> texts = readLines(file);
  std::vector<std::vector<std::string>> heaps = {texts};
  if (areAllWordsNew) heaps = withoutCommonWords(texts);
  std::vector<Ref<Text>> labels = makeLabels(texts.size());
  std::size_t next = 0;
  for (auto _ : state) {
    ++next;  // so that no label gets the text that it already has
    for (const std::vector<std::string>& heap : heaps) {
      state.PauseTiming();
      TextLayout::forgetAll();
      Word::forgetAll();
      state.ResumeTiming();
      for (const std::string& text : heap) labels[next++ % labels.size()]->setText(text);
    }
  }
  state.SetItemsProcessed(state.iterations() * long(texts.size()));
}

void setKnownTexts(benchmark::State& state, const char* file) {
  std::vector<std::string> texts = readLines(file);
  std::vector<Ref<Text>> labels = makeLabels(texts.size());
  std::size_t shift = 0;
  for (auto _ : state) {
    ++shift;
    for (std::size_t i = 0; i < texts.size(); ++i)
      labels[i]->setText(texts[(i + shift) % texts.size()]);
  }
  state.SetItemsProcessed(state.iterations() * long(texts.size()));
}

}  // namespace

BENCHMARK_CAPTURE(setNewTexts, latin, "labels-latin.txt", false)->Name("Latin label: a new text");
BENCHMARK_CAPTURE(setNewTexts, arabic, "labels-arabic.txt", false)
    ->Name("Arabic label: a new text");
BENCHMARK_CAPTURE(setNewTexts, latin_words, "labels-latin.txt", true)
    ->Name("Latin label: a new text, every word shaped anew");
BENCHMARK_CAPTURE(setNewTexts, arabic_words, "labels-arabic.txt", true)
    ->Name("Arabic label: a new text, every word shaped anew");
BENCHMARK_CAPTURE(setKnownTexts, latin, "labels-latin.txt")
    ->Name("Latin label: a text seen before");
BENCHMARK_CAPTURE(setKnownTexts, arabic, "labels-arabic.txt")
    ->Name("Arabic label: a text seen before");
