/*
 * Keeps linked lists of view classes, operations and samples, which registration objects fill by
 * putting themselves at the head. assembleView looks a class up by name, gets its base or its
 * overlay, makes a node, adds the view to it and runs the construction steps in order. Calls by
 * name walk the operations until one fits both the name and the view's type. The class map is
 * built only once, so nothing may look up a class until all of them have registered.
 */
#include "engine/scene/view.h"

#include <algorithm>
#include <unordered_map>

#include "engine/base/log.h"
#include "engine/layout/layout.h"
#include "engine/system/absent.h"

namespace {

// The heads are null before any constructor runs, so registrations in other files can link
// themselves in whatever the order of static initialization.
ViewClass* firstClass = nullptr;
ViewOperation* firstOperation = nullptr;
ViewSample* firstSample = nullptr;
bool (*overlayTest)() = nullptr;

struct Editions {
  const ViewClass* base = nullptr;
  const ViewClass* overlay = nullptr;
};

// Built on first use, when every class has registered itself.
const std::unordered_map<std::string_view, Editions>& classes() {
  static const auto* all = [] {
    auto* map = new std::unordered_map<std::string_view, Editions>;
    for (const ViewClass* c = firstClass; c; c = c->next) {
      // The list runs from newest to oldest, so of two registrations with the same name and
      // edition the earliest stays.
      Editions& e = (*map)[c->name];
      (c->isOverlay ? e.overlay : e.base) = c;
    }
    return map;
  }();
  return *all;
}

}  // namespace

const ViewOptions View::kNoOptions;

ViewClass::ViewClass(const char* name, const char* file, bool isOverlay, Create create,
                     ViewOptions options)
    : name(name),
      file(file),
      isOverlay(isOverlay),
      create(create),
      options(options),
      next(firstClass) {
  firstClass = this;
}

const ViewClass* ViewClass::find(std::string_view name) {
  auto found = classes().find(name);
  if (found == classes().end()) return nullptr;
  const Editions& e = found->second;
  // A name that has only an overlay gives null while the test is unset or false.
  return e.overlay && overlayTest && overlayTest() ? e.overlay : e.base;
}

std::vector<std::string> ViewClass::names() {
  std::vector<std::string> all;
  for (auto& [name, editions] : classes()) all.emplace_back(name);
  std::sort(all.begin(), all.end());
  return all;
}

bool ViewClass::isIn(std::string_view folder) const {
  // The slashes demand a whole folder name: "bag" fits "/bag/x.cpp" but not "/oldbag/x.cpp".
  return std::string_view(file).find("/" + std::string(folder) + "/") != std::string_view::npos;
}

void setViewOverlayTest(bool (*test)()) { overlayTest = test; }

std::string_view viewClassName(ViewClass::Create create) {
  // An overlay has a create function of its own but shares its base's name, so the base's function
  // leads to a name that find can resolve to either.
  for (const ViewClass* c = firstClass; c; c = c->next)
    if (c->create == create) return c->name;
  return {};
}

Handle<View> assembleView(std::string_view name, ViewClass::Create fallback,
                          const ViewTarget& target, const Args& params) {
  const ViewClass* known = ViewClass::find(name);
  if (!known) reportMiss(name);
  Ref<View> view(known ? known->create() : fallback());
  view->className_ = Key(name);
  if (known) {
    // Must be set before makeNode, which takes the layout's name from the options.
    view->options_ = &known->options;
    // An overlay registered without a layout or height of its own has the options of its base.
    if (known->isOverlay && classes().at(name).base && !known->options.layout &&
        !known->options.height)
      view->options_ = &classes().at(name).base->options;
  }
  Ref<Node> node = known ? view->makeNode(target) : make<Node>();
  if (!node) node = make<Node>();
  node->addView(view);
  if (known) {
    view->construct();
    view->ctor(params);
    view->constructed();
    // On a node that is already on the stage, onEnter runs here, after all three construction
    // steps.
    if (node->isOnStage()) view->onEnter();
  }
  return Handle<View>(view.get(), known != nullptr);
}

Ref<Node> View::makeNode(const ViewTarget& target) {
  if (target.node) return target.node;
  if (!target.layout.empty()) return loadLayout(target.layout);
  return loadLayout(options().layout ? options().layout : className());
}

Value View::call(std::string_view operation, const Args& args) {
  Value result;
  // Several classes may register the same operation name: run returns false for a view of another
  // type, and the search goes on.
  for (const ViewOperation* o = firstOperation; o; o = o->next)
    if (operation == o->name && o->run(*this, &args, &result)) return result;
  // An absent class has no operations at all, so a missing one is only reported for a class that
  // exists.
  if (ViewClass::find(classKey().name())) reportMiss(className() + "." + std::string(operation));
  return {};
}

bool View::has(std::string_view operation) const {
  // With null args, run stops after testing the view's type, so the operation itself isn't called.
  for (const ViewOperation* o = firstOperation; o; o = o->next)
    if (operation == o->name && o->run(const_cast<View&>(*this), nullptr, nullptr)) return true;
  return false;
}

ViewOperation::ViewOperation(const char* name, Run run)
    : name(name), run(run), next(firstOperation) {
  firstOperation = this;
}

ViewSample::ViewSample(const char* className, Args (*args)(), const char* phase)
    : className(className), phase(phase), args(args), next(firstSample) {
  firstSample = this;
}

const ViewSample* ViewSample::find(std::string_view name) {
  for (const ViewSample* s = firstSample; s; s = s->next)
    if (name == s->name()) return s;
  return nullptr;
}

std::vector<std::string> ViewSample::names() {
  std::vector<std::string> all;
  for (const ViewSample* s = firstSample; s; s = s->next) all.push_back(s->name());
  std::sort(all.begin(), all.end());
  return all;
}

std::string ViewSample::name() const {
  return *phase ? std::string(className) + "/" + phase : className;
}

Ref<Node> findChild(const View& view, const char* name, bool (*isFitting)(Node*),
                    Ref<Node> (*replacement)()) {
  Node* found = view.node().find(name);
  // The node may be null here, so isFitting has to accept null; the dynamic_cast in Child then
  // gives false.
  if (isFitting(found)) return found;
  if (!replacement) return nullptr;
  logError(view.className() + ": the layout has no \"" + name + "\"" +
           (found ? std::string(" of that kind, but a ") + found->kind() : std::string()));
  return replacement();
}
