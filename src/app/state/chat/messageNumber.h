// Numbers by which the client tells its messages apart: a text that is sent twice on purpose
// arrives twice, though two equal requests under way are one.
#pragma once

inline int newMessageNumber() {
  static int sent = 0;
  return ++sent;
}
