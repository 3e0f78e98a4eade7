// A cache of fixed size for small shared objects that are found by a hash. The hash chooses a group
// of a few entries, where a new entry replaces one that hasn't been used recently.
#pragma once

#include <cstddef>
#include <cstdint>
#include <cstring>
#include <string_view>
#include <utility>

// A quick hash for short texts.
inline std::uint64_t textHash(std::string_view text, std::uint64_t seed) {
  constexpr std::uint64_t kFactor = 0x9E3779B97F4A7C15u;
  std::uint64_t hash = (seed ^ text.size()) * kFactor;
  const char* at = text.data();
  std::size_t left = text.size();
  auto mix = [&](std::uint64_t bits) {
    hash = (hash ^ bits) * kFactor;
    hash ^= hash >> 32;
  };
  for (; left >= 8; at += 8, left -= 8) {
    std::uint64_t bits;
    std::memcpy(&bits, at, 8);
    mix(bits);
  }
  std::uint64_t rest = 0;
  for (std::size_t i = 0; i < left; ++i) rest |= std::uint64_t(std::uint8_t(at[i])) << (8 * i);
  mix(rest);
  return hash ^ hash >> 29;
}

// `T` must have `retain` and `release`, which count its references.
template <class T, int kClasses>
class RecentCache {
 public:
  template <class Matches>
  T* find(std::uint64_t hash, Matches&& matches) {
    Slot* slots = slots_[hash % kClasses];
    for (int i = 0; i < kWays; ++i) {
      if (!slots[i].entry || slots[i].hash != std::uint32_t(hash >> 32)) continue;
      if (!matches(*slots[i].entry)) continue;
      if (i > 0) std::swap(slots[i], slots[i - 1]);
      return slots[i > 0 ? i - 1 : 0].entry;
    }
    return nullptr;
  }
  void put(std::uint64_t hash, T* entry) {
    Slot* slots = slots_[hash % kClasses];
    T* old = slots[kWays - 1].entry;
    for (int i = kWays - 1; i > 0; --i) slots[i] = slots[i - 1];
    slots[0] = {std::uint32_t(hash >> 32), entry};
    entry->retain();
    if (old) old->release();
  }
  void clear() {
    for (auto& slots : slots_)
      for (Slot& slot : slots)
        if (T* old = std::exchange(slot.entry, nullptr)) old->release();
  }

 private:
  static constexpr int kWays = 4;
  struct Slot {
    std::uint32_t hash;
    T* entry;
  };
  Slot slots_[kClasses][kWays] = {};
};
