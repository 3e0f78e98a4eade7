/*
 * Answers line-based requests over TCP from within the game's frames, without a thread. Each frame
 * `step` accepts at most one connection, then `serve` reads what has arrived, passes whole lines
 * to `answer` and sends what the socket takes. All sockets are non-blocking, so a slow client
 * can't stall a frame; unfinished requests and unsent answers wait in their connection.
 */
#include "engine/devices/automationServer.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>

#include "engine/scene/hiddenMask.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"
#include "engine/system/json.h"
#include "engine/text/text.h"

namespace {

constexpr std::size_t kLongestRequest = 4096;

void dontWait(int socket) { fcntl(socket, F_SETFL, fcntl(socket, F_GETFL) | O_NONBLOCK); }

// Searches depth first and returns the first text that isn't empty, so a button yields its label's
// text. A Text node answers for itself, without a look at its children.
std::string textOf(const Node& node) {
  if (auto* label = dynamic_cast<const Text*>(&node)) return label->text();
  for (const Ref<Node>& child : node.children())
    if (std::string text = textOf(*child); !text.empty()) return text;
  return {};
}

void collect(const Node& node, Table& found) {
  // Leaves out the whole subtree, not just this node.
  if (isHidden(node)) return;
  if (node.nameKey()) {
    Rect box = node.worldBox();
    found.push(Table{{"name", node.name()},
                     {"kind", node.kind()},
                     {"text", textOf(node)},
                     {"box", Table::list({box.x, box.y, box.width, box.height})}});
  }
  for (const Ref<Node>& child : node.children()) collect(*child, found);
}

// Finds the visible node with that name. If there are several, finds the one drawn last, since a
// player would press that one.
Node* shown(Node& node, Key name) {
  if (isHidden(node)) return nullptr;
  const std::vector<Ref<Node>>& children = node.children();
  for (std::size_t i = children.size(); i-- > 0;)
    if (Node* found = shown(*children[i], name)) return found;
  return node.nameKey() == name ? &node : nullptr;
}

bool tap(Node& scene, std::string_view name) {
  constexpr int kFinger = 99;
  // An empty key must not reach `shown`: it would match nodes that have no name.
  Key key = Key::known(name);
  Node* node = key ? shown(scene, key) : nullptr;
  if (!node) return false;
  Rect box = node->worldBox();
  Point middle{box.x + box.width / 2, box.y + box.height / 2};
  TouchDispatcher::get().began(kFinger, middle);
  TouchDispatcher::get().ended(kFinger, middle);
  return true;
}

}  // namespace

AutomationServer& AutomationServer::get() {
  // Never destroyed, so the `this` held by the stage's step stays valid until the program ends.
  static auto* server = new AutomationServer;
  return *server;
}

bool AutomationServer::start(int port) {
  if (port_) return true;
  listener_ = ::socket(AF_INET, SOCK_STREAM, 0);
  int isOn = 1;
  setsockopt(listener_, SOL_SOCKET, SO_REUSEADDR, &isOn, sizeof isOn);
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_port = htons(std::uint16_t(port));
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  auto* where = reinterpret_cast<sockaddr*>(&address);
  socklen_t size = sizeof address;
  // `getsockname` writes the real port into `address`, which is how port 0 turns into the one the
  // system picked.
  if (bind(listener_, where, size) != 0 || listen(listener_, 4) != 0 ||
      getsockname(listener_, where, &size) != 0) {
    stop();
    return false;
  }
  dontWait(listener_);
  port_ = ntohs(address.sin_port);
  // The step stays registered after `stop` and idles while `port_` is 0, so a restart must not add
  // a second one.
  if (!isStepping_) Stage::get().addStep([this](double) { step(); });
  isStepping_ = true;
  return true;
}

void AutomationServer::stop() {
  for (const Connection& connection : connections_) close(connection.socket);
  connections_.clear();
  if (listener_ >= 0) close(listener_);
  listener_ = -1;
  port_ = 0;
}

void AutomationServer::step() {
  if (!port_) return;
  accept();
  // Erasing moves the next connection to index i, so i advances only past those that are kept.
  for (std::size_t i = 0; i < connections_.size();) {
    if (serve(connections_[i])) {
      ++i;
      continue;
    }
    close(connections_[i].socket);
    connections_.erase(connections_.begin() + long(i));
  }
}

void AutomationServer::accept() {
  int socket = ::accept(listener_, nullptr, nullptr);
  if (socket < 0) return;
  dontWait(socket);
  connections_.push_back({.socket = socket});
}

bool AutomationServer::serve(Connection& connection) {
  char bytes[1024];
  ssize_t count = recv(connection.socket, bytes, sizeof bytes, 0);
  // 0 means that the client has closed its side; EAGAIN only that nothing has arrived yet.
  if (count == 0 || (count < 0 && errno != EAGAIN && errno != EWOULDBLOCK)) return false;
  if (count > 0) connection.received.append(bytes, std::size_t(count));
  // Counts everything buffered before it is split: 4000 bytes of an unfinished line plus 200 new
  // ones end the connection.
  if (connection.received.size() > kLongestRequest) return false;
  // Requests may arrive in pieces: "nodes\nta" answers the first and keeps "ta" until its rest
  // comes.
  for (std::size_t end; (end = connection.received.find('\n')) != std::string::npos;) {
    connection.unsent += answer(connection.received.substr(0, end)) + "\n";
    connection.received.erase(0, end + 1);
  }
  if (connection.unsent.empty()) return true;
  count = send(connection.socket, connection.unsent.data(), connection.unsent.size(), MSG_NOSIGNAL);
  // A send can be partial; what remains goes out in later frames, ahead of newer answers.
  if (count > 0) connection.unsent.erase(0, std::size_t(count));
  return count > 0 || errno == EAGAIN || errno == EWOULDBLOCK;
}

std::string AutomationServer::answer(std::string_view request) {
  Node* scene = Stage::get().scene();
  if (request.ends_with('\r')) request.remove_suffix(1);
  if (!scene) return "null";
  if (request == "nodes") {
    Table found;
    collect(*scene, found);
    return json::write(found);
  }
  constexpr std::string_view kTap = "tap ";
  // An unknown request gives false, just like a tap on a missing node.
  return json::write(request.starts_with(kTap) && tap(*scene, request.substr(kTap.size())));
}
