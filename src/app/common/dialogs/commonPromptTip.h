// A short message that appears over the screen and disappears by itself. Later tips push it
// upwards.
#pragma once

#include <optional>

#include "engine/scene/view.h"
#include "engine/text/text.h"

struct TipOptions {
  std::optional<double> scale = {};  // the icon's scale
  Point offset = {};
  std::optional<double> customY = {};
};

class commonPromptTip : public View {
 public:
  void showTip(const std::string& message, const Ref<Node>& icon = nullptr, Node* target = nullptr,
               const TipOptions& other = {}, bool isNotHtml = false);
  void setMegTxtCenter();

 private:
  void arrange(Node* icon);
  void makeRoom();
  void leave(double seconds);

  double targetY_ = 0;  // the height on the screen at which the tip is or to which it is moving
  Child<Text> message_{this, "Text_msg"};
  Child<Node> background_{this, "Image_bg"};
};
