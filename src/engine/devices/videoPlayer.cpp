/*
 * Sends orders for the phone's film view to the native side and hands its reports back to the node
 * whose film is playing. Entering the stage registers the node and starts the film; events then
 * arrive through the callback and `heard`, and reach the handler through `raise`.
 */
#include "engine/devices/videoPlayer.h"

#include "engine/system/files.h"
#include "engine/system/native.h"

namespace {

constexpr const char* kClass = "VideoView";

// The node whose film is playing; there is only one at a time.
Weak<VideoPlayer>& playing() {
  static auto* player = new Weak<VideoPlayer>;
  return *player;
}

const NativeCallback callback("VideoViewCallBack", [](const Value& event) {
  VideoPlayer::heard(VideoEvent(event.integer()));
});

}  // namespace

void VideoPlayer::setFile(std::string video, std::string subtitles) {
  video_ = std::move(video);
  subtitles_ = std::move(subtitles);
  // A node already on the stage starts the new film now; otherwise `onEnter` starts it later.
  if (isOnStage()) onEnter();
}

void VideoPlayer::addSkipButton(const std::string& title, bool isRight) {
  if (hasSkipButton_) return;
  hasSkipButton_ = true;
  tell("addSkipButton", {{"title", title}, {"isRight", isRight}});
}

void VideoPlayer::removeSkipButton() {
  if (!hasSkipButton_) return;
  hasSkipButton_ = false;
  tell("removeSkipButton");
}

void VideoPlayer::heard(VideoEvent event) {
  if (Ref<VideoPlayer> player = playing().lock()) player->raise(event);
}

void VideoPlayer::onEnter() {
  if (video_.empty()) return;
  playing() = this;
  std::string path = files::fullPath(video_);
  bool isShown = !path.empty() && tell("play", {{"file", path}, {"subtitles", subtitles_}});
  // Waiting for a later frame keeps the handler from running inside `onEnter`.
  if (!isShown) after(0, [this] { raise(VideoEvent::Completed); });
}

void VideoPlayer::onExit() { tell("close"); }

bool VideoPlayer::tell(const std::string& order, const Table& arguments) {
  Native& native = Native::current();
  if (native.platform() == "ios") return native.call(kClass, order, arguments).isDone;
  // Elsewhere than on iOS the arguments lose their names and go by position, so a JNI signature is
  // built in the same order: a lone text gives "(Ljava/lang/String;)V".
  Table texts;
  std::string types;
  for (auto [name, argument] : arguments) {
    texts.push(argument);
    types += argument.isBool() ? "Z" : "Ljava/lang/String;";
  }
  return native.call(kClass, order, texts, "(" + types + ")V").isDone;
}

void VideoPlayer::raise(VideoEvent event) {
  // The handler may drop the last other reference to this node.
  Ref<VideoPlayer> alive(this);
  handler_(event);
}
