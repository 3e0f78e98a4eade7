// Who hears only that a work is over, as after a lost connection, tells by this whether it brought
// anything.
#pragma once

namespace givenUpWorks {

double count(int qtype);  // of that queue (gQueueTypeDef), ever

}  // namespace givenUpWorks
