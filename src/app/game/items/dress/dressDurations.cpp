/*
 * Fills a list with one row for each duration of a skin and keeps the rows, the header and the
 * caller's handler in step with the selection. `fill` must come first, since it stores the header
 * and the handler that `open` and `choose` use. Taps on rows and the initial selection both go
 * through `choose`.
 */
#include "app/game/items/dress/dressDurations.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/state/dress/castleSkinRead.h"
#include "engine/text/text.h"

VIEW_CLASS(dressDurations);

namespace {

constexpr double kDay = 86400, kStep = 38, kMargin = 22, kFirst = 11;
constexpr Color kChosen{255, 223, 138}, kOther{190, 176, 150};

}  // namespace

// 604800 seconds give 7 days.
std::string dressTimeText(double lifetime) {
  if (lifetime == 0) return i18n("common_text_1995");
  return i18n("common_text_227", {{"day", lifetime / kDay}});
}

// The handler already runs once before `fill` returns, so whatever it uses must be ready by then.
void dressDurations::fill(Node& header, const Node& row, const Value& skin,
                          Fn<void(double)> chosen) {
  header_ = Ref<Node>(&header);
  chosen_ = std::move(chosen);
  const Value times = castleSkinRead::getDressTime(skin);
  lifetimes_.clear();
  // These tables count from 1.
  for (int i = 1; i <= times["timeType"].table().size(); ++i)
    lifetimes_.push_back(times["lifetime"][i].num());
  // A skin without durations gets one permanent entry, so `front()` below is valid.
  if (lifetimes_.empty()) lifetimes_.push_back(0);
  const int count = int(lifetimes_.size());
  // Three rows give 3 * 38 + 22 = 136. The rows start at 11, 49 and 87, the first at the bottom.
  node().setSize({node().width(), count * kStep + kMargin});
  for (const Ref<Node>& old : rows_) old->removeFromParent();
  rows_.clear();
  for (int i = 0; i < count; ++i) {
    Ref<Node> line = row.clone();
    line->setVisible(true);
    line->setAnchor(0.5, 0);
    line->setPosition(node().width() / 2, i * kStep + kFirst);
    line->at<Text>("Text_day").setText(dressTimeText(lifetimes_[std::size_t(i)]));
    bindClick(*line, own([this, time = lifetimes_[std::size_t(i)]] { choose(time); }));
    node().addChild(line);
    rows_.push_back(line);
  }
  Node& more = header.at("Button_more");
  more.setVisible(count > 1);
  bindClick(more, own([this] { isOpen() ? close() : open(); }));
  choose(lifetimes_.front());
}

// Opens the list above its header.
void dressDurations::open() {
  Node& parent = *node().parent();
  // Goes through world coordinates because the header and the list may have different parents.
  node().setPosition(parent.toNode(header_->toWorld({header_->width() / 2, header_->height()})));
  node().setVisible(true);
}

void dressDurations::choose(double lifetime) {
  for (std::size_t i = 0; i < rows_.size(); ++i) {
    const bool isChosen = lifetimes_[i] == lifetime;
    rows_[i]->at("Panel_bg").setVisible(isChosen);
    rows_[i]->at<Text>("Text_day").setTextColor(isChosen ? kChosen : kOther);
    // The chosen row takes no touches, so tapping it can't call the handler again.
    rows_[i]->setTouchEnabled(!isChosen);
  }
  header_->at<Text>("Text_dayTime").setText(dressTimeText(lifetime));
  // Closes first, so the handler finds the list closed.
  close();
  chosen_(lifetime);
}
