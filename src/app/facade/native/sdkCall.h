// Calls to the app's own classes on phones, most of them to the publisher's SDK; the desktop has
// none, and nothing happens there.
//   tellSdk("reportPay", {{"payNum", "4.99"}});
//   tellNative({"JavaUtils", "NotificationHelper"}, …)   where the platforms name the class
//   otherwise
#pragma once

#include "engine/base/value.h"

struct NativeClass {
  const char *android, *ios;
};

// The arguments bear the names that iOS knows them by, in the order in which Android takes them.
// Gives whether the call went through.
bool tellNative(const NativeClass& of, const char* method, const Table& arguments = {},
                const char* iosMethod = "");
// Gives the answer, a bool, a whole number or a text as `otherwise` is, which stands for one that
// fails.
Value askNative(const NativeClass& of, const char* method, const Value& otherwise,
                const Table& arguments = {});

// The publisher's SDK.
bool tellSdk(const char* method, const Table& arguments = {}, const char* iosMethod = "");
Value askSdk(const char* method, const Value& otherwise, const Table& arguments = {});

// Tells a player on the desktop that what he has tapped needs a phone.
void tellPhoneOnly();
