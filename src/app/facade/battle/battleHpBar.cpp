/*
 * Draws a group's hit points as a bar whose width follows their share of the maximum, and shows
 * buff icons in two separate rows. Each buff flow adds its icon in the first step and finds it
 * again by name in "final", so the icon goes away whether the flow runs out or is stopped. Flows
 * that run at the same time in one row therefore need different names. The flows hold the bar
 * weakly, as they may outlive it.
 */
#include "app/facade/battle/battleHpBar.h"

#include <algorithm>

#include "app/common/language/mirroring.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLife.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/tabMachine/g_t.h"

VIEW_CLASS(battleHpBar, .isPart = true);
VIEW_SAMPLE(battleHpBar, [] { return Args{640, 1000}; });

namespace {

constexpr double kFullWidth = 170;
constexpr double kBuffGap = 100, kStartBuffGap = 23;
constexpr double kLongestStartBuff = 100;  // seconds

}  // namespace

void battleHpBar::setHpBarStyle(std::string_view style) {
  bar_->showFrame(style == "blue" ? "zym_zhangdouhuifang_jdt3.png"
                                  : "zym_zhangdouhuifang_jdt1.png");
}

void battleHpBar::initData(const Args& data) {
  curHp_ = data[0].num(0);
  maxHp_ = data[1].num(1);
  // curHp_ already has the new value here, so a group that starts with 0 hit points is hidden at
  // once.
  updateHp(curHp_);
}

// A bar that has just been emptied stays visible until the next update.
void battleHpBar::updateHp(double hp, bool) {
  node().setVisible(curHp_ > 0);
  curHp_ = hp;
  // 640 of 1000 hit points give a width of 108.8. The clamp keeps the bar between 0 and 170 if hp
  // is negative or above the maximum, and a maximum of 0 gives an empty bar instead of a division
  // by zero.
  bar_->setSize(kFullWidth * std::clamp(maxHp_ > 0 ? hp / maxHp_ : 0, 0.0, 1.0), bar_->height());
}

void battleHpBar::setIcon(const std::string& frameName) { kind_->setFrame(frameName); }

void battleHpBar::arrangeBuffs() {
  VornDToCenter(buffs_.get(), kBuffGap, VornDFIsRA(), true, true);
}

Tab battleHpBar::tabAddBuff(const std::string& icon, const std::string& name) {
  return {
      {"s1",
       [this, icon, name, self = Weak<View>(this)](Context& c) {
         // The captured `this` may dangle once the bar is destroyed, so this test has to come
         // before any use of a member.
         if (!self) return;
         LayoutAnimation buff = VornDCreatAnimation("ef_bufficon", nullptr, false);
         if (!buff.node) return;
         for (const char* sprite : {"Sprite_Buff_0", "Sprite_Buff_1"})
           buff.node->at(sprite).showFrame(icon);
         buff.node->setName(name);
         buffs_->addChild(buff.node);
         arrangeBuffs();
         // The flow lasts as long as this wait, and its end is what takes the icon off the bar.
         c.call(g_t::waitForLastFrame(Value(buff.action)), "wait");
       }},
      {"final",
       [this, name, self = Weak<View>(this)](Context&) {
         if (!self) return;
         if (Node* buff = buffs_->child(name)) buff->removeFromParent();
         // Centres the icons that are left, closing the gap of the removed one.
         arrangeBuffs();
       }},
  };
}

Tab battleHpBar::tabAddStartBuff(const std::string& icon, double scale, const std::string& name,
                                 int index) {
  return {
      {"s1",
       [=, this, self = Weak<View>(this)](Context& c) {
         if (!self) return;
         LayoutAnimation buff = VornDCreatAnimation("ef_battle_buff_2", nullptr, false);
         if (!buff.node) return;
         Node& first = buff.node->at("zym_zhandouhuifang_fangyuli_4");
         Node& second = buff.node->at("zym_zhandouhuifang_fangyuli_4_0");
         first.showFrame(icon);
         second.showFrame(icon);
         second.setPosition(first.width() / 2, first.height() / 2);
         buff.node->setName(name);
         // The index counts from 0: icon 2 stands at x = 46, or at -46 if the layout is mirrored.
         // These icons have fixed places and don't move together when one is removed.
         buff.node->setX(index * kStartBuffGap * (VornDFIsRA() ? -1 : 1));
         buff.node->setScale(scale);
         startBuffs_->addChild(buff.node);
         // Keeps the flow, and with it the icon, alive until somebody stops it; after 100 seconds
         // it ends by itself.
         c.call(g_t::delay(kLongestStartBuff), "wait");
       }},
      {"final",
       [this, name, self = Weak<View>(this)](Context&) {
         if (!self) return;
         // The child is missing if the animation couldn't be created, as "s1" then returned before
         // adding it.
         if (Node* buff = startBuffs_->child(name)) buff->removeFromParent();
       }},
  };
}
