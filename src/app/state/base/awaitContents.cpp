#include "app/state/base/awaitContents.h"

#include "app/common/dialogs/loading.h"
#include "engine/widgets/scrollView.h"

namespace {

// Whether the list already has rows, which stay visible without a loading mark while they are
// requested again. A child without children of its own, such as a notice, isn't a row.
bool hasRows(Node& place) {
  auto* list = dynamic_cast<const ScrollView*>(&place);
  const Handle<commonLoading> mark = VornDGetLoading(&place);
  return list && std::ranges::any_of(list->inner().children(), [&](const Ref<Node>& row) {
           return row->isVisible() && !row->children().empty() &&
                  !(mark && row.get() == &mark->node());
         });
}

}  // namespace

void awaitContents(View& screen, Node& place, Fn<Request()> request) {
  keepAsking(screen, [&screen, place = Weak<Node>(&place), request] {
    // The loading mark of this request. The answer doesn't close a mark that another request has
    // shown since.
    Weak<Node> mark;
    if (place && !hasRows(*place.get())) mark = &VornDCreatrNewLoading(place.get())->node();
    return request().then(screen.own([place, mark](const Answer&) {
      if (place && mark) VornDCloseLoading(place.get());
    }));
  });
}
