// Tables of definitions that the client iterates over, or searches by name or value, at run time.
#pragma once

#include <cstddef>
#include <optional>
#include <string_view>

// An entry of a table of definitions; T is int, double or std::string_view.
template <class T>
struct Definition {
  std::string_view name;
  T value;
};

// DEFINITIONS(gName, int, LIST) makes the namespace `gName` with a constant for each X(name, value)
// of LIST, and `gName::entries` with all of them in order.
#define DEFINITION_CONSTANT_int(name, value) inline constexpr int name = value;
#define DEFINITION_CONSTANT_double(name, value) inline constexpr double name = value;
#define DEFINITION_CONSTANT_text(name, value) \
  inline constexpr std::string_view name{value, sizeof value - 1};
#define DEFINITION_ENTRY(name, value) {{#name, sizeof #name - 1}, name},
#define DEFINITION_TYPE_int int
#define DEFINITION_TYPE_double double
#define DEFINITION_TYPE_text std::string_view
#define DEFINITIONS(space, type, LIST)                                                      \
  namespace space {                                                                         \
  LIST(DEFINITION_CONSTANT_##type)                                                          \
  inline constexpr Definition<DEFINITION_TYPE_##type> entries[] = {LIST(DEFINITION_ENTRY)}; \
  }

// The value that `name` has in the table, if it is there.
template <class T, std::size_t N>
constexpr std::optional<T> definitionByName(const Definition<T> (&entries)[N],
                                            std::string_view name) {
  for (const Definition<T>& e : entries)
    if (e.name == name) return e.value;
  return std::nullopt;
}

// The first name with that value; empty when there is none.
template <class T, std::size_t N>
constexpr std::string_view definitionName(const Definition<T> (&entries)[N], T value) {
  for (const Definition<T>& e : entries)
    if (e.value == value) return e.name;
  return {};
}

// A small table from one definition to another: `gArmyTypeDes[gArmyType::archer]`.
template <class K, class V, std::size_t N>
struct DefinitionMap {
  struct Entry {
    K key;
    V value;
  };
  Entry entries[N];

  constexpr const V* find(K key) const {
    for (const Entry& e : entries)
      if (e.key == key) return &e.value;
    return nullptr;
  }
  // Returns an empty value (0, "") if the key isn't there. Use find() where that could be a real
  // value.
  constexpr V operator[](K key) const {
    const V* value = find(key);
    return value ? *value : V{};
  }
};

template <class K, class V, std::size_t N>
consteval DefinitionMap<K, V, N> definitionMap(
    const typename DefinitionMap<K, V, 1>::Entry (&list)[N]) {
  DefinitionMap<K, V, N> map{};
  for (std::size_t i = 0; i < N; ++i) map.entries[i] = {list[i].key, list[i].value};
  return map;
}
