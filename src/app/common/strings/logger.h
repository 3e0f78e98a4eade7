// The levelled logger: lines that are switched by level and filtered by tag, and the guard against
// bad arguments.
#pragma once

#include <string_view>

#include "engine/base/value.h"

// Tags that may write, each a text pattern; an empty list lets all pass.
Table& LOG_TAGS();

namespace Log {

// Chooses what writes from here on: 1 information, 2 warnings too, 3 all, 4 debug lines alone, 5
// all; 0 and anything but a number nothing. At first the environment's LOG_LEVEL has chosen.
void setLevel(const Value& level);

void d(std::string_view tag, std::string_view format = {}, const Args& args = {});
void i(std::string_view tag, std::string_view format = {}, const Args& args = {});
void w(std::string_view tag, std::string_view format = {}, const Args& args = {});
// A debug line, then one for each element of the list: what `callback` tells of it, or its tag.
void d_CCArray(std::string_view tag, const Args& array, const Function& callback,
               std::string_view format, const Args& args = {});
// Raises an error that carries the line.
[[noreturn]] void e(std::string_view tag, std::string_view format, const Args& args = {});
// Raises such an error when the condition is nothing or false.
void a(const Value& condition, std::string_view tag, std::string_view format,
       const Args& args = {});

}  // namespace Log

namespace util {

struct ParamCheck {
  Value condition;
  Value info = {};
};
// Raises an error for the first condition that doesn't hold.
void checkParams(std::string_view tag, std::string_view methodName,
                 std::initializer_list<ParamCheck> params);

}  // namespace util
