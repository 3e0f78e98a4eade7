#include "engine/base/object.h"

#include <vector>

namespace {

std::vector<Object*>& retiredObjects() {
  static auto* all = new std::vector<Object*>;
  return *all;
}

}  // namespace

Object::~Object() {
  if (!flag_) return;
  flag_->object = nullptr;
  flag_->release();
}

void Object::retire() {
  if (retired_) return;
  retired_ = true;
  if (flag_) flag_->object = nullptr;
  retired();
  retiredObjects().push_back(this);
}

WeakFlag* WeakFlag::of(Object* object) {
  if (!object->flag_) {
    object->flag_ = new WeakFlag{object->retired_ ? nullptr : object, 1};
  }
  ++object->flag_->refs;
  return object->flag_;
}

void freeRetired() {
  std::vector<Object*>& all = retiredObjects();
  // Destroying an object may retire others. They are freed in the same call, without recursion.
  while (!all.empty()) {
    std::vector<Object*> batch;
    batch.swap(all);
    for (Object* object : batch) {
      if (object->refs_ == 0) {
        delete object;
        continue;
      }
      // The object has been referenced again before the frame ended.
      object->retired_ = false;
      if (object->flag_) object->flag_->object = object;
    }
  }
}
