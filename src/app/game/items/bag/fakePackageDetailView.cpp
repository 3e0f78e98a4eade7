// The combined contents of several packs, with a header from the caller.
#include "app/common/language/i18n.h"
#include "app/game/items/bag/shrinkingDetailView.h"
#include "app/state/items/backpackltCtrl.h"

class fakePackageDetailView : public shrinkingDetailView {
 public:
  // `data`: the packs [{id, count}], and the header {icon, name, des}.
  void initData(const Args& data) override {
    Value header = data[1];
    if (!header["icon"].isNothing()) setItemImg(header["icon"].text());
    if (!header["name"].isNothing()) setItemName(header["name"].text());
    setItemDes(header["des"].isNothing() ? i18n("item_des_816545") : header["des"].text());
    auto [fixed, random, oneOf] = backpackltCtrl::getPackageResultGroup_FakeList(data[0].table());
    showSections({{"common_text_4527", cellsOf(fixed)},
                  {"common_text_4528", cellsOf(random)},
                  {"common_text_4533", cellsOf(oneOf)}});
  }
};

VIEW_CLASS(fakePackageDetailView, .layout = "itemDetailView");
VIEW_SAMPLE(fakePackageDetailView, [] {
  return Args{Table::list({Table{{"id", 700102}, {"count", 2}}, Table{{"id", 700103}}}),
              Table{{"name", "Two chests"}, {"icon", "700102.png"}}};
});
