// The line under a list that comes in pages, with a wheel that turns while the next one is under
// way. The list asks for it when it is pulled up far enough and let go.
//
//   notice_ = createView<pageNotice>(node().find("Text_notice"));
//   notice_->watch(list, [this] { return askForMore(); });
//   …
//   notice_->answered(hasMore);
//   notice_->showUnder(rows);
#pragma once

#include <optional>

#include "app/state/base/request.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/view.h"
#include "engine/text/text.h"

class ScrollView;

class pageNotice : public View {
 public:
  static constexpr double kRoom = 52;  // what the list leaves free for it

  void watch(ScrollView& list, Fn<Request()> ask);
  void answered(bool hasMore);
  // An empty list has a text of its own, and nothing to pull for.
  void showUnder(int rows) { node().setVisible(rows > 0); }

 protected:
  void ctor(const Args& params) override;

 private:
  Text& label() const { return static_cast<Text&>(node()); }
  void say(const char* key);
  void turnWheel(bool isTurning);

  Ref<Sprite> wheel_;
  bool hasMore_ = true, isArmed_ = false;
};
