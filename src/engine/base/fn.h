// Fn<R(A...)> stores a function. It is one pointer wide and copies share the callable. A function
// that is replaced while it runs stays alive until it returns. Where the stored callable returns
// nothing, a call returns R's empty value.
#pragma once

#include <cstddef>
#include <type_traits>
#include <utility>

template <class Signature>
class Fn;

template <class R, class... A>
class Fn<R(A...)> {
 public:
  Fn() = default;
  Fn(std::nullptr_t) {}
  template <class F>
  requires(!std::is_same_v<std::decay_t<F>, Fn> && std::is_invocable_v<std::decay_t<F>&, A...> &&
           (std::is_void_v<R> || std::is_void_v<std::invoke_result_t<std::decay_t<F>&, A...>> ||
            std::is_convertible_v<std::invoke_result_t<std::decay_t<F>&, A...>, R>)) Fn(F&& f)
      : block_(new Holder<std::decay_t<F>>(std::forward<F>(f))) {}
  Fn(const Fn& other) : block_(other.block_) {
    if (block_) ++block_->refs;
  }
  Fn(Fn&& other) noexcept : block_(std::exchange(other.block_, nullptr)) {}
  ~Fn() { drop(block_); }
  Fn& operator=(Fn other) noexcept {
    std::swap(block_, other.block_);
    return *this;
  }

  explicit operator bool() const { return block_ != nullptr; }
  // Calling an empty function does nothing and returns R's empty value.
  R operator()(A... args) const {
    if (!block_) return R();
    Fn running(*this);
    return running.block_->call(running.block_, std::forward<A>(args)...);
  }
  friend bool operator==(const Fn& a, const Fn& b) { return a.block_ == b.block_; }

 private:
  struct Block {
    R (*call)(Block*, A...);
    void (*destroy)(Block*);
    int refs = 1;
  };
  template <class F>
  struct Holder : Block {
    template <class G>
    explicit Holder(G&& g) : Block{&run, &end}, f(std::forward<G>(g)) {}
    static R run(Block* block, A... args) {
      if constexpr (std::is_void_v<std::invoke_result_t<F&, A...>> || std::is_void_v<R>) {
        static_cast<Holder*>(block)->f(std::forward<A>(args)...);
        return R();
      } else {
        return static_cast<Holder*>(block)->f(std::forward<A>(args)...);
      }
    }
    static void end(Block* block) { delete static_cast<Holder*>(block); }
    F f;
  };
  static void drop(Block* block) {
    if (block && --block->refs == 0) block->destroy(block);
  }

  Block* block_ = nullptr;
};
