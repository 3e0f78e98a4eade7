/*
 * Derives the JNI signature and the argument order in one pass over the table, so that they agree:
 * a bool, a number and a text give "(ZILjava/lang/String;)V".
 */
#include "app/facade/sdkCall.h"

#include "app/common/utilEngine.h"

void tellSdk(const char* method, const Table& arguments, const char* iosMethod) {
  util::StaticMethod target{
      .className = "UserSDKManager", .methodName = method, .methodName_ios = iosMethod, .sig = "("};
  for (const auto& [name, value] : arguments) {
    target.argsOrder.push_back(name);
    target.sig += value.isBool() ? "Z" : value.isNumber() ? "I" : "Ljava/lang/String;";
  }
  target.sig += ")V";
  util::callStaticMethod(arguments, target);
}
