/*
 * Times the masking of a long random text against a large random word list. Words, filter and text
 * are built before the loop, so only `mask` is measured.
 */
#include <benchmark/benchmark.h>

#include "app/common/strings/wordFilter.h"
#include "engine/system/digest.h"

namespace {

std::string randomWord(int shortest, int longest) {
  std::string word;
  for (long long i = Random::whole(shortest, longest); i > 0; --i)
    word += char(Random::whole('a', 'z'));
  return word;
}

// 20,000 words against a text of 10,000 characters; must stay under a millisecond.
void maskText(benchmark::State& state) {
  // A fixed seed repeats the same words and text, so that runs can be compared.
  Random::seed(1);
  std::vector<std::string> words;
  // The first 26 words are single random letters, possibly repeated; the others have 4 to 12.
  for (int i = 0; i < 20000; ++i) words.push_back(randomWord(i < 26 ? 1 : 4, i < 26 ? 1 : 12));
  WordFilter filter(words);
  std::string text;
  while (text.size() < 10000) text += randomWord(1, 9) + " ";
  for (auto _ : state) benchmark::DoNotOptimize(filter.mask(text));
}
BENCHMARK(maskText)->Name("text of 10,000 characters: 20,000 bad words masked");

}  // namespace
