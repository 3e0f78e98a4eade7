/*
 * Turns a short expression such as "|a, b| a + b" into a callable function. Compiler parses the
 * text by the binding strength of its operators and emits steps in postfix order, which evaluate
 * then runs on a stack of values with the help of single and both. Parsing happens once, when
 * compile builds the function, so errors of syntax surface there, while operands of a wrong kind
 * raise an error only in a call. lambdaMemorize keeps compiled functions by their text.
 */
#include <cmath>
#include <memory>

#include "app/common/strings/ascii.h"
#include "app/common/strings/quotedText.h"
#include "app/common/strings/utilText.h"
#include "app/common/tables/utilValues.h"
#include "engine/base/error.h"

// An expression is compiled into steps for a stack machine, so that a long one needs no deeper
// calls than a short one.
namespace {

enum class Code {
  Constant,  // pushes a value
  Param,
  Index,  // this code and those below pop one or two values and push one
  Not,
  Negate,
  Length,
  Less,
  Greater,
  LessEqual,
  GreaterEqual,
  Unequal,
  Equal,
  Join,
  Add,
  Subtract,
  Multiply,
  Divide,
  Modulo,
  Power,
  Or,  // if the value decides the result, keeps it and jumps to `place`; else drops it
  And,
};

// For Param, place is the position of the argument; for Or and And it is the index of the step to
// continue with.
struct Step {
  Code code;
  std::size_t place = 0;
  Value constant = {};
};

struct Operator {
  std::string_view text;
  Code code;
  // An operator is taken if left exceeds the current limit, and right becomes the limit for its
  // right-hand side. Equal numbers group to the left: in "a - b - c" the second "-" has 6, which
  // does not exceed 6, so a - b is finished first. A smaller right number, as for ".." and "^",
  // groups to the right.
  int left, right;  // how tightly the operator binds on each side
};
// The first match wins, so "<=" and ">=" must stand before "<" and ">"; otherwise "a <= b" would
// be read as "<" followed by a stray "=".
constexpr Operator kOperators[] = {
    {"or", Code::Or, 1, 1},           {"and", Code::And, 2, 2},    {"<=", Code::LessEqual, 3, 3},
    {">=", Code::GreaterEqual, 3, 3}, {"~=", Code::Unequal, 3, 3}, {"==", Code::Equal, 3, 3},
    {"<", Code::Less, 3, 3},          {">", Code::Greater, 3, 3},  {"..", Code::Join, 5, 4},
    {"+", Code::Add, 6, 6},           {"-", Code::Subtract, 6, 6}, {"*", Code::Multiply, 7, 7},
    {"/", Code::Divide, 7, 7},        {"%", Code::Modulo, 7, 7},   {"^", Code::Power, 10, 9},
};
// Lies between "*" and "^", so "-a * b" means (-a) * b, but "-a ^ b" means -(a ^ b).
constexpr int kUnary = 8;
constexpr int kDeepest = 200;  // levels of nested brackets, signs and right-hand sides

constexpr bool isNameByte(char c) { return ascii::isLetterOrDigit(c) || c == '_'; }
constexpr bool isWord(std::string_view text) { return !text.empty() && isNameByte(text[0]); }

class Compiler {
 public:
  Compiler(std::string_view text, const std::vector<std::string_view>& params)
      : rest_(text), params_(params) {}

  std::vector<Step> run() {
    expression(0);
    skipBlanks();
    if (!rest_.empty()) fail();
    return std::move(steps_);
  }

 private:
  [[noreturn]] void fail() const {
    throw Error("unexpected symbol near '" + std::string(rest_.substr(0, 20)) + "'");
  }

  void skipBlanks() {
    while (!rest_.empty() && ascii::isSpace(rest_[0])) rest_.remove_prefix(1);
  }

  std::string_view peekName() {
    skipBlanks();
    std::size_t length = 0;
    while (length < rest_.size() && isNameByte(rest_[length])) ++length;
    // A name can't start with a digit. An empty rest is treated like a digit, so that rest_[0] is
    // not read then.
    return ascii::isDigit(rest_.empty() ? '0' : rest_[0]) ? "" : rest_.substr(0, length);
  }

  // Consumes the symbol or word if it comes next.
  bool take(std::string_view text) {
    skipBlanks();
    // A word has to match the whole next name, so that "or" is not taken from the start of
    // "order"; a symbol only has to be a prefix.
    if (isWord(text) ? peekName() != text : !rest_.starts_with(text)) return false;
    rest_.remove_prefix(text.size());
    return true;
  }
  void need(std::string_view text) {
    if (!take(text)) fail();
  }

  void emit(Code code, Value constant = {}) { steps_.push_back({code, 0, std::move(constant)}); }

  // Parses one operand and then the operators that bind more tightly than limit; 0 admits all of
  // them. For "1 + 2 * 3" the call for the right-hand side of "+" has limit 6 and takes "*" with
  // its 7, so the steps are 1, 2, 3, Multiply, Add.
  void expression(int limit) {
    // Parsing does recurse, unlike evaluation, so the depth is bounded here.
    if (++depth_ > kDeepest) throw Error("the expression is nested too deeply");
    if (take("not")) {
      expression(kUnary);
      emit(Code::Not);
    } else if (take("-")) {
      expression(kUnary);
      emit(Code::Negate);
    } else if (take("#")) {
      expression(kUnary);
      emit(Code::Length);
    } else {
      operand();
    }
    while (const Operator* next = takeOperator(limit)) {
      std::size_t at = steps_.size();
      bool isChoice = next->code == Code::Or || next->code == Code::And;
      // The step of a choice goes before its right-hand side, which it must be able to skip. Its
      // target is known only once that side has been emitted, and is filled in through an index
      // because steps_ may have been reallocated meanwhile.
      if (isChoice) emit(next->code);
      expression(next->right);
      if (isChoice) {
        steps_[at].place = steps_.size();
      } else {
        emit(next->code);
      }
    }
    --depth_;
  }

  const Operator* takeOperator(int limit) {
    for (const Operator& o : kOperators) {
      std::string_view before = rest_;
      if (!take(o.text)) continue;
      if (o.left > limit) return &o;
      // The operator binds too weakly for this call, so it is put back for an outer one to take.
      rest_ = before;
      return nullptr;
    }
    return nullptr;
  }

  void operand() {
    skipBlanks();
    if (rest_.empty()) fail();
    char c = rest_[0];
    if (take("(")) {
      expression(0);
      need(")");
    } else if (c == '"' || c == '\'') {
      std::optional<std::string> text = readQuoted(rest_);
      if (!text) fail();
      emit(Code::Constant, *text);
    } else if (ascii::isDigit(c) || c == '.') {
      emit(Code::Constant, number());
    } else {
      name();
    }
    // Handles a chain of accesses from left to right: "a.b[1]" pushes a and "b", indexes, then
    // pushes 1 and indexes the result.
    for (;;) {
      if (take("[")) {
        expression(0);
        need("]");
      } else if (!rest_.starts_with("..") && take(".")) {
        std::string_view field = peekName();
        if (field.empty()) fail();
        rest_.remove_prefix(field.size());
        emit(Code::Constant, field);
      } else {
        return;
      }
      emit(Code::Index);
    }
  }

  Value number() {
    std::size_t length = 0;
    // A sign belongs to the number only after an exponent letter, so "1e-5" is one number but
    // "1-5" stops after the 1. The first character is a digit or a point, so the look back never
    // happens at position 0.
    while (length < rest_.size() &&
           (isNameByte(rest_[length]) || rest_[length] == '.' ||
            ((rest_[length] == '-' || rest_[length] == '+') && (rest_[length - 1] | 32) == 'e'))) {
      ++length;
    }
    std::optional<double> value = parseNumber(rest_.substr(0, length));
    if (!value) fail();
    rest_.remove_prefix(length);
    return *value;
  }

  void name() {
    std::string_view name = peekName();
    if (name == "true" || name == "false") {
      emit(Code::Constant, name == "true");
    } else if (name == "nil") {
      emit(Code::Constant);
    } else {
      std::size_t param = params_.size();
      // Of two parameters with the same name, the last counts.
      while (param > 0 && params_[param - 1] != name) --param;
      // An unexpected symbol ends up here too, since it gives an empty name, which no parameter
      // can have.
      if (param == 0) fail();
      emit(Code::Param);
      steps_.back().place = param - 1;
    }
    rest_.remove_prefix(name.size());
  }

  std::string_view rest_;
  // The steps refer to parameters by position, so this list has to live only as long as the
  // compiler.
  const std::vector<std::string_view>& params_;
  std::vector<Step> steps_;
  int depth_ = 0;
};

[[noreturn]] void refuse(const char* what, const Value& value) {
  throw Error("attempt to " + std::string(what) + " " + tostring(value));
}

// A text that reads as a number counts as one, so "2" + 1 is 3. Other kinds raise an error.
double numberOf(const Value& value) {
  std::optional<double> number = value.isText()     ? parseNumber(value.view())
                                 : value.isNumber() ? std::optional(value.num())
                                                    : std::nullopt;
  if (!number) refuse("compute with", value);
  return *number;
}

bool isLess(const Value& a, const Value& b) {
  if (a.isNumber() && b.isNumber()) return a.num() < b.num();
  if (a.isText() && b.isText()) return a.view() < b.view();
  refuse("compare", a.isNumber() ? b : a);
}

std::string joinedText(const Value& a, const Value& b) {
  for (const Value* v : {&a, &b})
    if (!v->isText() && !v->isNumber()) refuse("join", *v);
  return a.text() + b.text();
}

Value single(Code code, const Value& a) {
  if (code == Code::Not) return !a.isTrue();
  if (code == Code::Negate) return -numberOf(a);
  if (a.isText()) return a.view().size();
  if (!a.isTable()) refuse("get the length of", a);
  return a.table().size();
}

Value both(Code code, const Value& a, const Value& b) {
  switch (code) {
    case Code::Index:
      if (!a.isTable()) refuse("index", a);
      return b.isText() ? a.table()[b.view()] : a[Key::of(b)];
    case Code::Less:
      return isLess(a, b);
    case Code::Greater:
      return isLess(b, a);
    // isLess comes first, so operands that can't be ordered raise an error here, although "=="
    // takes them without a check.
    case Code::LessEqual:
      return isLess(a, b) || a == b;
    case Code::GreaterEqual:
      return isLess(b, a) || a == b;
    case Code::Unequal:
      return !(a == b);
    case Code::Equal:
      return a == b;
    case Code::Join:
      return joinedText(a, b);
    case Code::Add:
      return numberOf(a) + numberOf(b);
    case Code::Subtract:
      return numberOf(a) - numberOf(b);
    case Code::Multiply:
      return numberOf(a) * numberOf(b);
    case Code::Divide:
      return numberOf(a) / numberOf(b);
    case Code::Modulo:
      // Rounding the quotient down gives the result the sign of the divisor: -1 % 3 is -1 - (-1) *
      // 3 = 2.
      return numberOf(a) - std::floor(numberOf(a) / numberOf(b)) * numberOf(b);
    // Only Power gets here; evaluate handles the codes with one operand, the choices and the
    // pushes without this function.
    default:
      return std::pow(numberOf(a), numberOf(b));
  }
}

// Relies on the compiler's order of steps: each operator finds its operands on the stack, and
// exactly one value is left at the end.
Value evaluate(const std::vector<Step>& steps, const Args& args) {
  std::vector<Value> stack;
  for (std::size_t at = 0; at < steps.size(); ++at) {
    const Step& step = steps[at];
    if (step.code == Code::Constant) {
      stack.push_back(step.constant);
    } else if (step.code == Code::Param) {
      stack.push_back(args[step.place]);
    } else if (step.code == Code::Or || step.code == Code::And) {
      // The deciding operand itself is the result, not a bool: "nil or 5" drops nil and gives 5,
      // while "nil and 5" keeps nil and skips the 5.
      if (stack.back().isTrue() == (step.code == Code::Or)) {
        // One less than the target, because the loop adds one before the next step.
        at = step.place - 1;
      } else {
        stack.pop_back();
      }
    } else if (step.code == Code::Not || step.code == Code::Negate || step.code == Code::Length) {
      stack.back() = single(step.code, stack.back());
    } else {
      Value right = std::move(stack.back());
      stack.pop_back();
      stack.back() = both(step.code, stack.back(), right);
    }
  }
  return stack.back();
}

Function compile(std::string_view expression, const std::vector<std::string_view>& params) {
  return [steps = Compiler(expression, params).run()](const Args& args) {
    return evaluate(steps, args);
  };
}

// The names in a list of parameters such as "a, b".
std::vector<std::string_view> namesOf(std::string_view list) {
  std::vector<std::string_view> names;
  if (ascii::trimmed(list).empty()) return names;
  // The bound includes the end of the list, so that the empty name after a trailing comma, as in
  // "a,", is seen and refused.
  for (std::size_t from = 0; from <= list.size();) {
    std::size_t comma = std::min(list.find(',', from), list.size());
    std::string_view name = ascii::trimmed(list.substr(from, comma - from));
    bool isName = !name.empty() && !ascii::isDigit(name[0]);
    for (char c : name) isName = isName && isNameByte(c);
    if (!isName) throw Error("'" + std::string(name) + "' is no name of a parameter");
    names.push_back(name);
    from = comma + 1;
  }
  return names;
}

}  // namespace

Function util::lambda(std::string_view f) {
  // An underscore anywhere in the text selects the form with the single parameter "_", so the
  // names in a "|a, b|" list can't contain one.
  if (f.find('_') != f.npos) return compile(f, {"_"});
  if (!f.starts_with('|')) throw Error("not a string lambda");
  std::size_t bar = f.find('|', 1);
  // The body must not be empty, but the list may be: "||5" compiles to a function without
  // parameters.
  if (bar == f.npos || bar + 1 == f.size()) throw Error("bad string lambda");
  return compile(f.substr(bar + 1), namesOf(f.substr(1, bar - 1)));
}

const util::Memory& util::lambdaMemorize() {
  // A text that fails to compile throws before anything is stored, so it is compiled again at the
  // next request.
  static const auto* memory =
      new Memory([](const Args& args) { return Value(lambda(args[0].view())); });
  return *memory;
}

void util::clearLambdaMemorize() { lambdaMemorize().clear(); }
