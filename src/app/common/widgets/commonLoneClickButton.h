// A button that repeats its click while the finger rests on it.
#pragma once

#include "engine/scene/view.h"
#include "engine/widgets/hold.h"

class commonLoneClickButton : public View {
 public:
  void setClickCallBack(Fn<void()> callBack) { callBack_ = std::move(callBack); }

 protected:
  void ctor(const Args& params) override { bind({}); }

 private:
  void bind(const HoldRate& rate);
  Fn<void()> callBack_;
};

// A button that a resting finger presses again and again.
Handle<commonLoneClickButton> VornDCreateLongClickButton(const Ref<Node>& button);
