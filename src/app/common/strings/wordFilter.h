// Masks the words of a list in a text, an asterisk for each byte.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

class WordFilter {
 public:
  explicit WordFilter(std::vector<std::string> words);

  // One byte counts as a word only between separators; longer words are found anywhere, the longest
  // first.
  std::string mask(std::string text) const;

 private:
  // The words of two bytes and more share their beginnings in a tree. A node's children stand side
  // by side, and so do the bytes that lead to them.
  struct Node {
    std::uint32_t firstChild = 0;
    std::uint16_t children = 0;
    bool isEnd = false;  // of a word
  };
  void build(const std::vector<std::string>& words);
  // The length of the longest word that the text begins with, or 0.
  std::size_t longestWord(std::string_view text) const;
  void maskAlone(std::string& text, char word) const;

  std::vector<Node> nodes_;
  std::string bytes_;
  std::string singles_;
};
