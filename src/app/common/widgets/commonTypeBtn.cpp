/*
 * Holds only the registration line, since the class's accessors are all inline in its header.
 */
#include "app/common/widgets/commonTypeBtn.h"

VIEW_CLASS(commonTypeBtn);
