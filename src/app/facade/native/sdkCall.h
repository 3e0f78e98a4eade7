// A call to the publisher's SDK on phones; the desktop has none, and nothing happens there.
//   tellSdk("reportPay", {{"payNum", "4.99"}});
#pragma once

#include "engine/base/value.h"

// The arguments bear the names that iOS knows them by, in the order in which Android takes them.
void tellSdk(const char* method, const Table& arguments = {}, const char* iosMethod = "");

// Gives the SDK's answer, a bool, a whole number or a text as `otherwise` is, which stands for one
// that fails.
Value askSdk(const char* method, const Value& otherwise, const Table& arguments = {});
