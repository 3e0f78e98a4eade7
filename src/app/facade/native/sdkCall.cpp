#include "app/facade/native/sdkCall.h"

#include "app/common/device/deviceInfo.h"

namespace {

// As Android's signatures name it.
const char* typeOf(const Value& value) {
  return value.isBool() ? "Z" : value.isNumber() ? "I" : "Ljava/lang/String;";
}

Native::Result callSdk(const char* method, const Table& arguments, const char* iosMethod,
                       const char* resultType) {
  util::StaticMethod target{
      .className = "UserSDKManager", .methodName = method, .methodName_ios = iosMethod, .sig = "("};
  for (const auto& [name, value] : arguments) {
    target.argsOrder.push_back(name);
    target.sig += typeOf(value);
  }
  target.sig += std::string(")") + resultType;
  return util::callStaticMethod(arguments, target);
}

}  // namespace

void tellSdk(const char* method, const Table& arguments, const char* iosMethod) {
  callSdk(method, arguments, iosMethod, "V");
}

Value askSdk(const char* method, const Value& otherwise, const Table& arguments) {
  Native::Result result = callSdk(method, arguments, "", typeOf(otherwise));
  return result.isDone ? result.value : otherwise;
}
