/*
 * Searches layouts by name, by path or by numbered name, and creates views on nodes whose names
 * carry a class. The numbered search and the class search both go through `VornDGetChildByName`,
 * so `assertExist` decides there whether a miss gives null or throws. The class search then passes
 * the name to `extendedClassOf` and creates the view from the result.
 */
#include "app/common/nodes/nodeLookup.h"

#include <cstring>

#include "app/common/nodes/screenFit.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/text/text.h"

Node* VornDGetChildByName(const Node* parent, Key name, bool unNest, bool assertExist) {
  // A null parent gives null even with `assertExist`; the exception is for a search that ran and
  // found nothing.
  if (!parent) return nullptr;
  Node* found = unNest ? parent->child(name) : parent->find(name);
  if (!found && assertExist) throw Error("Can not find node " + name.text());
  return found;
}

void setChildText(const Node& parent, Key name, std::string_view text) {
  // A node of that name that isn't a `Text` counts as missing too.
  auto* label = dynamic_cast<Text*>(parent.find(name));
  if (!label) return logError("there is no label \"" + name.text() + "\" to write into");
  label->setText(text);
}

Node* VornDGetChildByFullPath(const Node* root, const std::vector<std::string>& names) {
  // An empty path returns `root` itself.
  const Node* node = root;
  for (const std::string& name : names) {
    if (!node) return nullptr;
    node = node->child(Key::known(name));
  }
  return const_cast<Node*>(node);
}

namespace {

bool isAskedRightly(const Node* parent, std::string_view name, const NumberedChildren& which) {
  if (parent && !name.empty() && which.count > 0) return true;
  logNote("VornDGetChildsArrayByName is error: \"" + std::string(name) + "\", " +
          std::to_string(which.count) + (parent ? "" : ", no parent"));
  return false;
}

// Calls `get` with name1, name2, …, until `get` returns null. Also shows or hides the nodes found,
// if `which` says so.
template <class Get>
void forNumbered(std::string_view name, const NumberedChildren& which, Get get) {
  // With `begin` 0 and `count` 3 the names end in 0, 1 and 2.
  for (int i = which.begin; i < which.begin + which.count; ++i) {
    std::string numbered = std::string(name) + std::to_string(i);
    Node* found = get(numbered);
    if (!found) {
      logNote("VornDGetChildsArrayByName failed: " + numbered + " is not found!");
      return;
    }
    // This happens during the search, so nodes before a gap are already changed when the loop
    // stops there.
    if (which.isShown) found->setVisible(*which.isShown);
  }
}

}  // namespace

std::vector<Node*> VornDGetChildsArrayByName(const Node* parent, std::string_view name,
                                             const NumberedChildren& which) {
  std::vector<Node*> all;
  if (!isAskedRightly(parent, name, which)) return all;
  forNumbered(name, which, [&](const std::string& numbered) {
    // With `assertExist` a gap throws here, and the caller gets no partial list.
    Node* found = VornDGetChildByName(parent, numbered, false, which.assertExist);
    if (found) all.push_back(found);
    return found;
  });
  return all;
}

std::string extendedClassOf(std::string_view nodeName) {
  std::vector<std::string_view> words = nameWords(nodeName);
  // Stopping one word early keeps `words[i + 1]` in range, so a name that ends in "CCS" has no
  // class.
  for (std::size_t i = 0; i + 1 < words.size(); ++i)
    if (words[i] == "CCS") return std::string(words[i + 1]);
  return {};
}

Handle<View> VornDGetExtendChildFromCCSByName(const Node* parent, std::string_view name,
                                              const ExtendedChild& how) {
  Node* node = VornDGetChildByName(parent, name, false, how.assertExist);
  if (!node) return {};
  std::string className = extendedClassOf(name);
  if (className.empty()) return {};
  // The node is fitted first, so that the view is created on a node already in place.
  if (how.isFitted) VornDDeviceFitOffsetEx(*node, className, how.designHeight);
  return createView(className, node, {Value(const_cast<Node*>(parent))});
}

void VornDGetAllChildFromWidget(Node* root, Table store) {
  if (!root) return;
  // A parent is stored before its children, so a descendant wins over an ancestor of the same
  // name.
  store.set(root->nameKey(), Value(root));
  for (const Ref<Node>& child : root->children()) VornDGetAllChildFromWidget(child.get(), store);
}

std::vector<Handle<View>> VornDSetNodesClass(const std::vector<Node*>& nodes,
                                             std::string_view className) {
  // The views come in the order of `nodes`, one for each.
  std::vector<Handle<View>> views;
  for (Node* node : nodes) views.push_back(createView(className, node));
  return views;
}
