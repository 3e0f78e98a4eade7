#include "app/game/items/dress/castleInfoView.h"

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelTitle.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/dressDef.h"
#include "app/game/items/dress/dressBonuses.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/items/buffDesRead.h"
#include "app/state/shop/dressShopltCtrl.h"
#include "engine/widgets/button.h"

VIEW_CLASS(castleInfoView, .height = 960);
VIEW_SAMPLE(castleInfoView, [] { return Args{}; });

namespace {

constexpr const char* kTabs[] = {"dressup_text_32", "dressup_text_33", "dressup_text_34"};
constexpr const char* kSections[] = {"common_text_370", "common_text_371", "common_text_372"};
constexpr double kStep = 30, kSectionMargin = 50;
constexpr double kPointStep = 91, kPointHeight = 105;
constexpr Color kChosen{255, 246, 216}, kOther{190, 176, 150}, kReached{36, 96, 15};

}  // namespace

void castleInfoView::ctor(const Args&) {
  showTitle(*this, i18n("dressup_text_31"));
  for (int i = 0; i < int(std::size(kTabs)); ++i) {
    Button& tab = node().at<Button>("Button_tab" + std::to_string(i + 1));
    tab.setTitle(i18n(kTabs[i]));
    bindClick(tab, [this, i] { choose(i); });
  }
  choose(0);
}

void castleInfoView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ITEM_CASTLE_DRESS_CHANGE",
                  [this](const Table&) { choose(chosen_); });
}

void castleInfoView::choose(int chosen) {
  chosen_ = chosen;
  owned_ = ownedCastles();
  for (int i = 0; i < int(std::size(kTabs)); ++i) {
    Button& tab = node().at<Button>("Button_tab" + std::to_string(i + 1));
    tab.setTouchEnabled(i != chosen);
    tab.setBright(i != chosen);
    tab.setTitleColor(i == chosen ? kChosen : kOther);
  }
  scroll_->removeAllChildren();
  if (chosen == 0) showAll();
  if (chosen == 1) showOwned();
  if (chosen == 2) showPoints();
  scroll_->jumpToTop();
}

void castleInfoView::showNothing() {
  scroll_->setInnerSize(scroll_->size());
  Ref<Node> label = node().at("Text_row").clone();
  label->setVisible(true);
  label->setAnchor(0.5, 0.5);
  label->setPosition(scroll_->width() / 2, scroll_->height() / 2);
  static_cast<Text&>(*label).setText(i18n("dressup_text_44"));
  scroll_->addChild(label);
}

void castleInfoView::showAll() {
  if (owned_.empty()) return showNothing();
  std::vector<Row> rows[std::size(kSections)];
  for (const Table::Entry& e : module<dressCtrl>().getAllDressBuff()) {
    const Value id = parseNumber(e.key.text());
    const auto [name, value] = buffDesRead::getTitleAndValue(id, e.value);
    const int type = buffDesRead::getBuffType(id);
    rows[type == 1 || type == 2 ? type - 1 : 2].push_back({i18n(name), value});
  }
  const Value worn = module<dressCtrl>().getCurDressID(gDressType::CASTLE);
  if (const Value morale = dressltCtrl::getMoraleEffect(worn); morale.isTable())
    for (const Value& effect : morale.table().values())
      rows[0].push_back({effect["desc"].text(), "+" + effect["value"].text()});
  double height = 0;
  for (const auto& section : rows) height += kSectionMargin + (double(section.size()) + 1) * kStep;
  scroll_->setInnerSize({scroll_->width(), height});
  double top = scroll_->innerSize().height;
  for (int i = 0; i < int(std::size(kSections)); ++i)
    top -= addSection(i18n(kSections[i]), rows[i], top);
}

void castleInfoView::showOwned() {
  if (owned_.empty()) return showNothing();
  Table sums;
  for (int dress : owned_)
    for (const Value& bonus : dressltCtrl::getOwnBuff(dress).values())
      sums.setById(bonus[1], sums.byId(bonus[1]).num() + bonus[3].num());
  std::vector<Row> rows;
  for (const Table::Entry& e : sums) {
    const auto [name, value] = buffDesRead::getTitleAndValue(parseNumber(e.key.text()), e.value);
    rows.push_back({i18n(name), value});
  }
  scroll_->setInnerSize({scroll_->width(), kSectionMargin + (double(rows.size()) + 1) * kStep});
  addSection(i18n("dressup_text_11"), rows, scroll_->innerSize().height);
}

double castleInfoView::addSection(const std::string& title, const std::vector<Row>& rows,
                                  double top) {
  const double height = kSectionMargin + (double(rows.size()) + 1) * kStep;
  Ref<Node> section = node().at("Panel_section").clone();
  section->setVisible(true);
  section->setSize({section->width(), height - 8});
  section->setAnchor(0.5, 1);
  section->setPosition(scroll_->width() / 2, top);
  Text& heading = section->at<Text>("Text_section");
  heading.setText(title);
  heading.setY(section->height() - 24);
  double y = section->height() - 62;
  for (const Row& row : rows) {
    Ref<Node> line = node().at("Node_row").clone();
    line->setVisible(true);
    line->setAnchor(0.5, 0.5);
    line->setPosition(section->width() / 2, y);
    line->at<Text>("Text_row_name").setText(row.name);
    line->at<Text>("Text_row_value").setText(row.value);
    section->addChild(line);
    y -= kStep;
  }
  scroll_->addChild(section);
  return height;
}

void castleInfoView::showPoints() {
  int points = 0;
  for (int dress : owned_)
    points += dressShopltCtrl::getCastlrDressPoint(dressltCtrl::skinOf(dress)).value_or(0);
  const Table thresholds = dressltCtrl::getHonourBuff();
  scroll_->setInnerSize({scroll_->width(), (thresholds.size() + 1) * kPointHeight});
  const double middle = scroll_->width() / 2;
  double y = scroll_->innerSize().height;
  Ref<Node> header = node().at("Panel_points").clone();
  header->setVisible(true);
  header->setAnchor(0.5, 1);
  header->setPosition(middle, y);
  header->at<Text>("Text_points").setText(std::to_string(points));
  header->at<Text>("Text_pointsName").setText(i18n("dressup_text_25"));
  header->at<Text>("Text_pointsHint").setText(i18n("dressup_text_36"));
  scroll_->addChild(header);
  y -= header->height() + 4;
  for (int i = 1; i <= thresholds.size(); ++i) {
    const Value threshold = thresholds[i], bonus = threshold["buffID"];
    const bool isReached = points >= threshold["score"].num();
    Ref<Node> row = node().at("Panel_threshold").clone();
    row->setVisible(true);
    row->setAnchor(0.5, 1);
    row->setPosition(middle, y);
    row->at("Image_stripe").setVisible(i % 2 == 0);
    row->at<Text>("Text_score").setText(threshold["score"].text());
    VornDToCenterEx({&row->at("Sprite_reward"), &row->at("Text_score")},
                    VornDFPosXForRight(90, row->width()), VornDFIsRA(), 6, true);
    const auto [name, value] = buffDesRead::getTitleAndValue(bonus[1], bonus[3]);
    Text& label = row->at<Text>("Text_bonus");
    label.setText(i18n(name));
    Text& amount = row->at<Text>("Text_amount");
    amount.setText(value);
    if (isReached && !gzym()) amount.setTextColor(kReached);
    Text& locked = row->at<Text>("Text_locked");
    locked.setText(i18n("common_text_4120"));
    locked.setVisible(!isReached);
    scroll_->addChild(row);
    y -= kPointStep;
  }
}
