// Marks that show while the client waits for an answer. They keep touches from what they cover, and
// leave by themselves when their time is over.
#pragma once

#include <optional>
#include <string>

#include "engine/scene/view.h"

class Panel;

struct LoadingOptions {
  Size size = {};         // that of the parent, when none is given
  std::string mark = {};  // whose wait this is
  bool isTransparent = false;
  double timeOut = 30;    // seconds until it leaves by itself: an answer may be lost
  bool isShadow = false;  // darkens what lies below
};

// The classic mark, and the base of the others.
class commonLoading : public View {
 public:
  void showLoading(Node& parent, const LoadingOptions& options);
  // Leaves a loading mark standing that was opened under another `mark`.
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
