// A figure that plays animations by name. Its bones aren't drawn: a picture named after its file is
// shown instead. Each animation counts as complete in the next frame, so that nobody waits for it
// forever.
#pragma once

#include <string>
#include <string_view>

#include "engine/pictures/sprite.h"

class Skeleton : public Node {
 public:
  Skeleton() = default;
  // `file` is a name like "spine/guide/shouzhi/shouzhi.skel".
  explicit Skeleton(std::string_view file, double scale = 1);
  const char* kind() const override { return "Skeleton"; }

  // Replaces what plays on the track.
  void setAnimation(int track, std::string_view name, bool isLooped);
  std::string animation(int track = 0) const;
  // `handler` is called with the name of each animation that has ended, and may set the next one.
  void onComplete(Fn<void(const std::string& animation)> handler) {
    completeHandler_ = std::move(handler);
  }
  // Shows a further picture on the figure. Each slot holds one: a later call for the same slot
  // replaces it.
  void setAttachment(std::string_view slot, std::string_view frame);
  void setFlipped(bool x, bool y);
  void setBlend(Blend blend);

 protected:
  Ref<Node> blank() const override { return make<Skeleton>(); }

 private:
  struct Track {
    std::string animation;
    TimerId end = 0;
  };
  Sprite* picture() const;

  std::vector<Track> tracks_;
  Fn<void(const std::string&)> completeHandler_;
};
