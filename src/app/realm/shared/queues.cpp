#include "app/realm/shared/queues.h"

#include <algorithm>
#include <limits>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/edition.h"
#include "app/realm/base/itIsStill.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/records.h"
#include "app/state/city/buildPlots.h"

// Called by the screens' samples.
READER_OPERATION(queues, start);
READER_OPERATION(queues, shorten);

namespace {

std::optional<Queue> query(int qtype) { return module<queueCtrl>().queryQueue(qtype); }

// Each edition has its own builders; all other queues are shared.
List<Queue> builders() { return records("queues")[gzym() ? "zym_buildQueues" : "buildQueues"]; }
List<Queue> others() { return records("queues")["queues"]; }

List<Queue> listOf(int qtype) {
  using namespace gQueueTypeDef;
  const bool isBuilder = qtype == free_build_queue || qtype == charge_build_queue ||
                         qtype == zym_free_build_queue || qtype == zym_charge_build_queue;
  return isBuilder ? builders() : others();
}

std::optional<Queue> firstToEnd() {
  std::optional<Queue> first;
  for (const List<Queue>& some : {builders(), others()})
    for (const Queue& queue : some)
      if (!first || queue.finishTime() < first->finishTime()) first = queue;
  return first;
}

// Removes the queue from both lists: in a damaged saved game it may be in the wrong one, and would
// end again and again.
void remove(int qtype) {
  for (const List<Queue>& some : {builders(), others()})
    for (int i = some.size(); i > 0; --i)
      if (some[i].qtype() == qtype) Table(some.table).remove(i);
}

void countEnd(int kind) {
  Table ended = records("queues")["ended"].table().copy();
  ended.setById(kind, ended.byId(kind).num() + 1);
  records("queues").set("ended", ended);
}

void end(const Queue& queue, bool isCancelled) {
  remove(queue.qtype());
  countEnd(queue.qtype());
  if (const Table data = queue.data(); data.has("build_type"))
    countEnd(buildPlots::workOn(data["build_type"].integer(), data["iid"].integer()));
  for (const QueueWork* work : FeatureEntry<QueueWork>::all())
    if (work->ended) work->ended(queue, isCancelled);
}

}  // namespace

Queue queues::start(int qtype, double seconds, const Table& data) {
  const Queue queue = Table{{"qtype", qtype},
                            {"totaltime", seconds},
                            {"finishTime", serviceFunctions::systemTime() + seconds},
                            {"data", data}};
  remove(qtype);
  listOf(qtype).push(queue);
  for (const QueueWork* work : FeatureEntry<QueueWork>::all())
    if (work->began) work->began(queue);
  push("MESSAGE_QUEUE_NOTIFY_ADD_QUEUE", {{"qtype", qtype}});
  return queue;
}

void queues::extend(int qtype, double seconds) {
  auto queue = query(qtype);
  if (!queue) return void(start(qtype, seconds));
  queue->finishTime(queue->finishTime() + seconds);
  queue->totaltime(queue->totaltime() + seconds);
}

void queues::shorten(int qtype, double seconds) {
  if (auto queue = query(qtype)) queue->finishTime(queue->finishTime() - seconds);
  endFinished(serviceFunctions::systemTime());
}

void queues::cancel(const Queue& queue) { end(queue, true); }

double queues::nextEnd() {
  const auto queue = firstToEnd();
  return queue ? queue->finishTime() : std::numeric_limits<double>::infinity();
}

// Ends the queues in order, because the end of one may start the next.
void queues::endFinished(double before) {
  for (auto queue = firstToEnd(); queue && queue->getRemainTime() <= 0; queue = firstToEnd()) {
    const ItIsStill then(std::max(before, queue->finishTime()));
    end(*queue, false);
  }
}
