// Setting the texts of a thousand labels.
#include <benchmark/benchmark.h>

#include <fstream>
#include <string>
#include <vector>

#include "engine/textLayout.h"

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

// Texts that no label has shown lately. Their words may stand in other texts, unless those are
// forgotten too.
void setNewTexts(benchmark::State& state, const char* file, bool areWordsNew) {
  std::vector<std::string> texts = readLines(file);
  std::vector<Ref<Text>> labels = makeLabels(texts.size());
  std::size_t shift = 0;  // no label gets the text that it has
  for (auto _ : state) {
    state.PauseTiming();
    ++shift;
    TextLayout::forgetAll();
    if (areWordsNew) Word::forgetAll();
    state.ResumeTiming();
    for (std::size_t i = 0; i < texts.size(); ++i)
      labels[i]->setText(texts[(i + shift) % texts.size()]);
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
    ->Name("Latin label: a new text of new words");
BENCHMARK_CAPTURE(setNewTexts, arabic_words, "labels-arabic.txt", true)
    ->Name("Arabic label: a new text of new words");
BENCHMARK_CAPTURE(setKnownTexts, latin, "labels-latin.txt")
    ->Name("Latin label: a text seen before");
BENCHMARK_CAPTURE(setKnownTexts, arabic, "labels-arabic.txt")
    ->Name("Arabic label: a text seen before");
