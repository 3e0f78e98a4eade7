// What ties contexts to the rest of the client: lookup by path, dumps, messages.
#include "app/common/messages/gameMessageManager.h"
#include "app/common/tabMachine/contextFlow.h"
#include "engine/base/log.h"

// Searches from the newest, so of several subs with the same name the latest is found.
Ref<Context> Context::getSub(Key name) const {
  for (Context* sub = newest_; sub; sub = sub->older_)
    if (sub->name_ == name) return sub;
  return nullptr;
}

// The visitor returns true to end the walk.
void Context::forEachSub(const Fn<bool(Context&)>& visitor) const {
  for (Ref<Context> sub(newest_); sub; sub = sub->older_)
    if (visitor(*sub)) return;
}

Ref<Context> Context::getObject(std::string_view path) const {
  Ref<Context> found(const_cast<Context*>(this));
  while (found && !path.empty()) {
    // For "a.b" the first round takes "a" and leaves "b"; the second finds no point, takes "b" and
    // leaves an empty path. The minimum keeps remove_prefix within the text. An empty path gives
    // this context itself.
    std::size_t point = std::min(path.find('.'), path.size());
    std::string_view name = path.substr(0, point);
    path.remove_prefix(std::min(point + 1, path.size()));
    // "^" is always the parent of this context, wherever it is in the path.
    found = name == "^" ? Ref<Context>(parent()) : found->getSub(Key::known(name));
  }
  return found;
}

std::string Context::_getPath() const {
  std::string path = name_.text();
  // Goes up by creator and puts each name in front, so the path begins with the outermost context.
  for (const Context* c = creator(); c; c = c->creator()) path = c->name_.text() + "." + path;
  return path;
}

std::string Context::label() const {
  std::string text = name_.text();
  if (const char* name = className()) text += std::string("(") + name + ")";
  if (!nickName().empty()) text += "[" + std::string(nickName()) + "]";
  return text;
}

std::string Context::getTreeMsg() const { return getMsg(*this, "", ""); }

// Writes each line to the log and also collects it in `text`, which is handed through the
// recursion. A level is indented by one space more than the one above it, and the result starts
// with a line break.
std::string Context::getMsg(const Context& context, const std::string& prefix, std::string text) {
  std::string line = prefix + context.label();
  logNote(line);
  text += "\n" + line;
  for (Context* sub = context.oldest_; sub; sub = sub->newer_)
    text = getMsg(*sub, prefix + " ", std::move(text));
  return text;
}

// ---- the message bus

void Context::registerMsg(MessageName name, Fn<void(Context&, const Table&)> callback) {
  // Tells dispose() that there are handlers to remove when the context stops.
  hasMsg_ = true;
  // Error reports name the place where the callback was registered.
  Key atName = atName_, atAction = atAction_;
  // Held weakly, since the place may be gone by the time a message arrives; the note is then left
  // out.
  Weak<Context> place(at_ ? at_.get() : this);
  // `this` is captured as a plain pointer, which relies on dispose() removing the handlers by
  // target when the context stops.
  waitForMessage(this, name, [this, place, atName, atAction, callback](const Table& message) {
    if (Context* c = place.get()) ContextFlow::note(*c, c->at_.get(), atName, atAction);
    ContextFlow::pcall(this, [callback, message](Context& c, const TabInput&) {
      callback(c, message);
    }).run();
  });
}

void Context::registerMsgs(const std::vector<MessageName>& names,
                           const Fn<void(Context&, const Table&)>& callback) {
  for (MessageName name : names) registerMsg(name, callback);
}

void ContextFlow::dispose(Context& c) {
  if (c.hasMsg_) VornDRemoveMessageByTarget(&c);
}
