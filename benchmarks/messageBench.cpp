#include <benchmark/benchmark.h>

#include "app/common/gameMessageManager.h"
#include "engine/node.h"

namespace {

constexpr int kCells = 200;  // of a long list, each of which listens for itself

std::vector<Ref<Node>> cells() {
  std::vector<Ref<Node>> made;
  for (int i = 0; i < kCells; ++i) made.push_back(make<Node>());
  return made;
}

void listen(Object* target, int& heard) {
  VornDAddMessage(target, "MESSAGE_RESOURCE_UPDATE", [&heard](const Table&) { ++heard; });
}

// One message to all cells.
void sendMessage(benchmark::State& state) {
  int heard = 0;
  std::vector<Ref<Node>> all = cells();
  for (const Ref<Node>& cell : all) listen(cell.get(), heard);
  for (auto _ : state) VornDSendMessage("MESSAGE_RESOURCE_UPDATE", {});
  for (const Ref<Node>& cell : all) VornDRemoveMessageByTarget(cell.get());
  benchmark::DoNotOptimize(heard);
}
BENCHMARK(sendMessage)->Name("200 listening cells: a message");

// All cells come and go.
void subscribeCells(benchmark::State& state) {
  int heard = 0;
  std::vector<Ref<Node>> all = cells();
  for (auto _ : state) {
    for (const Ref<Node>& cell : all) listen(cell.get(), heard);
    for (const Ref<Node>& cell : all) VornDRemoveMessageByTarget(cell.get());
  }
}
BENCHMARK(subscribeCells)->Name("200 listening cells: come and go");

}  // namespace
