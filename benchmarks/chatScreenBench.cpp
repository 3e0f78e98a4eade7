// The chat with 10,000 messages in its channel.
#include <benchmark/benchmark.h>

#include <cmath>

#include "app/common/panels/panelFactory.h"
#include "app/constdef/chat/chatDef.h"
#include "app/facade/chat/chatDataMgr.h"
#include "app/facade/chat/chatStart.h"
#include "app/realm/base/rule.h"
#include "app/start/clientRun.h"
#include "app/start/seclusion.h"
#include "engine/scene/stage.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr int kMessages = 10000;
constexpr double kFrame = 1.0 / 60;

// Needs a run that has begun. All messages arrive as one batch of new lines, with rising ids and
// dates. Senders, pictures and texts alternate, so that neighbouring rows differ: messages 0, 3
// and 6 are the short ones.
void fill() {
  startChat();
  ChatBatch batch{.place = {gChatChannel::KINGDOM}};
  for (int i = 0; i < kMessages; ++i)
    batch.data.push(Table{
        {"msgID", 1000000 + i},
        {"from", 1200142 + i % 7},
        {"nickName", "Ragnhild"},
        {"imageId", 1 + i % 12},
        {"chatType", gChatTypeDef::chat_kingDom_message},
        {"contentType", gChatTypeDef::chat_content_text},
        {"content",
         Table{{"textType", 0},
               {"text", i % 3 ? "The gold mine near x:212 y:344 is free." : "Good morning!"}}},
        {"date", 1700000000 + i}});
  chatMgr<chatDataMgr>().addChatData(batch);
}

Handle<basePanel> openChat() {
  return openPanel("chatView", {Table{{"chatChannel", gChatChannel::KINGDOM}}});
}

void frames(int count) {
  for (int i = 0; i < count; ++i) Stage::get().frame(kFrame);
}

// Measures how long the chat takes to open: until its first frame, or until its messages show. The
// goal is 8 ms.
void opening(benchmark::State& state) {
  Seclusion world;
  beginRun({.language = "en"});
  fill();
  for (auto _ : state) {
    Handle<basePanel> chat = openChat();
    // Twelve frames are 0.2 seconds of the stage's time.
    frames(state.range(0) ? 12 : 1);
    // Closing the panel and the two frames after it are not measured, and each round opens the
    // chat anew.
    state.PauseTiming();
    chat->closePanel();
    frames(2);
    state.ResumeTiming();
  }
  endRun();
}
BENCHMARK(opening)
    ->Name("chat: opening beside 10,000 lines, 1: until they show")
    ->Arg(0)
    ->Arg(1)
    ->Unit(benchmark::kMillisecond);

// Counts the nodes at all depths below this one, but not the node itself: two children, one of
// which has three, make 5.
std::size_t countBelow(const Node& node) {
  std::size_t count = node.children().size();
  for (const Ref<Node>& child : node.children()) count += countBelow(*child);
  return count;
}

// A frame in which the list scrolls. The goal is 0.3 ms, and no new nodes.
void scrolling(benchmark::State& state) {
  Seclusion world;
  beginRun({.language = "en"});
  fill();
  Handle<basePanel> chat = openChat();
  // Ten seconds of frames pass first, to keep the work of opening out of the measurement.
  frames(600);
  stopRealm();
  auto& list = chat->node().at<ScrollView>("Size_scrollView");
  double y = 0;
  // Each move goes 30 further and starts over after 20000: when y reaches 20010, the position is
  // -10.
  auto move = [&] {
    y += 30;
    list.setInnerPosition({0, -std::fmod(y, 20000.0)});
  };
  // These moves cover 60000, three times the whole range, so rows that the list creates on its
  // first pass exist before the nodes are counted.
  for (int i = 0; i < 2000; ++i) move();
  const std::size_t before = countBelow(list.inner());
  for (auto _ : state) {
    move();
    Stage::get().frame(kFrame);
  }
  // Both counts become double before the subtraction, since unsigned numbers would wrap around if
  // there were fewer nodes than before. The list belongs to the panel, so it is counted before the
  // panel closes.
  state.counters["new nodes"] = double(countBelow(list.inner())) - double(before);
  chat->closePanel();
  endRun();
}
BENCHMARK(scrolling)
    ->Name("chat: a frame of scrolling beside 10,000 lines")
    ->Unit(benchmark::kMicrosecond);

}  // namespace
