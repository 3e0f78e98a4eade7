// What the game's texts promise about battles, and how to give it to the player or take it away.
#pragma once

#include <functional>
#include <string>
#include <vector>

struct Promise {
  enum class Place { March, Home, Pyramid };  // where the player's soldiers fight
  std::string about;                          // as the player reads the promise
  std::function<void(bool isKept)> keep;      // keeps the promise, or takes it back
  Place place = Place::March;
};

std::vector<Promise> promises();
