/*
 * Defines Node::stopActions with an empty body, so calling it changes nothing.
 */
#include "engine/action.h"

#include "engine/node.h"

void Node::stopActions() {}
