// A button that repeats its click while it is held down.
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

Handle<commonLoneClickButton> VornDCreateLongClickButton(const Ref<Node>& button);
