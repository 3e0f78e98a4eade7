#include "app/game/city/research/collegeScrollSingle.h"

#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/widgets/screenTimers.h"
#include "app/game/city/research/researchQueue.h"
#include "app/state/city/collegeDesRead.h"
#include "engine/text/textFit.h"

VIEW_CLASS(collegeScrollSingle);

namespace {

constexpr Color kBlockedLevel{255, 54, 33}, kBlockedName{190, 40, 40};
// The element of `upgradeIngTechnology` that is only set during the research.
constexpr int kIsStudied = 3;
constexpr Point kRing{-3, -1};
// Room for a name of two lines, above the line to the next technology.
constexpr Size kNameRoom{150, 46};

}  // namespace

collegeScrollSingle::Look collegeScrollSingle::look() const {
  return {{190, 170, 140}, {145, 145, 145}, {255, 222, 126}, {145, 145, 145}, {0, 190, 30}};
}

void collegeScrollSingle::ctor(const Args&) {
  bindCellTap(*btnBg_, [this] { openDetails({tid_, type_}); });
}

void collegeScrollSingle::onMessageListener() {
  VornDAddMessages(this, {"MESSAGE_UPDATE_TECHNOLOGY", "MESSAGE_RESOURCE_UPDATE"},
                   [this](const Table&) { updateView(); });
}

void collegeScrollSingle::initData(TechnologyId tid, const std::string& category) {
  tid_ = tid;
  type_ = category;
  imgIcon_->showFrame(collegeDesRead::getIcon(tid_));
  labelName_->setText(collegeDesRead::getName(tid_));
  fitName();
  updateView();
}

void collegeScrollSingle::fitName() { fitText(*labelName_, kNameRoom); }

void collegeScrollSingle::updateView() {
  const technologyCtrl& research = module<technologyCtrl>();
  const std::optional<Technology> technology = research.getTechnoDataByID(tid_, type_);
  if (!technology) return;
  technology_ = *technology;
  const int level = technology_.currentLevel(), most = technology_.maxLevel();
  details_ = research.getTechnologyDetails(tid_, level);
  labelLv_->setText(std::to_string(level) + "/" + std::to_string(most));
  const bool isOpened = technology_.isOpened(), isTop = level >= most;
  showOpened(isOpened);
  const bool isStudied = isOpened && !isTop && details_.upgradeIngTechnology()[kIsStudied].isTrue();
  runGear(isStudied);

  const Look look = this->look();
  const bool isBlocked = isOpened && !isTop && !isStudied && !canStudy();
  labelName_->setTextColor(!isOpened   ? look.grayColor
                           : isBlocked ? kBlockedName
                                       : look.normalColor);
  labelLv_->setTextColor(!isOpened   ? look.lvGrayColor
                         : isTop     ? look.maxLvColor
                         : isBlocked ? kBlockedLevel
                                     : look.lvColor);
}

void collegeScrollSingle::showOpened(bool isOpened) {
  imgIcon_->setGray(!isOpened);
  imgBg3_->setGray(!isOpened);
  imgBg1_->showFrame(isOpened ? "zym_lingzhu_lzjn_jnk_dl.png" : "zym_lingzhu_lzjn_jnk_zz3.png");
}

bool collegeScrollSingle::canStudy() const {
  for (const Value& building : details_.build().values())
    if (!building["isContentmented"].isTrue()) return false;
  for (const Value& resource : details_.resources().values())
    if (!resource["isContentmented"].isTrue() && !resource["isLuckyContentmented"].isTrue())
      return false;
  return true;
}

// ---- the technology under research

void collegeScrollSingle::runGear(bool isRunning) {
  if (isRunning == bool(timer_)) return;
  imgTimeBg_->setVisible(isRunning);
  labelTime_->setText("");
  if (!isRunning) {
    VornDManagerRemoveTimer(this, std::exchange(timer_, 0));
    return effect_->removeAllChildren();
  }
  const LayoutAnimation ring = VornDCreatAnimation("collegeZhixianyanjiu");
  ring.node->setPosition(kRing);
  effect_->addChild(ring.node);
  timer_ = VorndCreateTimer(this, [this](double) { tick(); });
  tick();
}

void collegeScrollSingle::tick() {
  const std::optional<Queue> queue = researchQueue::running();
  if (!queue) return;
  labelTime_->setText(VornDConvertSecondToString(queue->getRemainTime()));
  VornDSingleLineScale(*labelTime_, {}, true);  // a time with days may be too long for the label
}
