/*
 * Measures what a message costs with various numbers of subscribers, and what subscribing and
 * unsubscribing cost. Each benchmark makes plain nodes and gives each a handler that raises a
 * common counter. Subscriptions are removed before the nodes and the counter go out of scope.
 */
#include <benchmark/benchmark.h>

#include "app/common/messages/gameMessageManager.h"
#include "engine/scene/node.h"

namespace {

constexpr int kCells = 200;  // cells of a long list, each with its own subscription

std::vector<Ref<Node>> nodes(int count) {
  std::vector<Ref<Node>> made;
  for (int i = 0; i < count; ++i) made.push_back(make<Node>());
  return made;
}

// The handler keeps a reference to `heard`, so it must be removed before that variable ends.
void listen(Object* target, int& heard) {
  VornDAddMessage(target, "MESSAGE_RESOURCE_UPDATE", [&heard](const Table&) { ++heard; });
}

void sendMessage(benchmark::State& state) {
  int heard = 0;
  std::vector<Ref<Node>> all = nodes(kCells);
  for (const Ref<Node>& cell : all) listen(cell.get(), heard);
  for (auto _ : state) VornDSendMessage("MESSAGE_RESOURCE_UPDATE", {});
  for (const Ref<Node>& cell : all) VornDRemoveMessageByTarget(cell.get());
  benchmark::DoNotOptimize(heard);
}
BENCHMARK(sendMessage)->Name("200 listening cells: a message");

// The cost of a message for each of its subscribers.
void deliverMessage(benchmark::State& state, int count) {
  int heard = 0;
  std::vector<Ref<Node>> all = nodes(count);
  for (const Ref<Node>& node : all) listen(node.get(), heard);
  // Made outside the timed loop, so that its construction isn't measured.
  Table record;
  for (auto _ : state) VornDSendMessage("MESSAGE_RESOURCE_UPDATE", record);
  for (const Ref<Node>& node : all) VornDRemoveMessageByTarget(node.get());
  benchmark::DoNotOptimize(heard);
  // Makes the figure a time per delivery: 1000 messages to 100 subscribers count as 100000 items.
  state.SetItemsProcessed(state.iterations() * count);
}
BENCHMARK_CAPTURE(deliverMessage, one, 1)->Name("a message to 1 subscriber: each");
BENCHMARK_CAPTURE(deliverMessage, ten, 10)->Name("a message to 10 subscribers: each");
BENCHMARK_CAPTURE(deliverMessage, hundred, 100)->Name("a message to 100 subscribers: each");

void subscribeCells(benchmark::State& state) {
  int heard = 0;
  std::vector<Ref<Node>> all = nodes(kCells);
  for (auto _ : state) {
    // Each round removes what it added, so that all rounds start without subscriptions.
    for (const Ref<Node>& cell : all) listen(cell.get(), heard);
    for (const Ref<Node>& cell : all) VornDRemoveMessageByTarget(cell.get());
  }
}
BENCHMARK(subscribeCells)->Name("200 listening cells: come and go");

}  // namespace
