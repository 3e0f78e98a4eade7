#include "app/common/services/videoPlayback.h"

#include "engine/base/log.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"
#include "engine/system/native.h"
#include "engine/widgets/panel.h"

namespace {

constexpr const char *kHolder = "videoNode", *kPlayer = "videoPlayer", *kBackdrop = "touchPanel";
constexpr int kAboveAll = 999;

void endFilm(VideoPlayer& player, Panel& backdrop, Node& holder, const VideoCalls& calls) {
  backdrop.setTouchEnabled(false);
  holder.after(0, [node = &holder] { node->removeFromParent(); });
  calls.onCompleteFun(&player);
  player.setVisible(false);
  player.removeSkipButton();
}

void setUp(Node& holder, VideoPlayer& player, Panel& backdrop, const VideoCalls& calls) {
  const Display& display = Stage::get().display();
  player.setAnchor(0.5, 0.5);
  player.setPosition(display.width / 2, display.fullHeight() / 2);
  player.setSize(display.width, display.fullHeight());
  player.onEvent([=, p = &player, b = &backdrop, h = &holder](VideoEvent event) {
    p->fields().set("isVideoPause", event == VideoEvent::Paused);
    if (event == VideoEvent::Stopped) calls.onStopfunc(p);
    if (event == VideoEvent::Completed) endFilm(*p, *b, *h, calls);
  });

  backdrop.setSize(display.width, display.fullHeight());
  backdrop.setPosition(0, 0);
  backdrop.setBackground({0, 0, 0});
  backdrop.setSwallowsTouches(true);
  backdrop.onTouch([=, p = &player](const Touch& touch) {
    if (touch.phase == TouchPhase::Ended) calls.onPanelClick(p);
  });
}

}  // namespace

VideoPlayer* VornDCreateVideoPlayer(const std::string& videoFile, const VideoCalls& calls,
                                    const std::string& subTitleUrl) {
  if (Native::current().platform() == "mac") {
    logNote("no films on the desktop: " + videoFile);
    calls.onCompleteFun(nullptr);
    return nullptr;
  }
  Node* scene = Stage::get().scene();
  if (!scene) return nullptr;
  if (Node* former = scene->child(kHolder)) {
    if (auto* player = dynamic_cast<VideoPlayer*>(former->child(kPlayer))) player->stop();
    former->removeFromParent();
  }
  Ref<Node> holder = make<Node>(kHolder);
  VideoPlayer* player = holder->add(make<VideoPlayer>(), 2);
  player->setName(kPlayer);
  Panel* backdrop = holder->add(make<Panel>(), 1);
  backdrop->setName(kBackdrop);
  setUp(*holder, *player, *backdrop, calls);
  player->setFile(videoFile, subTitleUrl);
  scene->addChild(holder, kAboveAll);
  return player;
}

VideoPlayer* VornDRegisterVideoPlayerCallBack(Node& node, const std::string& videoFile,
                                              const VideoCalls& calls,
                                              const std::string& subTitleUrl) {
  auto* player = dynamic_cast<VideoPlayer*>(node.child(kPlayer));
  auto* backdrop = dynamic_cast<Panel*>(node.child(kBackdrop));
  if (!player || !backdrop) return nullptr;
  setUp(node, *player, *backdrop, calls);
  player->setFile(videoFile, subTitleUrl);
  return player;
}
