// Heroes follow a lord whose castle grows.
#pragma once

namespace heroes {

// Who has waited for that level of the castle comes, and the others have learnt and won stars with
// it.
void follow(int castleLv);

}  // namespace heroes
