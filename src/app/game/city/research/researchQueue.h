// The running research and the ways to speed it up, for the screens of research.
#pragma once

#include <optional>

#include "app/constdef/city/queueTypeDef.h"
#include "app/state/city/queueCtrl.h"
#include "engine/widgets/button.h"

namespace researchQueue {

std::optional<Queue> running(int qtype = gQueueTypeDef::technology_upgrade_queue);
// Whether so little time is left that the research can be finished for free.
bool isFree(const Queue& queue);
double percentDone(const Queue& queue);
void finishFree(int qtype = gQueueTypeDef::technology_upgrade_queue);

// What the button offers while the research can't be finished for free: the alliance's help while
// it can still be requested, then items.
struct Offer {
  const char* picture;
  std::string title;
};
Offer offer(const Queue& queue);
// Accepts the offer. If this requests the alliance's help, calls `show` with the next offer.
void takeOffer(const Queue& queue, const Fn<void(const Offer& next)>& show);

// "Up to 5 minutes are free", in colours for a paper background.
std::string freeTip();
// The lucky day's discount on research, and how long it lasts.
std::string luckyText();
bool isLuckyDay();

}  // namespace researchQueue
