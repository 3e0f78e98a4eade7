// A film that the phone plays over the game. On a device that can't play films, it ends at once, in
// the next frame.
#pragma once

#include <string>

#include "engine/scene/node.h"

enum class VideoEvent { Playing, Paused, Stopped, Completed };

class VideoPlayer : public Node {
 public:
  const char* kind() const override { return "VideoPlayer"; }

  // The film begins when the node is on the stage.
  void setFile(std::string video, std::string subtitles = {});
  void pause() { tell("pause"); }
  void resume() { tell("resume"); }
  void stop() { tell("stop"); }
  void onEvent(Fn<void(VideoEvent)> handler) { handler_ = std::move(handler); }

  // Shows the phone's own button, which ends the film.
  void addSkipButton(const std::string& title, bool isRight = false);
  void removeSkipButton();

  // Called with what the phone reports about the film that is playing.
  static void heard(VideoEvent event);

 protected:
  void onEnter() override;
  void onExit() override;

 private:
  bool tell(const std::string& order, const Table& arguments = {});
  void raise(VideoEvent event);

  std::string video_, subtitles_;
  Fn<void(VideoEvent)> handler_;
  bool hasSkipButton_ = false;
};
