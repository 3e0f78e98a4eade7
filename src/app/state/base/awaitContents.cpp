#include "app/state/base/awaitContents.h"

#include "app/common/dialogs/loading.h"
#include "engine/widgets/scrollView.h"

namespace {

// Rows that are asked for anew stay in sight meanwhile.
bool hasRows(const Node& place) {
  auto* list = dynamic_cast<const ScrollView*>(&place);
  return list && std::ranges::any_of(list->inner().children(),
                                     [](const Ref<Node>& row) { return row->isVisible(); });
}

}  // namespace

void awaitContents(View& screen, Node& place, Fn<Request()> request) {
  keepAsking(screen, [&screen, place = Weak<Node>(&place), request] {
    if (place && !hasRows(*place.get())) VornDCreatrNewLoading(place.get());
    return request().then(screen.own([place](const Answer&) {
      if (place) VornDCloseLoading(place.get());
    }));
  });
}
