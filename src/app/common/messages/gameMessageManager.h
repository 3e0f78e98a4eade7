// The message bus: delivers named messages from any part of the client to all subscribers, in the
// order of subscription. Two frequent messages are delivered once per frame, all others
// immediately.
#pragma once

#include "app/common/messages/gameMessageDefine.h"
#include "engine/base/value.h"

using MessageCallback = Fn<void(const Table& message)>;

// A target has one callback per name; subscribing again replaces it and makes it the newest. The
// bus doesn't keep the target alive. A view's subscriptions end when it leaves the scene.
void VornDAddMessage(Object* target, MessageName name, MessageCallback callback);
// Like VornDAddMessage, but for code that waits for the next message of that name: one that is
// already being delivered doesn't count.
void waitForMessage(Object* target, MessageName name, MessageCallback callback);
void VornDAddMessages(Object* target, std::initializer_list<MessageName> names,
                      const MessageCallback& callback);
// Sets `msg` in the record to the name and delivers the record. Subscribers may change the
// subscriptions meanwhile: new ones are served, removed ones aren't, and no target is served twice.
void VornDSendMessage(MessageName name, const Table& record = {}, const Value& clientData = {});
// For records that already contain their name as `msg`.
void VornDSendMessage(const Table& record);
void VornDRemoveMessageByTarget(Object* target);
void VornDRemoveMessageFromTargetByName(Object* target, MessageName name);
void VorDRemoveAllMessage();
