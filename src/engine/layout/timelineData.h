// A layout's timeline, as the layout's file describes it.
#pragma once

#include <string>
#include <vector>

#include "engine/base/curve.h"
#include "engine/base/object.h"
#include "engine/base/value.h"

struct TimelineKey {
  double frame = 0;
  double x = 0, y = 0, z = 0;  // a number, a point or a colour
  std::string text;            // a picture or the name of an event
};

struct TimelineTrack {
  enum class Property { Place, Scale, Rotation, Opacity, Color, Visible, Frame, Event };
  std::string node;
  Property property = Property::Place;
  Curve curve = nullptr;          // how values change between two keys
  std::vector<TimelineKey> keys;  // in the order of their frames

  // The value at a frame, interpolated between two keys.
  TimelineKey at(double frame) const;
  // The last key at or before a frame, or else the first key.
  const TimelineKey& keyAt(double frame) const;
};

struct TimelineData : Object {
  std::vector<TimelineTrack> tracks;
  int length = 0;  // the last frame

  bool hasEvent(const std::string& name) const;
  // `report` is called for everything that can't be read.
  static Ref<TimelineData> read(const Table& source, const Fn<void(const std::string&)>& report);
};
