#include "app/game/city/research/warTechnologyScrollSingle.h"

#include <algorithm>

#include "app/common/effects/effectNodes.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/labels/labels.h"
#include "app/common/rules/gameDefines.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/state/city/collegeDesRead.h"

VIEW_CLASS(warTechnologyScrollSingle);

namespace {

constexpr Color kRed{255, 0, 0}, kGreen{0, 255, 0};
// The element of `upgradeIngTechnology` that is only set during the research.
constexpr int kIsStudied = 3;
constexpr double kNameFont = 18;
constexpr const char* kEffects = "Effect/UI_effect/";

void runEffects(Node& holder, bool isRun, const std::vector<ParticleEffect>& effects) {
  Node* shown = holder.child("effects");
  if (!isRun) {
    if (shown) shown->removeFromParent();
  } else if (shown) {
    VornDResetEffectNode(shown);
  } else {
    holder.add(VornDCreateEffectNode(effects, kEffects))->setName("effects");
  }
}

bool areMet(const Table& conditions) {
  return std::ranges::all_of(conditions.values(), [](const Value& c) {
    return c["isContentmented"].isTrue() || c["isLuckyContentmented"].isTrue();
  });
}

}  // namespace

const warTechnologyScrollSingle::Look& warTechnologyScrollSingle::look() const {
  static const Look look{.normalColor = {150, 120, 60},
                         .grayColor = {145, 145, 145},
                         .lvGrayColor = {145, 145, 145},
                         .lvNormalColor = {150, 120, 60},
                         .labelNameColor = {255, 223, 126},
                         .lableNameMaxColor = kGreen,
                         .lableLvMaxColor = kGreen};
  return look;
}

void warTechnologyScrollSingle::ctor(const Args&) {
  nameRoom_ = name_->size();
  bindCellTap(*btnBg_, [this] { openDetails({tid_, type_, gQueueTypeDef::war_tech_research}); });
  initUI();
}

void warTechnologyScrollSingle::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_UPDATE_TECHNOLOGY", [this](const Table&) { updateView(); });
  // Updates the colours, which depend on the resources. During the research an update would restart
  // the technology's effect.
  VornDAddMessage(this, "MESSAGE_RESOURCE_UPDATE", [this](const Table&) {
    if (!details_.upgradeIngTechnology()[kIsStudied].isTrue()) updateView();
  });
}

void warTechnologyScrollSingle::initData(TechnologyId tid, const std::string& type) {
  tid_ = tid;
  type_ = type;
  icon_->showFrame(collegeDesRead::getIcon(tid_));
  const bool isThai = GameLanguageCopy == "th";
  if (!isThai) autoFixLabelScale();
  name_->setText(collegeDesRead::getName(tid_));
  if (isThai) VornDCustomSizeLabel(*name_, thaiName().width, thaiName().height);
  updateView();
}

// Widens the label if the first word of the name doesn't fit, so that the word isn't broken. Then
// scales the label down to the room for it.
void warTechnologyScrollSingle::autoFixLabelScale() {
  const std::string name = collegeDesRead::getName(tid_);
  TextStyle style;
  style.size = kNameFont;
  const double width =
      std::max(nameRoom_.width, VornDGetTextWidth(name.substr(0, name.find(' ')) + " ", style));
  name_->setSize(width, nameRoom_.height);
  name_->setScale(nameRoom_.width / width);
}

void warTechnologyScrollSingle::updateView() {
  const technologyCtrl& research = module<technologyCtrl>();
  const std::optional<Technology> technology = research.getTechnoDataByID(tid_);
  if (!technology) return;
  technology_ = *technology;
  details_ = research.getTechnologyDetails(tid_, technology_.currentLevel());
  level_->setText(std::to_string(technology_.currentLevel()) + "/" +
                  std::to_string(technology_.maxLevel()));
  runGear(false);
  setIconStateGrey(technology_.isOpened());
  if (technology_.isOpened()) updateOtherUI();
}

void warTechnologyScrollSingle::setIconStateGrey(bool isOpened) {
  node()
      .at("Image_name")
      .showFrame(isOpened ? "zym_tezhong_common_di3.png" : "zym_tezhong_common_di4.png");
  node().at("Image_2").showFrame(isOpened ? "zym_lingzhu_lzjn_jnk_dl.png"
                                          : "zym_lingzhu_lzjn_jnk_zz3.png");
  icon_->setGray(!isOpened);
  for (const char* ground : {"Image_bg1", "Image_bg2", "Image_bg3"})
    node().at<Image>(ground).setGray(!isOpened);
  name_->setTextColor(isOpened ? look().normalColor : look().grayColor);
  level_->setTextColor(isOpened ? look().lvNormalColor : look().lvGrayColor);
}

void warTechnologyScrollSingle::updateOtherUI() {
  Color name = look().labelNameColor, level = look().lvNormalColor;
  if (technology_.currentLevel() >= technology_.maxLevel()) {
    name = look().lableNameMaxColor;
    level = look().lableLvMaxColor;
  } else if (details_.upgradeIngTechnology()[kIsStudied].isTrue()) {
    runGear(true);
  } else if (!canStudy()) {
    name = level = kRed;
  }
  name_->setTextColor(name);
  level_->setTextColor(level);
}

bool warTechnologyScrollSingle::canStudy() const {
  return areMet(details_.build()) && areMet(details_.tech()) && areMet(details_.resources());
}

void warTechnologyScrollSingle::runGear(bool isRun) {
  runEffects(node().at("Node_effect_fg"), isRun,
             {{.plist = "et_zhanzhengkeji_04.plist", .scale = 2.8, .rotate = 180},
              {.plist = "et_zhanzhengkeji_05.plist", .scale = 2.86}});
  runEffects(node().at("Node_effect_bg"), isRun,
             {{.plist = "et_zhanzhengkeji_03.plist", .scale = {2.92, 2.96}}});
  node().at("icon_time").setVisible(isRun);
}
