// The logger, whose lines are selected by level and tag, and checks of arguments.
#pragma once

#include <string_view>

#include "engine/base/value.h"

// The tags to log, each a text pattern. An empty list allows all tags.
Table& LOG_TAGS();

namespace Log {

// Sets the level: 1 logs information, 2 also warnings, 3 everything, 4 only debug lines, 5
// everything; 0 and anything but a number log nothing. The environment variable LOG_LEVEL sets the
// initial level.
void setLevel(const Value& level);

void d(std::string_view tag, std::string_view format = {}, const Args& args = {});
void i(std::string_view tag, std::string_view format = {}, const Args& args = {});
void w(std::string_view tag, std::string_view format = {}, const Args& args = {});
// Writes a debug line, then one for each element of `array`: what `callback` returns for it or,
// without a callback, the element's tag.
void d_CCArray(std::string_view tag, const Args& array, const Function& callback,
               std::string_view format, const Args& args = {});
// Raises an error with the formatted line as its message.
[[noreturn]] void e(std::string_view tag, std::string_view format, const Args& args = {});
// Raises an error with the formatted line as its message if the condition is nothing or false.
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
