// Numbers that tell the client's messages apart. Equal requests under way count as one, but a text
// that is sent twice on purpose must arrive twice.
#pragma once

inline int newMessageNumber() {
  static int sent = 0;
  return ++sent;
}
