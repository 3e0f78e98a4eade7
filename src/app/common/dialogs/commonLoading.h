// Loading marks, shown while the client waits for an answer. They block touches on what they cover,
// and disappear after a timeout.
#pragma once

#include <optional>
#include <string>

#include "engine/scene/view.h"

class Panel;

struct LoadingOptions {
  Size size = {};         // by default the parent's size
  std::string mark = {};  // identifies the wait, for `closeLoading`
  bool isTransparent = false;
  double timeOut = 30;    // seconds until the mark closes by itself, as an answer may be lost
  bool isShadow = false;  // darkens what lies below
};

// The mark that is visible at once, and the base of the other marks.
class commonLoading : public View {
 public:
  void showLoading(Node& parent, const LoadingOptions& options);
  // Removes the loading mark, unless it was opened with a different `mark`.
  void closeLoading(Node& parent, const std::string& mark = {});
  void hideLoadingEffect();
  void setBackground(double opacity);

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;
  Panel& panel() const;

 private:
  Ref<Node> effect_;
  std::string mark_;
};

// The marks that become visible only when a wait is long; each edition has its own.
class commonNewLoading : public commonLoading {};
class commonNewZYMLoading : public commonLoading {};
