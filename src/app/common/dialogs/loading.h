// Waiting marks over the screen, a panel or a button. Each kind stands at most once on a node, and
// one call closes them; nothing counts how many requests are under way.
#pragma once

#include "app/common/dialogs/commonLoading.h"

// Where a mark stands: on a node, on a screen, or on the running scene when none is given.
struct LoadingParent {
  LoadingParent(std::nullptr_t = nullptr) {}
  LoadingParent(Node* node) : node(node) {}
  LoadingParent(const View* view) : node(view ? &view->node() : nullptr) {}
  Node* node = nullptr;
};

Handle<commonLoading> VornDShowLoading(LoadingParent parent = {},
                                       const LoadingOptions& options = {});

struct NewLoadingTimes {
  bool immediately = false;  // the second edition only
  double delay = 0.5;        // seconds until the mark can be seen in the second edition
  double cdTime = 0.5;       // and in the first
};
// A mark that keeps touches off at once, but can be seen only when the wait is long.
Handle<commonLoading> VornDCreatrNewLoading(LoadingParent parent = {},
                                            const LoadingOptions& options = {},
                                            const NewLoadingTimes& times = {});
void VornDCloseLoading(LoadingParent parent = {}, const std::string& mark = {});
// The classic mark, else the edition's; false when there is none.
Handle<commonLoading> VornDGetLoading(LoadingParent parent = {});
