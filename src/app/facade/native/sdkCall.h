// Calls the app's native classes on phones, mostly the publisher's SDK. The desktop has no such
// classes, and the calls do nothing there.
//   tellSdk("reportPay", {{"payNum", "4.99"}});
//   tellNative({"JavaUtils", "NotificationHelper"}, …)   the class's names on Android and iOS
#pragma once

#include "engine/base/value.h"

struct NativeClass {
  const char *android, *ios;
};

// `arguments` has the parameter names of iOS, in the order of Android's parameters. Returns whether
// the call succeeded.
bool tellNative(const NativeClass& of, const char* method, const Table& arguments = {},
                const char* iosMethod = "");
// Returns the answer, which has the type of `otherwise`: a bool, a whole number or a text. Returns
// `otherwise` if the call fails.
Value askNative(const NativeClass& of, const char* method, const Value& otherwise,
                const Table& arguments = {});

// Like `tellNative` and `askNative`, for the publisher's SDK.
bool tellSdk(const char* method, const Table& arguments = {}, const char* iosMethod = "");
Value askSdk(const char* method, const Value& otherwise, const Table& arguments = {});
