// Finds the nodes of a layout by name, and attaches view classes to them.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/view.h"

// The node of that name under `parent`: direct children first, then the layout root, then the other
// subtrees in order. `unNest` looks at direct children only. With `assertExist` a missing node is
// an error.
Node* VornDGetChildByName(const Node* parent, Key name, bool unNest = false,
                          bool assertExist = false);
inline Node* VornDGetChildByName(const View* view, Key name, bool unNest = false,
                                 bool assertExist = false) {
  return VornDGetChildByName(view ? &view->node() : nullptr, name, unNest, assertExist);
}
// Sets the text of the label with that name. A missing label is logged as an error.
void setChildText(const Node& parent, Key name, std::string_view text);
// The node at the end of a path that names one node on each level; null when one is missing.
Node* VornDGetChildByFullPath(const Node* root, const std::vector<std::string>& names);

struct NumberedChildren {
  int count = 0;
  int begin = 1;
  std::optional<bool> isShown = {};  // shows or hides the nodes found
  bool assertExist = false;
};
// The nodes name1, name2, …, up to the first that is missing.
std::vector<Node*> VornDGetChildsArrayByName(const Node* parent, std::string_view name,
                                             const NumberedChildren& which);

struct ExtendedChild {
  bool isFitted = false;  // fits the view to the height of the screen
  bool assertExist = false;
  double designHeight = 960;
};
// Attaches the class <class> to a node named "…CCS_<class>_…". The view's first parameter is
// `parent`.
Handle<View> VornDGetExtendChildFromCCSByName(const Node* parent, std::string_view name,
                                              const ExtendedChild& how = {});
// The class in a node's name, as in "…CCS_<class>_…"; empty if there is none.
std::string extendedClassOf(std::string_view nodeName);

// Attaches the class that the child's name asks for, and returns the view. Throws an `Error` if the
// child or its view is missing.
template <class T>
Handle<T> extendedChild(const View& owner, std::string_view name) {
  Node& child = owner.node().at(name);
  Handle<T> made = VornDGetExtendChildFromCCSByName(&owner.node(), name).template as<T>();
  return made.get() ? made : Handle<T>(&child.template as<T>());
}

// Stores all nodes by name, including the root. If a name occurs more than once, the last node
// counts.
void VornDGetAllChildFromWidget(Node* root, Table store);

std::vector<Handle<View>> VornDSetNodesClass(const std::vector<Node*>& nodes,
                                             std::string_view className);
