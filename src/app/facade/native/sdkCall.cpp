/*
 * Turns a table of arguments into a static call of a native class, and derives the method's
 * Android signature from the values. All four public functions end in the same helper; the asking
 * ones differ by expecting a result and having a fallback.
 */
#include "app/facade/native/sdkCall.h"

#include "app/common/device/deviceInfo.h"

namespace {

constexpr NativeClass kSdk{"UserSDKManager", "UserSDKManager"};

// The value's type, as written in Android's method signatures.
const char* typeOf(const Value& value) {
  // Whatever is neither a bool nor a number counts as text.
  return value.isBool() ? "Z" : value.isNumber() ? "I" : "Ljava/lang/String;";
}

Native::Result call(const NativeClass& of, const char* method, const Table& arguments,
                    const char* iosMethod, const char* resultType) {
  util::StaticMethod target{.className_android = of.android,
                            .className_ios = of.ios,
                            .methodName = method,
                            .methodName_ios = iosMethod,
                            .sig = "("};
  // Names and types are gathered in the same pass, so their order agrees. A text argument and a
  // number as result give "(Ljava/lang/String;)I".
  for (const auto& [name, value] : arguments) {
    target.argsOrder.push_back(name);
    target.sig += typeOf(value);
  }
  target.sig += std::string(")") + resultType;
  return util::callStaticMethod(arguments, target);
}

}  // namespace

bool tellNative(const NativeClass& of, const char* method, const Table& arguments,
                const char* iosMethod) {
  return call(of, method, arguments, iosMethod, "V").isDone;
}

Value askNative(const NativeClass& of, const char* method, const Value& otherwise,
                const Table& arguments) {
  // The type of the fallback decides the result type in the signature, so it must match what the
  // Android method returns.
  Native::Result result = call(of, method, arguments, "", typeOf(otherwise));
  return result.isDone ? result.value : otherwise;
}

bool tellSdk(const char* method, const Table& arguments, const char* iosMethod) {
  return tellNative(kSdk, method, arguments, iosMethod);
}

Value askSdk(const char* method, const Value& otherwise, const Table& arguments) {
  return askNative(kSdk, method, otherwise, arguments);
}
