#include "app/state/overall/serverproxy.h"

serverproxy::LoginToken& serverproxy::token() {
  static LoginToken token;
  return token;
}
