/*
 * Measures the chat without its screen: adding messages to the store, measuring or filling a row,
 * and searching a text for coordinates. The benchmarks that need messages make them with batchOf()
 * and share one chatDataMgr, so each of them empties it before use and again at its end.
 */
#include <benchmark/benchmark.h>

#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/chat/chatDef.h"
#include "app/facade/chat/chatDataMgr.h"
#include "app/facade/chat/parsers/coordinateLinks.h"
#include "app/game/chat/chatRooms/cells/chatNodeFactory.h"

namespace {

// The date grows with the id, so a greater id is also a later message.
Table lineOf(int id) {
  return {{"msgID", id},
          {"from", 1200142},
          {"nickName", "Ragnhild"},
          {"imageId", 12},
          {"chatType", gChatTypeDef::chat_kingDom_message},
          {"contentType", gChatTypeDef::chat_content_text},
          {"content", Table{{"textType", 0}, {"text", "The gold mine near x:212 y:344 is free."}}},
          {"allianceName", "HBL"},
          {"allianceId", 3100},
          {"vip", 3},
          {"date", 1700000000 + id}};
}

// History runs backwards: batchOf(1000, 50, true) gives the ids 1000 down to 951, while new
// messages count up from the first.
ChatBatch batchOf(int first, int count, bool isHistory) {
  ChatBatch batch{.place = {gChatChannel::KINGDOM}, .isHistory = isHistory};
  for (int i = 0; i < count; ++i) batch.data.push(lineOf(first + (isHistory ? -i : i)));
  return batch;
}

// Adds a page of history to an empty channel. The goal is 1 ms.
void page(benchmark::State& state) {
  chatDataMgr& store = chatMgr<chatDataMgr>();
  for (auto _ : state) {
    // Emptying the store and building the batch are not part of the measured time.
    state.PauseTiming();
    store.reset();
    freeRetired();  // as each frame does at its end
    ChatBatch batch = batchOf(1000, 50, true);
    state.ResumeTiming();
    store.addChatData(batch);
  }
  store.reset();
}
BENCHMARK(page)->Name("chat: a page of 50 lines")->Unit(benchmark::kMicrosecond);

// Adds one line to a channel that has 10,000. The goal is 20 µs.
void oneMore(benchmark::State& state) {
  chatDataMgr& store = chatMgr<chatDataMgr>();
  store.reset();
  store.addChatData(batchOf(1, 10000, false));
  // The channel already holds the ids 1 to 10000, so each added line is new and the latest.
  int id = 10001;
  for (auto _ : state) {
    state.PauseTiming();
    freeRetired();
    ChatBatch batch = batchOf(id++, 1, false);
    state.ResumeTiming();
    store.addChatData(batch);
  }
  store.reset();
}
BENCHMARK(oneMore)->Name("chat: one more line beside 10,000")->Unit(benchmark::kMicrosecond);

// The row of a message: measured without a cell, or shown in a reused cell.
void row(benchmark::State& state) {
  chatDataMgr& store = chatMgr<chatDataMgr>();
  store.reset();
  store.addChatData(batchOf(1, 1000, false));
  Ref<ChatRows> rows = store.getData({gChatChannel::KINGDOM});
  Handle<chatBaseNode> cell = chatNodeFactory::createNode(gChatNodeType::group_text);
  int place = 0;
  for (auto _ : state) {
    // Rows count from 1. With 1000 rows, place 999 gives row 1000, and place 1000 begins again at
    // row 1.
    ChatRecord record = (*rows)[place++ % rows->size() + 1];
    // The cell was made for this one kind of row, so others are passed over.
    if (record.nodeType() != gChatNodeType::group_text) continue;
    if (state.range(0)) {
      cell->init(record);
    } else {
      benchmark::DoNotOptimize(chatNodeFactory::measureSize(record.nodeType(), record));
    }
  }
  store.reset();
}
BENCHMARK(row)
    ->Name("chat: a row measured, 1: shown")
    ->Arg(0)
    ->Arg(1)
    ->Unit(benchmark::kMicrosecond);

// A text in which every letter might begin a coordinate.
void coordinates(benchmark::State& state) {
  // The text grows by whole groups of six letters, so it may be slightly longer than asked: 1026
  // letters for 1024.
  std::string text;
  while (int(text.size()) < state.range(0)) text += "k1x1y";
  for (auto _ : state) benchmark::DoNotOptimize(findCoordinate(text));
  state.SetComplexityN(state.range(0));
}
// The times are fitted to a straight line. A search that reads far ahead from every letter would
// fit it badly.
BENCHMARK(coordinates)
    ->Name("chat: coordinates in a text")
    ->Range(1 << 10, 1 << 16)
    ->Complexity(benchmark::oN);

}  // namespace
