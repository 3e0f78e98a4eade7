/*
 * Builds a prefix tree from a list of words and overwrites their occurrences in a text with
 * asterisks. The constructor keeps words of one byte apart in `singles_` and hands the longer ones
 * to `build`. `mask` treats the single bytes first, then goes through the text once and asks
 * `longestWord` what begins at the current position.
 */
#include "app/common/strings/wordFilter.h"

#include <algorithm>
#include <cstring>

#include "app/common/strings/ascii.h"

namespace {

constexpr char kMask = '*';

bool isSeparator(char c) { return ascii::isPunctuation(c) || ascii::isSpace(c); }

}  // namespace

WordFilter::WordFilter(std::vector<std::string> words) {
  for (const std::string& word : words)
    if (word.size() == 1) singles_ += word;
  std::erase_if(words, [](const std::string& word) { return word.size() < 2; });
  // `build` depends on this order: words with a common prefix are adjacent, and a word comes
  // before its extensions.
  std::sort(words.begin(), words.end());
  build(words);
}

void WordFilter::build(const std::vector<std::string>& words) {
  // The sorted words that share a node's prefix form one range. Nodes are handled in the order of
  // their creation, so the children of each node are adjacent.
  struct Range {
    std::size_t begin, end, depth;
  };
  std::vector<Range> ranges{{0, words.size(), 0}};
  nodes_.emplace_back();
  // A placeholder for the root, which keeps positions in `bytes_` equal to those in `nodes_`.
  bytes_ += '\0';
  for (std::size_t n = 0; n < ranges.size(); ++n) {
    // A copy, because push_back below can move the elements.
    Range range = ranges[n];
    // Words that end at this node come first in its range. Duplicates are passed over here too.
    while (range.begin < range.end && words[range.begin].size() == range.depth) {
      nodes_[n].isEnd = true;
      ++range.begin;
    }
    // For "ab", "ac" and "bd" the root gets the nodes 1 (a) and 2 (b), then node 1 gets 3 and 4,
    // and node 2 gets 5.
    nodes_[n].firstChild = std::uint32_t(nodes_.size());
    while (range.begin < range.end) {
      char byte = words[range.begin][range.depth];
      std::size_t end = range.begin;
      while (end < range.end && words[end][range.depth] == byte) ++end;
      ranges.push_back({range.begin, end, range.depth + 1});
      nodes_.emplace_back();
      bytes_ += byte;
      ++nodes_[n].children;
      range.begin = end;
    }
  }
}

std::size_t WordFilter::longestWord(std::string_view text) const {
  std::size_t longest = 0;
  const Node* node = &nodes_[0];
  for (std::size_t at = 0; at < text.size(); ++at) {
    const char* children = bytes_.data() + node->firstChild;
    const void* child = std::memchr(children, text[at], node->children);
    if (!child) break;
    node = &nodes_[node->firstChild + (static_cast<const char*>(child) - children)];
    // The walk continues after a word's end, in case a longer one fits: with "ab" and "abcd", the
    // text "abcx" gives 2.
    if (node->isEnd) longest = at + 1;
  }
  return longest;
}

void WordFilter::maskAlone(std::string& text, char word) const {
  std::size_t size = text.size();
  if (size == 1) {
    if (text[0] == word) text[0] = kMask;
    return;
  }
  if (size == 0) return;
  // The first and last byte have one neighbour each, so they are handled outside the loop, which
  // reads both sides.
  if (text[size - 1] == word && isSeparator(text[size - 2])) text[size - 1] = kMask;
  if (text[0] == word && isSeparator(text[1])) text[0] = kMask;
  // Each separator counts for one word only: of two words with a single separator between them, the
  // second isn't masked.
  for (std::size_t free = 0, at = 1; (at = text.find(word, at)) < size - 1; ++at) {
    if (at - 1 < free || !isSeparator(text[at - 1]) || !isSeparator(text[at + 1])) continue;
    text[at] = kMask;
    // In " x x " the first x, at 1, sets `free` to 3. The separator before the second x is at 2,
    // so that x stays.
    free = at + 2;
  }
}

std::string WordFilter::mask(std::string text) const {
  for (char word : singles_) maskAlone(text, word);
  for (std::size_t at = 0; at < text.size();) {
    std::size_t length = longestWord(std::string_view(text).substr(at));
    std::memset(text.data() + at, kMask, length);
    // A masked word is skipped as a whole: "ab" and "bc" turn "abc" into "**c".
    at += std::max<std::size_t>(length, 1);
  }
  return text;
}
