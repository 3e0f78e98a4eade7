// The names of messages. A name is checked against the list when the code compiles.
#pragma once

#include <string_view>

#include "app/common/messages/messageNames.h"

class MessageName {
 public:
  consteval MessageName(const char* name) : index_(find(name)) {
    if (index_ < 0) throw "there is no message of this name";
  }
  // For names that are only known at run time. Returns a false value, and logs a line, when the
  // name isn't registered.
  static MessageName known(std::string_view name);

  explicit constexpr operator bool() const { return index_ >= 0; }
  constexpr int index() const { return index_; }
  constexpr std::string_view text() const {
    return index_ < 0 ? std::string_view() : kMessageNames[index_];
  }
  friend constexpr bool operator==(MessageName, MessageName) = default;

 private:
  constexpr explicit MessageName(int index) : index_(index) {}
  // Evaluated by the compiler for each name in the code; the builtins are much faster there than
  // the library's string functions.
  static constexpr int find(const char* name) {
    int from = 0, to = int(std::size(kMessageNames));
    while (from < to) {
      int middle = (from + to) / 2;
      int order = __builtin_strcmp(kMessageNames[middle], name);
      if (order == 0) return middle;
      if (order < 0) {
        from = middle + 1;
      } else {
        to = middle;
      }
    }
    return -1;
  }
  int index_;
};

// Returns the name if it is registered; otherwise logs a line and returns "".
std::string_view getMessageByDefine(std::string_view name);
