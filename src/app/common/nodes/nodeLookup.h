// Finding the nodes of a layout by their names, and giving them classes.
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
// Writes the text into the label of that name. A missing label is an error in the log.
void setChildText(const Node& parent, Key name, std::string_view text);
// The node at the end of a path of names, one level each; null when one is missing.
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
// Gives a node named "…CCS_<class>_…" that class. The view's first parameter is `parent`.
Handle<View> VornDGetExtendChildFromCCSByName(const Node* parent, std::string_view name,
                                              const ExtendedChild& how = {});
// The class that a node's name asks for; empty when it asks for none.
std::string extendedClassOf(std::string_view nodeName);

// The same for a node that must be there, as a view of a known class; an `Error` when it isn't.
template <class T>
Handle<T> extendedChild(const View& owner, std::string_view name) {
  Node& child = owner.node().at(name);
  Handle<T> made = VornDGetExtendChildFromCCSByName(&owner.node(), name).template as<T>();
  return made.get() ? made : Handle<T>(&child.template as<T>());
}

// Files all nodes under their names, the root too; of one name the last counts.
void VornDGetAllChildFromWidget(Node* root, Table store);

// Gives each node that class.
std::vector<Handle<View>> VornDSetNodesClass(const std::vector<Node*>& nodes,
                                             std::string_view className);
