/*
 * Drives the automation server in two ways: by handing command lines straight to answer(), and
 * through a real socket. On the socket the test is client and server loop in one thread, since the
 * server gets its turn in step().
 */
#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/devices/automationServer.h"
#include "engine/system/json.h"
#include "engine/text/text.h"
#include "stageFixture.h"

class AutomationServerTest : public StageFixture {};

TEST_F(AutomationServerTest, ShowsAndPressesWhatIsOnTheScreen) {
  int taps = 0;
  Node* button = scene_->add(make<Node>("Button_ok"));
  button->setSize(50, 20);
  button->onClick([&] { ++taps; });
  button->add(make<Text>())->setText("Go");
  Node* hidden = scene_->add(make<Node>("Button_no"));
  hidden->setVisible(false);
  // A tap answers whether it found something to press, so the invisible button gives "false" and
  // leaves the count alone.
  EXPECT_EQ(AutomationServer::answer("tap Button_ok"), "true");
  EXPECT_EQ(AutomationServer::answer("tap Button_no"), "false");
  EXPECT_EQ(AutomationServer::answer("quit"), "false");
  EXPECT_EQ(taps, 1);
  Value nodes = json::parse(AutomationServer::answer("nodes"));
  ASSERT_EQ(nodes.table().size(), 2);
  EXPECT_EQ(nodes[2]["text"], "Go");
}

TEST_F(AutomationServerTest, AnswersOnTheLoopbackAddress) {
  AutomationServer& server = AutomationServer::get();
  // Port 0 lets the system pick a free one, which port() then tells.
  ASSERT_TRUE(server.start(0));
  int client = ::socket(AF_INET, SOCK_STREAM, 0);
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_port = htons(std::uint16_t(server.port()));
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  ASSERT_EQ(connect(client, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
  // The command comes in two pieces with frames between them; it may be carried out only when its
  // line end has arrived.
  ASSERT_EQ(send(client, "tap no", 6, 0), 6);
  step(0.1);
  ASSERT_EQ(send(client, "body\r\n", 6, 0), 6);
  char bytes[16];
  ssize_t count = -1;
  for (int i = 0; i < 100 && count < 0; ++i) {
    step(1 / 60.0);
    // A blocking recv would stop the very frames that produce the answer.
    count = recv(client, bytes, sizeof bytes, MSG_DONTWAIT);
    if (count < 0) usleep(1000);
  }
  EXPECT_EQ(std::string(bytes, std::size_t(std::max<ssize_t>(count, 0))), "false\n");
  close(client);
  server.stop();
}
