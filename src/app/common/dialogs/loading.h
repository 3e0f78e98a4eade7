// Loading marks over the screen, a panel or a button. A node has at most one of each kind, and one
// call closes them, however many requests are under way.
#pragma once

#include "app/common/dialogs/commonLoading.h"

// The parent of a mark: a node, a screen, or the running scene when none is given.
struct LoadingParent {
  LoadingParent(std::nullptr_t = nullptr) {}
  LoadingParent(Node* node) : node(node) {}
  LoadingParent(const View* view) : node(view ? &view->node() : nullptr) {}
  Node* node = nullptr;
};

Handle<commonLoading> VornDShowLoading(LoadingParent parent = {},
                                       const LoadingOptions& options = {});

struct NewLoadingTimes {
  bool immediately = false;  // shows the mark without a delay, in the second edition only
  double delay = 0.5;        // seconds until the mark is visible in the second edition
  double cdTime = 0.5;       // seconds until the mark is visible in the first edition
};
// Shows a mark that blocks touches immediately but becomes visible only when the wait is long.
Handle<commonLoading> VornDCreatrNewLoading(LoadingParent parent = {},
                                            const LoadingOptions& options = {},
                                            const NewLoadingTimes& times = {});
void VornDCloseLoading(LoadingParent parent = {}, const std::string& mark = {});
// Returns the parent's mark from `VornDShowLoading`, or else the one from `VornDCreatrNewLoading`.
// The handle is false if the parent has neither.
Handle<commonLoading> VornDGetLoading(LoadingParent parent = {});
