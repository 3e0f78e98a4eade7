// The kinds of node that layout files can name. A widget adds its own in its .cpp:
//
//   LAYOUT_KIND(Slider, "slider", [](LayoutLine& line) {
//     Ref<Slider> slider = make<Slider>();
//     slider->setPercent(line.number("percent"));
//     return slider;
//   });
//
// Position, size, anchor, colour and everything else that all nodes have are set afterwards.
#pragma once

#include <set>
#include <string>
#include <string_view>

#include "engine/scene/node.h"

// A node's line in a layout file. Missing values are taken from the line's style, then from the
// style named after the node's kind.
class LayoutLine {
 public:
  bool has(const char* name) { return !value(name).isNothing(); }
  Value value(const char* name);
  double number(const char* name, double fallback = 0) { return value(name).num(fallback); }
  bool isOn(const char* name, bool fallback = false);
  // A name that is used as it is: a font, a file.
  std::string word(const char* name) { return value(name).text(); }
  // The name of a picture, with the edition's prefix unless only the plain name has a picture.
  std::string picture(const char* name);
  // A text for the player, translated when it is a key.
  std::string text(const char* name);
  // "#rrggbb", "#rrggbbaa" or a list of numbers.
  Color color(const char* name, Color fallback = {});
  Point point(const char* name, Point fallback = {});
  // [x, y, width, height]
  Rect rect(const char* name);
  // The size that the line gives the node, or 0. The caller must set it, since nobody else will.
  Size takeSize();
  // The index of the line's value in a list of words, such as {"left", "center", "right"}.
  int choice(const char* name, std::initializer_list<std::string_view> words, int fallback = 0);
  // Whether positions are mirrored. A kind with a left and a right side must then swap them.
  bool isMirrored() const { return isMirrored_; }
  // Logs what is wrong with the line, with the file's name and the node's path in it.
  void report(const std::string& what) const;

 private:
  friend class LayoutReader;
  Table own_, style_, kindStyle_;
  Value place_;
  std::string file_;
  std::string path_;  // the names of the nodes from the root to this one, separated by "/"
  std::set<std::string, std::less<>> known_;
  bool isMirrored_ = false;
  bool isSizeTaken_ = false;
};

struct LayoutKind {
  using Build = Ref<Node> (*)(LayoutLine& line);
  // `words`: the words in a node's name that indicate this kind, separated by blanks.
  template <class F>
  LayoutKind(const char* name, const char* words, F)
      : name(name), words(words), build([](LayoutLine& line) -> Ref<Node> { return F()(line); }) {
    add();
  }
  static const LayoutKind* find(std::string_view name);
  // The kind that a node's name indicates: "Top_btnClose" is a button.
  static const LayoutKind* ofName(std::string_view nodeName);

  const char* name;
  const char* words;
  Build build;

 private:
  void add();
};

#define LAYOUT_KIND(Name, words, ...) \
  static const LayoutKind layoutKind_##Name(#Name, words, __VA_ARGS__)
