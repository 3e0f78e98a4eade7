// Shared objects: counted references that are cheap to copy, and weak references that know when
// their object is gone.
#pragma once

#include <cstddef>
#include <type_traits>
#include <utility>

class Object {
 public:
  Object() = default;
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;

  void retain() { ++refs_; }
  // The last release clears all weak references immediately. The memory is freed at the end of the
  // frame, so that an object can be released from inside its own callbacks.
  void release() {
    if (--refs_ == 0) retire();
  }
  int refs() const { return refs_; }

 protected:
  virtual ~Object();
  // Called when the last reference is released, before the object is freed.
  virtual void retired() {}

 private:
  friend struct WeakFlag;
  friend void freeRetired();
  void retire();

  int refs_ = 0;
  bool retired_ = false;
  struct WeakFlag* flag_ = nullptr;
};

// Frees the objects that lost their last owner since the last call. Runs at the end of each frame.
void freeRetired();

struct WeakFlag {
  static WeakFlag* of(Object* object);
  void release() {
    if (--refs == 0) delete this;
  }
  Object* object;
  int refs;
};

template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : object_(object) {
    if (object_) object_->retain();
  }
  Ref(const Ref& other) : Ref(other.object_) {}
  Ref(Ref&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
  template <class U>
  requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other) : Ref(other.get()) {}
  ~Ref() {
    if (object_) object_->release();
  }
  Ref& operator=(Ref other) noexcept {
    std::swap(object_, other.object_);
    return *this;
  }

  T* get() const { return object_; }
  T* operator->() const { return object_; }
  T& operator*() const { return *object_; }
  explicit operator bool() const { return object_ != nullptr; }
  friend bool operator==(const Ref& a, const Ref& b) { return a.object_ == b.object_; }
  friend bool operator==(const Ref& a, const T* b) { return a.object_ == b; }

 private:
  T* object_ = nullptr;
};

// Creates a shared object. Use this instead of `new`.
template <class T, class... A>
Ref<T> make(A&&... args) {
  return Ref<T>(new T(std::forward<A>(args)...));
}

template <class T>
class Weak {
 public:
  Weak() = default;
  Weak(std::nullptr_t) {}
  Weak(T* object) : object_(object), flag_(object ? WeakFlag::of(object) : nullptr) {}
  template <class U>
  requires std::is_convertible_v<U*, T*> Weak(const Ref<U>& object) : Weak(object.get()) {}
  Weak(const Weak& other) : object_(other.object_), flag_(other.flag_) {
    if (flag_) ++flag_->refs;
  }
  Weak(Weak&& other) noexcept
      : object_(std::exchange(other.object_, nullptr)),
        flag_(std::exchange(other.flag_, nullptr)) {}
  ~Weak() {
    if (flag_) flag_->release();
  }
  Weak& operator=(Weak other) noexcept {
    std::swap(object_, other.object_);
    std::swap(flag_, other.flag_);
    return *this;
  }

  // The object, or null once its last owner has released it.
  T* get() const { return flag_ && flag_->object ? object_ : nullptr; }
  Ref<T> lock() const { return Ref<T>(get()); }
  T* operator->() const { return get(); }
  explicit operator bool() const { return get() != nullptr; }
  friend bool operator==(const Weak& a, const T* b) { return a.get() == b; }

 private:
  T* object_ = nullptr;
  WeakFlag* flag_ = nullptr;
};
