// A short message that floats up over the screen and leaves by itself. Those that come later push
// it upwards.
#pragma once

#include <optional>

#include "engine/scene/view.h"
#include "engine/text/text.h"

struct TipOptions {
  std::optional<double> scale = {};  // of the icon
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

  double targetY_ = 0;  // the height at which the tip stands, or to which it moves
  Child<Text> message_{this, "Text_msg"};
  Child<Node> background_{this, "Image_bg"};
};
