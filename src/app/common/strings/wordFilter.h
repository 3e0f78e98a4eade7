// Censors listed words in a text, replacing each byte with an asterisk.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

class WordFilter {
 public:
  explicit WordFilter(std::vector<std::string> words);

  // Masks words of one byte only between separators, and longer words anywhere, the longest first.
  std::string mask(std::string text) const;

 private:
  // The words of two bytes and more, as a prefix tree. A node's children are adjacent in `nodes_`,
  // and the bytes that lead to them have the same positions in `bytes_`.
  struct Node {
    std::uint32_t firstChild = 0;
    std::uint16_t children = 0;
    bool isEnd = false;  // whether a word ends here
  };
  void build(const std::vector<std::string>& words);
  // The length of the longest word that the text begins with, or 0.
  std::size_t longestWord(std::string_view text) const;
  void maskAlone(std::string& text, char word) const;

  std::vector<Node> nodes_;
  std::string bytes_;
  std::string singles_;
};
