// What texts promise about battles, and how a lord comes to it.
#pragma once

#include <functional>
#include <string>
#include <vector>

struct Promise {
  enum class Place { March, Home, Pyramid };  // where his soldiers fight
  std::string about;                          // as the player reads it
  std::function<void(bool isKept)> keep;      // or takes it from him
  Place place = Place::March;
};

std::vector<Promise> promises();
