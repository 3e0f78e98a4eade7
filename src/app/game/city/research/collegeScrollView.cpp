#include "app/game/city/research/collegeScrollView.h"

#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/screenFit.h"
#include "app/constdef/edition.h"
#include "app/game/city/research/collegeScrollSingle.h"

namespace {

constexpr int kMostLines = 50;
// Each line to this technology has a corner, and therefore consists of two pieces.
constexpr TechnologyId kTwoLinesEach = 21003;
constexpr Point kLightPlace{5, 2};

// A piece of a line that leads to a technology. It is lit once the technology is open.
class collegeScrollSingleLine : public baseView {
 public:
  void initData(TechnologyId tid, const std::string& type) {
    tid_ = tid;
    type_ = type;
    refresh();
  }
  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_UPDATE_TECHNOLOGY", [this](const Table&) { refresh(); });
  }

 private:
  void refresh() {
    if (isLit_ || tid_.isNothing()) return;
    const std::optional<Technology> technology =
        module<technologyCtrl>().getTechnoDataByID(tid_, type_);
    if (!technology || !technology->isOpened()) return;
    isLit_ = true;
    auto light = make<Sprite>(gzym() ? "zym_lingzhu_lzjn_cx_dl.png" : "skill_line01.png");
    light->setPosition(kLightPlace);
    if (gzym()) light->setAnchor(0, 0.5);
    node().addChild(light);
  }

  TechnologyId tid_;
  std::string type_;
  bool isLit_ = false;
};
VIEW_CLASS(collegeScrollSingleLine);

}  // namespace

// Each category has a class, because the class's name selects the layout.
#define TREE(name)                    \
  namespace {                         \
  struct name : collegeScrollView {}; \
  VIEW_CLASS(name, .isPart = true);   \
  }
TREE(collegeWarScrollView)
TREE(collegeDevelopScrollView)
TREE(collegeDefScrollView)
TREE(collegeResScrollView)
TREE(collegeSpecialScrollView)
TREE(collegeSoldierScrollView)
TREE(collegeCommanderScrollView)
TREE(collegeHeroScrollView)
TREE(collegeAdvancedMilitaryScrollView)
#undef TREE

void collegeScrollView::ctor(const Args&) {
  scroll_ =
      &node().at<ScrollView>(gzym() ? "FNoChange_IncludeSelf_Size_ScrollView" : "Size_ScrollView");
  const double height = scroll_->innerSize().height;
  VornDDeviceFitOffset(node());
  keepAtTop(height);
  followScrolling();
}

// Keeps the tree at the top when the height of the scrolled content has changed.
void collegeScrollView::keepAtTop(double heightBefore) {
  const double more = scroll_->innerSize().height - heightBefore;
  if (more == 0) return;
  for (const Ref<Node>& child : scroll_->inner().children()) child->setY(child->y() + more);
}

void collegeScrollView::setScrollContentSize(Size size) {
  const double height = scroll_->innerSize().height;
  scroll_->setSize(size);
  keepAtTop(height);
  initCollegeList();
}

void collegeScrollView::initData(const Args& data) {
  readTree(data[0].text());
  wireLines();
  initCollegeList();
}

Handle<researchTreeSingle> collegeScrollView::makeSingle() {
  return createView<collegeScrollSingle>();
}

// Connects the lines of the layout with the technologies to which they lead. The layout numbers the
// lines in the order of the technologies and their requirements.
void collegeScrollView::wireLines() {
  const std::vector<Node*> lines =
      VornDGetChildsArrayByName(&node(), "FLIP_Sprite_", {.count = kMostLines});
  std::size_t next = 0;
  for (const Icon& icon : arrTechnologyIcon_) {
    const int needed = module<technologyCtrl>().getTechnologyDetails(icon.id, 0).tech().size();
    const int pieces = needed * (icon.id == kTwoLinesEach ? 2 : 1);
    for (int i = 0; i < pieces && next < lines.size(); ++i)
      createView<collegeScrollSingleLine>(lines[next++])->initData(icon.id, treeType_);
  }
}
