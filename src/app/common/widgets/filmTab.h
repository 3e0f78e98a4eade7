// Plays a film as part of a screen. The engine can't decode films (see `VornDHasCriSprite`), so the
// flow only reports {name = "completeCallback"} to its parents and ends.
//
// If `g_filmStandIn` names a picture, it is shown in place of every film, for a similar time and
// with the same frame events, so that screens with films can be seen and tested.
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
  void setSpeed(double speed);  // 1 is normal; rounded down to tenths, 0 pauses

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
// name}], isAutoRemove}. `prepare` is a function that is called when the film is ready.
Tab tabPlayVideo(const Table& data);
