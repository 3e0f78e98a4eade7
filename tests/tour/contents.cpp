/*
 * Walks a node tree and gathers what is visible into two sets: the texts without their figures,
 * and the paths of the labels that hold them. Comparing two moments is then plain set arithmetic,
 * which relies on the sorted order of std::set.
 */
#include "tour/contents.h"

#include <algorithm>
#include <cstring>
#include <iterator>

#include "engine/scene/hiddenMask.h"
#include "engine/text/text.h"
#include "engine/widgets/scrollView.h"

namespace {

std::string withoutFigures(std::string text) {
  // "Lv. 12 / 30" becomes "Lv  / " here, and "Lv /" once double and outer spaces are gone.
  std::erase_if(text, [](char c) { return std::strchr("0123456789.,:+-%", c) != nullptr; });
  const auto areSpaces = [](char a, char b) { return a == ' ' && b == ' '; };
  text.erase(std::unique(text.begin(), text.end(), areSpaces), text.end());
  if (text.starts_with(' ')) text.erase(0, 1);
  if (text.ends_with(' ')) text.pop_back();
  return text;
}

void read(const Node& node, std::string path, Contents& contents) {
  // Leaves out everything below the node as well.
  if (isHidden(node) || node.opacity() <= 0) return;
  if (!node.name().empty()) path += "/" + node.name();
  // Rows with equal names share a path such as "/list[]/row/Text_name", which the set keeps once.
  if (dynamic_cast<const ScrollView*>(&node)) path += kInList;
  if (auto* label = dynamic_cast<const Text*>(&node); label && !label->text().empty()) {
    // A label that shows only figures still adds its path, though it adds no text.
    contents.labels.insert(path);
    if (std::string text = withoutFigures(label->text()); !text.empty())
      contents.texts.insert(std::move(text));
  }
  for (const Ref<Node>& child : node.children()) read(*child, path, contents);
}

}  // namespace

Contents Contents::common(const Contents& other) const {
  Contents both;
  std::ranges::set_intersection(texts, other.texts, std::inserter(both.texts, both.texts.end()));
  std::ranges::set_intersection(labels, other.labels,
                                std::inserter(both.labels, both.labels.end()));
  return both;
}

Contents contentsOf(const Node& node) {
  Contents contents;
  read(node, "", contents);
  return contents;
}

std::set<std::string> missing(const std::set<std::string>& from, const std::set<std::string>& in) {
  std::set<std::string> rest;
  std::ranges::set_difference(from, in, std::inserter(rest, rest.end()));
  return rest;
}
