// A film as a part of a screen. Nobody's engine here decodes them (VornDHasCriSprite): the flow
// tells upward that the film is over, {name = "completeCallback"}, and ends.
//
// With a picture in `g_filmStandIn` that stands in every film's place, keeps its time and tells of
// its frames; so screens with films can be seen and tested.
#pragma once

#include <string_view>

#include "app/common/tabMachine/context.h"
#include "engine/pictures/sprite.h"

inline std::string_view g_filmStandIn;

class film : public Context {
 public:
  explicit film(Table data) : data_(std::move(data)) {}
  Ref<Sprite> getVideoSprite() const { return sprite_; }
  void play() { isPaused_ = false; }
  void pause() { isPaused_ = true; }
  void setSpeed(double speed);  // in tenths of the film's own speed; below 1 it stands still

 protected:
  Tab steps() override;

 private:
  void s1();
  void update(double seconds);
  void tell(const char* name, const Value& about = {});

  Table data_;
  Ref<Sprite> sprite_;
  double frame_ = 0, speed_ = 1;
  int length_ = 0;
  bool isPaused_ = false;
};

// {path, parent, pos, size, isLoop, isStopPlayEnd, playFrame, prepare, frameEventInfo = [{frame,
// name}], isAutoRemove}. A prepared film waits for `play`.
Tab tabPlayVideo(const Table& data);
