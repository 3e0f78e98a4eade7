// The line below a list that is loaded page by page, with a wheel that turns while the next page is
// loading. The player requests that page by pulling the list up far enough and letting go.
//
//   notice_ = createView<pageNotice>(node().find("Text_notice"));
//   notice_->watch(list, [this] { return askForMore(); });
//   …
//   notice_->answered(hasMore);
#pragma once

#include <optional>

#include "app/state/base/request.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/view.h"
#include "engine/text/text.h"

class ScrollView;

class pageNotice : public View {
 public:
  static constexpr double kRoom = 52;  // the room that the list leaves for the line

  void watch(ScrollView& list, Fn<Request()> ask);
  void answered(bool hasMore);
  // Shows the text that asks the player to pull the list for more, as before the first answer.
  void invite();

 protected:
  void ctor(const Args& params) override;

 private:
  Text& label() const { return static_cast<Text&>(node()); }
  void say(const char* key);
  void turnWheel(bool isTurning);

  Ref<Sprite> wheel_;
  bool hasMore_ = true, isArmed_ = false;
};
