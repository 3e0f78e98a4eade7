/*
 * Turns the "timeline" table of a layout into tracks of keys sorted by frame, and computes a
 * track's value at a given frame. `read` passes each line to `readTrack`, which reports what it
 * can't use and carries on; tracks left without keys are dropped. The lookups depend on both
 * results, since they search by halves and expect at least one key.
 */
#include "engine/layout/timelineData.h"

#include <algorithm>
#include <cmath>

namespace {

using Property = TimelineTrack::Property;

struct PropertyName {
  const char* name;
  Property property;
};
constexpr PropertyName kProperties[] = {
    {"place", Property::Place},     {"scale", Property::Scale}, {"rotation", Property::Rotation},
    {"opacity", Property::Opacity}, {"color", Property::Color}, {"visible", Property::Visible},
    {"frame", Property::Frame},     {"event", Property::Event},
};

// A list fills x, y and z, and a text goes into `text`. A single number fills x and y, so a scale
// of 0.5 applies to both directions; true counts as 1.
TimelineKey readKey(double frame, const Value& value) {
  TimelineKey key{frame};
  if (value.isTable()) {
    key.x = value[1].num();
    key.y = value[2].num();
    key.z = value[3].num();
  } else if (value.isText()) {
    key.text = value.text();
  } else {
    key.x = key.y = value.isBool() ? value.isTrue() : value.num();
  }
  return key;
}

// Reads a line such as {"star": "opacity", "ease": "sineEaseIn", "0": 0, "30": 255}.
TimelineTrack readTrack(const Table& line, const Fn<void(const std::string&)>& report) {
  TimelineTrack track;
  // The first entry names the node and its property, so the order within the line matters. The
  // caller has made sure that there is one.
  const Table::Entry first = *line.begin();
  track.node = first.key.text();
  auto known = std::find_if(std::begin(kProperties), std::end(kProperties),
                            [&](const PropertyName& p) { return first.value == p.name; });
  if (known == std::end(kProperties)) {
    report("timeline: " + track.node + " has no \"" + first.value.text() + "\"");
    // Returned without keys, which makes `read` drop it.
    return track;
  }
  track.property = known->property;
  for (const Table::Entry& e : line) {
    // Skipped before the frames are parsed, so a node whose name is a number isn't taken for a
    // key.
    if (e.key == first.key) continue;
    if (e.key == Key("ease")) {
      track.curve = curve::byName(e.value.view());
      if (!track.curve) report("timeline: there is no curve \"" + e.value.text() + "\"");
    } else if (auto frame = parseNumber(e.key.text())) {
      track.keys.push_back(readKey(*frame, e.value));
    } else {
      report("timeline: " + track.node + ": \"" + e.key.text() + "\" is no frame");
    }
  }
  // The lookups need ascending frames, whatever order the file has. Being stable, the sort leaves
  // keys of equal frame in their order, and `keyAt` then picks the last of them.
  std::stable_sort(track.keys.begin(), track.keys.end(),
                   [](const TimelineKey& a, const TimelineKey& b) { return a.frame < b.frame; });
  return track;
}

}  // namespace

// The last key at or before `frame`, or the first key when `frame` lies before it: with keys at 10
// and 30, frame 45 gives 30 and frame 5 gives 10.
const TimelineKey& TimelineTrack::keyAt(double frame) const {
  auto after = std::upper_bound(keys.begin(), keys.end(), frame,
                                [](double f, const TimelineKey& k) { return f < k.frame; });
  return after == keys.begin() ? *after : *(after - 1);
}

TimelineKey TimelineTrack::at(double frame) const {
  const TimelineKey& from = keyAt(frame);
  const TimelineKey* to = &from + 1;
  // Before the first key and after the last the value stays constant. `to` may point past the end
  // here, so it is compared before it is read.
  if (frame <= from.frame || to == keys.data() + keys.size()) return from;
  // Never divides by 0, since `keyAt` chose the last key not after `frame`. From 0 at frame 0 to
  // 255 at frame 30, frame 10 gives k = 1/3 and the value 85.
  double k = (frame - from.frame) / (to->frame - from.frame);
  if (curve) k = curve(k);
  return {frame, from.x + (to->x - from.x) * k, from.y + (to->y - from.y) * k,
          from.z + (to->z - from.z) * k};
}

bool TimelineData::hasEvent(const std::string& name) const {
  for (const TimelineTrack& track : tracks) {
    if (track.property != Property::Event) continue;
    for (const TimelineKey& key : track.keys)
      if (key.text == name) return true;
  }
  return false;
}

Ref<TimelineData> TimelineData::read(const Table& source,
                                     const Fn<void(const std::string&)>& report) {
  Ref<TimelineData> data = make<TimelineData>();
  double last = source["length"].num();
  for (const Value& line : source["tracks"].table().values()) {
    if (line.table().isEmpty()) continue;
    TimelineTrack track = readTrack(line.table(), report);
    if (track.keys.empty()) continue;
    // A key beyond "length" extends the timeline: length 40 with a last key at 45.5 ends up as 46.
    last = std::max(last, track.keys.back().frame);
    data->tracks.push_back(std::move(track));
  }
  data->length = int(std::ceil(last));
  return data;
}
