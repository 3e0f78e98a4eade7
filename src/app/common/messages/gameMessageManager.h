// The message bus: named messages from any part of the client to every subscriber, at once and in
// the order of subscription.
#pragma once

#include "app/common/messages/gameMessageDefine.h"
#include "engine/base/value.h"

using MessageCallback = Fn<void(const Table& message)>;

// A target has one callback a name; subscribing again replaces it and makes it the newest. The bus
// doesn't keep the target alive. A view's subscriptions end when it leaves the scene.
void VornDAddMessage(Object* target, MessageName name, MessageCallback callback);
// The same for what waits for the next message of that name: one that is on its way doesn't count.
void waitForMessage(Object* target, MessageName name, MessageCallback callback);
// Subscribes one callback to several names.
void VornDAddMessages(Object* target, std::initializer_list<MessageName> names,
                      const MessageCallback& callback);
// The record gets its name as `msg`. What subscribers do to the bus meanwhile holds at once: those
// who come are served, those who go are not, nobody twice.
void VornDSendMessage(MessageName name, const Table& record = {}, const Value& clientData = {});
// For records that carry their name themselves.
void VornDSendMessage(const Table& record);
void VornDRemoveMessageByTarget(Object* target);
void VornDRemoveMessageFromTargetByName(Object* target, MessageName name);
void VorDRemoveAllMessage();
