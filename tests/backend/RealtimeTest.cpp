/*
 * Runs a client against a GameServer over loopback sockets and compares the events it reports,
 * noted as short texts, with the expected order. A test asks for something, lets time pass with
 * Advance or Frames so that both ends can work, then empties the list with Take. The later tests
 * also open plain sockets, to crowd or flood the server or to send broken bytes to either end.
 */
#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <unistd.h>

#include "backend/GameServer.h"
#include "backend/web/ServerKey.h"
#include "engine/net/Base64.h"
#include "engine/realtime/FrameSocket.h"
#include "engine/realtime/RealtimeClient.h"
#include "tests/support/EngineTest.h"

namespace {

using namespace std::string_literals;

// Accepts whatever certificate it is shown, which gets the encryption test past the check that
// fails its first attempt.
struct AnyCertificate : CertificateHandler {
  bool ValidateCertificate(std::string_view) const override { return true; }
};

// A client whose events are noted as texts, "Login" or "RoomJoin lobby". What the features push after a login
// is left out.
struct TestClient {
  RealtimeClient client;
  std::vector<std::string> events;
  // Declared last and so destroyed first: what is bound to it can end while the list and the
  // client that the callbacks use still exist.
  Lifetime lifetime;

  explicit TestClient(Runtime& runtime) : client(runtime) {
    // Log messages are noted as events too, so lesser ones would turn up in the expected lists.
    client.logLevel = RealtimeClient::Warn;
    // The client hands on its events from ProcessEvents, so a test has to let frames run before it
    // looks at the list.
    runtime.On(FrameStep::Fixed, lifetime, [this] { client.ProcessEvents(); });
    Note(RealtimeEvent::Connection, "Connection");
    Note(RealtimeEvent::ConnectionLost, "ConnectionLost");
    Note(RealtimeEvent::CryptoInit, "CryptoInit");
    Note(RealtimeEvent::Login, "Login");
    Note(RealtimeEvent::LoginError, "LoginError");
    Note(RealtimeEvent::ExtensionResponse, "Response");
    Note(RealtimeEvent::RoomJoin, "RoomJoin");
    Note(RealtimeEvent::RoomJoinError, "RoomJoinError");
    Note(RealtimeEvent::UserExitRoom, "UserExitRoom");
    Note(RealtimeEvent::LogMessage, "Log");
  }

  // Writes an event as its name followed by those parameters it carries, in a fixed order:
  // success, command, room, user. Somebody else leaving room "one" becomes "UserExitRoom one
  // other", a failed connection "Connection no". The name is copied into the callback, which
  // outlives the argument.
  void Note(RealtimeEvent event, const std::string& name) {
    client.events.AddSubscriber(lifetime, event, [this, name](const ValueDictionary& parameters) {
      std::string text = name;
      if (auto success = parameters.Get("success").If<bool>()) text += *success ? " yes" : " no";
      if (auto command = parameters.Get("cmd").If<std::string>()) text += " " + *command;
      if (auto room = parameters.Get("room").If<std::shared_ptr<RealtimeRoom>>()) text += " " + room->name;
      if (auto user = parameters.Get("user").If<std::shared_ptr<RealtimeUser>>())
        text += user->isMe ? " me" : " other";
      // A dot in the text marks a command of the features, such as Server.Message, so a test's own
      // commands need names without one. OnlyFriendly has no dot and is named separately.
      const bool isFeatures = name == "Response" && text.find('.') != text.npos;
      if (!isFeatures && text != "Response OnlyFriendly") events.push_back(text);
    });
  }

  // Leaves the list empty, so each check sees just what has come since the one before.
  std::vector<std::string> Take() { return std::exchange(events, {}); }
};

using Events = std::vector<std::string>;
using namespace Backend;

class RealtimeTest : public EngineTest {
 protected:
  GameServer server{runtime};
  TestClient ann{runtime};
  // Members are initialized in the order of their declaration, so the server must stand above the
  // player it creates.
  Player player = server.players.Create();

  RealtimeSettings Settings() { return {"127.0.0.1", server.RealtimePort()}; }

  // The login has to wait until the connection stands, hence the time between the two. Taking the
  // events here lets a test's own checks begin after the login. An assertion that fails in here
  // ends this function, not the test that called it.
  void LogIn(TestClient& who, const Player& as) {
    who.client.Connect(Settings());
    Advance(0.2);
    who.client.Login(as.uid, as.Password(), "Game", {{"locale", "en"}});
    Advance(0.2);
    ASSERT_EQ(who.Take(), (Events{"Connection yes", "Login"}));
  }
};

TEST_F(RealtimeTest, FromTheConnectionToATypedMessage) {
  server.rooms.Open("lobby");
  ValueDictionary asked;
  server.On("Typed", [&](Backend::Call& call) {
    asked = call.request;
    EXPECT_EQ(call.player, player);
    call.Answer({{"ok", true}, {"slots", std::vector<int>{3, 4}}});
  });
  ValueDictionary answered;
  // Works beside the subscriber from Note, which keeps the command's name but not its parameters.
  // Each response overwrites the one before, so the last one is compared.
  ann.client.events.AddSubscriber(
      ann.lifetime, RealtimeEvent::ExtensionResponse,
      [&](const ValueDictionary& event) { answered = event.At("params").As<ValueDictionary>(); });

  // The mode is empty before there is a connection, then "socket", or "http" when the tunnel is
  // used.
  EXPECT_EQ(ann.client.ConnectionMode(), "");
  LogIn(ann, player);
  EXPECT_EQ(ann.client.ConnectionMode(), "socket");
  ann.client.JoinRoom("lobby");
  // Sent without waiting for the room, so the events also show that the order is kept. 1.5 has an
  // exact binary form, so no rounding can disturb the comparison.
  ann.client.Send("Typed", {{"name", "Ü"}, {"value", 1.5f}});
  Advance(0.2);
  EXPECT_EQ(ann.Take(), (Events{"RoomJoin lobby", "Response Typed"}));
  EXPECT_EQ(asked, (ValueDictionary{{"name", "Ü"}, {"value", 1.5f}}));
  EXPECT_EQ(answered, (ValueDictionary{{"ok", true}, {"slots", std::vector<int>{3, 4}}}));
}

TEST_F(RealtimeTest, EncryptedAndCompressed) {
  server.realtime.compressFrom = 0;
  // Takes the place of the fixture's server in this test and, unlike that one, is given the data
  // folder.
  GameServer secure(runtime, {data});
  // With the threshold at 0 no message is too short to be compressed.
  secure.realtime.compressFrom = 0;
  secure.On("Echo", [](Backend::Call& call) { call.Answer(call.request); });
  // The fixture's player belongs to the other server, so the login needs one created here.
  player = secure.players.Create();
  RealtimeSettings settings{"127.0.0.1", secure.RealtimePort()};
  settings.httpsPort = secure.SecurePort();

  ann.client.Connect(settings);
  Advance(0.2);
  ann.client.InitCrypto();
  Advance(0.2);
  EXPECT_EQ(ann.Take(), (Events{"Connection yes", "CryptoInit no"})) << "the certificate isn't trusted";

  // The certificate handler is part of the settings, so it takes a new connection to bring it in.
  // The client's own Disconnect leaves no event: the next list begins with the new connection.
  ann.client.Disconnect();
  settings.certificateHandler = std::make_shared<AnyCertificate>();
  ann.client.Connect(settings);
  Advance(0.2);
  ann.client.InitCrypto();
  Advance(0.2);
  // Asking again on an encrypted connection must succeed as well and leave it usable for the login
  // and the echo.
  ann.client.InitCrypto();
  Advance(0.2);
  ann.client.Login(player.uid, player.Password(), "Game", {});
  ann.client.Send("Echo", {{"text", std::string(5000, 'x')}});
  Advance(0.2);
  EXPECT_EQ(ann.Take(),
            (Events{"Connection yes", "CryptoInit yes", "CryptoInit yes", "Login", "Response Echo"}));
}

TEST_F(RealtimeTest, RefusalsAndTheNextTry) {
  ann.client.Connect(Settings());
  Advance(0.2);
  ann.client.Login(player.uid, "wrong", "Game", {});
  Advance(0.2);
  EXPECT_EQ(ann.Take(), (Events{"Connection yes", "LoginError"}));

  // The app tries again. The connection is still open, so the client says so and logs in again.
  server.interventions.Next("login", {.error = "banned"});
  // The intervention holds for one login: the first round gets its error, the second the ordinary
  // answer.
  for (auto& outcome : {"LoginError"s, "Login"s}) {
    ann.client.Connect(Settings());
    Advance(0.2);
    ann.client.Login(player.uid, player.Password(), "Game", {});
    Advance(0.2);
    EXPECT_EQ(ann.Take(), (Events{"Connection yes", outcome}));
  }
  // Once the client is logged in, another Connect brings no event and the session stays, so the
  // join goes out on it. The room was never opened, hence the error.
  ann.client.Connect(Settings());
  ann.client.JoinRoom("nowhere");
  Advance(0.2);
  EXPECT_EQ(ann.Take(), (Events{"RoomJoinError"}));
}

TEST_F(RealtimeTest, AnAttemptEndsByItself) {
  server.interventions.Next("handshake", {.delay = Intervention::UntilReleased});
  ann.client.Connect(Settings());
  Advance(4);
  // Asking again must not start the time anew: the attempt ends between 4 and 4.6 seconds after
  // the first Connect, though only 0.6 seconds after this one.
  ann.client.Connect(Settings());
  EXPECT_EQ(ann.Take(), Events{});
  Advance(0.6);
  EXPECT_EQ(ann.Take(), Events{"Connection no"});
  // The delay was meant for one handshake, so this attempt gets through.
  LogIn(ann, player);

  for (const RealtimeSettings& wrong : {RealtimeSettings{"127.0.0.1", 1}, RealtimeSettings{"", 1}}) {
    // A client that is logged in takes no notice of Connect, so the old connection has to go
    // first.
    ann.client.Disconnect();
    ann.client.Connect(wrong);
    Advance(0.2);
    EXPECT_EQ(ann.Take(), Events{"Connection no"});
  }
}

// Plays the server's end of the tunnel for networks that allow only web requests. It passes the frames on to the game's
// own port.
TEST_F(RealtimeTest, ThroughTheTunnel) {
  bool isTunnel = true;
  // The link to the game's port, opened by the first data that the client sends.
  std::unique_ptr<FrameSocket> game;
  // Requests have the form session|verb|body. "connect" hands out the session 7, "data" brings
  // frames in Base64, and "poll" fetches what the game has sent since. The prefix "7|data|" has
  // seven characters, so substr(7) is the body.
  const auto answer = [&](const std::string& asked) -> std::string {
    if (asked == "null|connect|null") return "connect|7";
    if (asked.starts_with("7|data|")) {
      std::string frame = FromBase64(asked.substr(7));
      if (game) return game->Send(std::move(frame)), "data|null";
      // The first frame goes along with the opening of the link; later ones take the Send above.
      game = std::make_unique<FrameSocket>(runtime, "127.0.0.1", server.RealtimePort(), std::move(frame));
      return "data|null";
    }
    EXPECT_EQ(asked, "7|poll|null");
    std::string frames;
    // Takes all that has arrived, so one poll can bring several frames joined together. Before the
    // first data there is no link, and the answer is "poll|null".
    while (const auto arrival = game ? game->Take() : std::nullopt) {
      // Passes on that the game's server has hung up, which the client has to report as
      // ConnectionLost.
      if (arrival->kind == FrameLink::Arrival::Closed) return "err01|null";
      frames += arrival->text;
    }
    return "poll|" + (frames.empty() ? "null" : ToBase64(frames)) + "\n";
  };
  server.web.On("/BlueBox/BlueBox.do", [&](const WebCall& call) {
    // With the tunnel off, the address still answers with status 200, so the client has to judge
    // by the text.
    return WebReply{200, isTunnel ? answer(call.form.Get("sfsHttp")) : "Welcome|home", "text/plain", {}};
  });
  // Three equal "Response Count" texts wouldn't show a changed order, but the numbers do.
  std::vector<int> asked;
  server.On("Count", [&](Backend::Call& call) {
    asked.push_back(call.request.At("number").As<int>());
    call.Answer();
  });

  // The direct port leads nowhere, which leaves the client the way over the web port.
  RealtimeSettings settings{"127.0.0.1", 1};
  settings.httpPort = server.WebPort();
  settings.tunnelActive = true;
  ann.client.Connect(settings);
  Advance(1);
  EXPECT_EQ(ann.client.ConnectionMode(), "http");
  ann.client.Login(player.uid, player.Password(), "Game", {});
  for (int number : {1, 2, 3}) ann.client.Send("Count", {{"number", number}});
  Advance(1);
  EXPECT_EQ(ann.Take(),
            (Events{"Connection yes", "Login", "Response Count", "Response Count", "Response Count"}));
  EXPECT_EQ(asked, (std::vector<int>{1, 2, 3}));
  server.realtime.DropAll();
  Advance(1);
  EXPECT_EQ(ann.Take(), Events{"ConnectionLost"});

  isTunnel = false;
  // First a web server that doesn't speak the tunnel's language, then a port where none is
  // expected. Both must end the attempt.
  for (const int port : {settings.httpPort, 1}) {
    settings.httpPort = port;
    ann.client.Connect(settings);
    Advance(0.2);
    EXPECT_EQ(ann.Take(), Events{"Connection no"}) << port;
  }
}

TEST_F(RealtimeTest, LossAndDisconnection) {
  LogIn(ann, player);
  // Sent right before the drop, and still it must reach the client ahead of the news of the loss.
  server.realtime.Find(player.uid)->Send("Push");
  server.realtime.DropAll();
  Advance(0.2);
  EXPECT_EQ(ann.Take(), (Events{"Response Push", "ConnectionLost"}));
  // Sending without a connection leaves a log message and doesn't throw.
  ann.client.Send("Anything", {});
  Advance(0.2);
  EXPECT_EQ(ann.Take(), Events{"Log"});

  LogIn(ann, player);
  server.realtime.Find(player.uid)->Send("Push");
  // One frame sets the push on its way. After Disconnect neither it nor the end of the connection
  // may be reported.
  Frames(1);
  ann.client.Disconnect();
  Advance(0.2);
  EXPECT_EQ(ann.Take(), Events{});
  EXPECT_FALSE(server.realtime.Find(player.uid));
}

TEST_F(RealtimeTest, RoomsAndTheirUsers) {
  server.rooms.Open("one");
  server.rooms.Open("two");
  TestClient bob(runtime);
  LogIn(ann, player);
  LogIn(bob, server.players.Create());
  for (auto* client : {&ann.client, &bob.client}) {
    client->JoinRoom("one");
    Advance(0.2);
  }
  bob.client.JoinRoom("two");  // leaves the first one
  Advance(0.2);
  EXPECT_EQ(ann.Take(), (Events{"RoomJoin one", "UserExitRoom one other"}));
  EXPECT_EQ(bob.Take(), (Events{"RoomJoin one", "UserExitRoom one me", "RoomJoin two"}));

  // The push is sent while Ann is still in the room, so it comes before her exit. Bob has moved to
  // the other room and gets neither.
  server.rooms.Push("one", "Push");
  ann.client.LeaveRoom(*ann.client.FindRoom("one"));
  Advance(0.2);
  EXPECT_EQ(ann.Take(), (Events{"Response Push", "UserExitRoom one me"}));
  EXPECT_EQ(bob.Take(), Events{});
  EXPECT_FALSE(ann.client.FindRoom("one"));
}

TEST_F(RealtimeTest, ASubscriberMayThrowOrEndTheClient) {
  LogIn(ann, player);
  // Throws at both pushes. Each must still be noted, so an exception may not cost the other
  // subscriber or the next event anything.
  ann.client.events.AddSubscriber(ann.lifetime, RealtimeEvent::ExtensionResponse,
                                  [] { throw std::runtime_error("oh"); });
  for (int i = 0; i < 2; ++i) server.realtime.Find(player.uid)->Send("Push");
  Advance(0.2);
  EXPECT_EQ(ann.Take(), (Events{"Response Push", "Response Push"}));
  EXPECT_TRUE(TakeLog("oh"));

  auto bob = std::make_unique<TestClient>(runtime);
  const Player other = server.players.Create();
  LogIn(*bob, other);
  int pushes = 0;
  // Bound to Ann's lifetime because the callback destroys Bob, and with him the client that is
  // just handing on this event. The second push must then come to nothing.
  bob->client.events.AddSubscriber(ann.lifetime, RealtimeEvent::ExtensionResponse, [&] {
    ++pushes;
    bob.reset();
  });
  for (int i = 0; i < 2; ++i) server.realtime.Find(other.uid)->Send("Push");
  Advance(0.2);
  EXPECT_EQ(pushes, 1);
}

// A plain socket of this machine: `port` of a server, or none to become one.
int OpenSocket(int& port) {
  int opened = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  sockaddr_in address{AF_INET, htons(static_cast<std::uint16_t>(port)), {htonl(INADDR_LOOPBACK)}, {}};
  auto* plain = reinterpret_cast<sockaddr*>(&address);
  socklen_t size = sizeof address;
  bool done =
      port ? connect(opened, plain, size) == 0 : bind(opened, plain, size) == 0 && listen(opened, 1) == 0;
  if (!done) throw std::runtime_error("no socket");
  // This reads the socket's own end. For a listening socket that is the free port which the system
  // chose for 0. For a connected one it is the client's port, so the server's number in `port` is
  // overwritten and has to be set again before the next call, as the loops below do.
  getsockname(opened, plain, &size);
  port = ntohs(address.sin_port);
  return opened;
}

std::string Compressed(const WireMessage& message) {
  Wire wire;
  wire.compressFrom = 0;
  return wire.Pack(message);
}

TEST_F(RealtimeTest, ClientsGetInAfterAShortageOfFilesAndInACrowd) {
  int port = server.RealtimePort();
#ifndef WITH_SANITIZERS  // they need file descriptors of their own
  // Made before the limit is lowered, since no new descriptor can be had afterwards.
  const int unlucky = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  const sockaddr_in address{AF_INET, htons(static_cast<std::uint16_t>(port)), {htonl(INADDR_LOOPBACK)}, {}};
  rlimit usual{};
  getrlimit(RLIMIT_NOFILE, &usual);
  // New descriptors must be below 3, and those numbers normally belong to the standard streams, so
  // accepting a connection fails while open files go on working. The hard limit stays as it is,
  // because an ordinary process couldn't raise it again.
  const rlimit scarce{3, usual.rlim_max};
  setrlimit(RLIMIT_NOFILE, &scarce);
  // The system completes the connection in the listening socket's queue, before the server accepts
  // it.
  EXPECT_EQ(connect(unlucky, reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
  // Real time rather than the test's own, so that the server can run into the shortage.
  std::this_thread::sleep_for(std::chrono::milliseconds(100));
  setrlimit(RLIMIT_NOFILE, &usual);
  close(unlucky);
#endif

  std::vector<int> crowd;
  const std::string hello = Wire().Pack({WireMessage::Handshake, {}});
  while (crowd.size() < 200) crowd.push_back(OpenSocket(port = server.RealtimePort()));
  for (const int client : crowd) ASSERT_GT(write(client, hello.data(), hello.size()), 0);
  for (const int client : crowd) {
    char answer;
    // Reads without blocking, because the answer needs the frames that this same thread runs. The
    // count bounds the wait for each client to 5000 rounds of at least a millisecond.
    for (int patience = 5000; recv(client, &answer, 1, MSG_DONTWAIT) <= 0; --patience) {
      ASSERT_TRUE(errno == EAGAIN && patience > 0);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      Frames();
    }
    close(client);
  }
}

TEST_F(RealtimeTest, AClientThatFloodsTheServerHoldsUpNobodyElse) {
  server.On("Slow", [&](Backend::Call& call) {
    // A hundred of these calls take 100 * 0.02 = 2 seconds of the test's time, too much to be
    // worked off in one go.
    time->Pass(0.02);
    call.Answer();
  });
  server.On("Quick", [](Backend::Call& call) { call.Answer(); });
  TestClient bob(runtime);
  LogIn(ann, player);
  LogIn(bob, server.players.Create());
  for (int i = 0; i < 100; ++i) ann.client.Send("Slow", {});
  Frames(2);
  bob.client.Send("Quick", {});
  // Four frames must do for Bob although Ann's calls came first. That she has fewer than 10 of her
  // 100 answers shows that hers weren't all finished before his.
  Frames(4);
  EXPECT_EQ(bob.Take(), Events{"Response Quick"});
  EXPECT_LT(ann.Take().size(), 10u);

  // Without a frame the server reads nothing, so at some point the system accepts no more data.
  int port = server.RealtimePort();
  const int client = OpenSocket(port);
  // A write that can't go on for 200 milliseconds gives up, which ends the loop. Without this it
  // would block for good, as the frames run on this same thread.
  const timeval patience{.tv_usec = 200'000};
  setsockopt(client, SOL_SOCKET, SO_SNDTIMEO, &patience, sizeof patience);
  const std::string request = Wire().Pack({WireMessage::Ping, {{"x", std::string(30'000, 'x')}}});
  std::size_t taken = 0;
  // 67,108,864 bytes, over 2,000 of these requests. Getting that far would mean that the data is
  // taken in without a bound.
  constexpr std::size_t Plenty = 64 << 20;
  while (taken < Plenty && write(client, request.data(), request.size()) > 0) taken += request.size();
  EXPECT_LT(taken, Plenty);
  close(client);
}

TEST_F(RealtimeTest, HostileBytesEndOneConnectionAndNothingElse) {
  // The suffix s keeps the zero bytes: from a plain literal the third text would end before its
  // first one and be a single byte long.
  const std::string frames[] = {
      "GET / HTTP/1.1\r\n\r\n",
      "\x88\x7F\xFF\xFF\xFF"s,                                      // two gigabytes
      "\x80\x00\x03\x12\x7F\xFF"s,                                  // an object with more entries than bytes
      "\xC0\x00\x10"s + std::string(16, 'x'),                       // encrypted, without a key
      Compressed({WireMessage::Ping, {{"x", ValueList(20'000)}}}),  // too large before the login
      Wire().Pack({WireMessage::Extension, {}}),                    // a command before the login
  };
  for (const std::string& bytes : frames) {
    int port = server.RealtimePort();
    int client = OpenSocket(port);
    ASSERT_GT(write(client, bytes.data(), bytes.size()), 0);
    ssize_t received;
    // Runs a frame in each round, since the server needs them to read the bytes, until there is
    // something other than "nothing yet".
    for (int i = 0; i < 5000; ++i) {
      char answer;
      received = recv(client, &answer, 1, MSG_DONTWAIT);
      if (received >= 0 || errno != EAGAIN) break;
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      Frames(1);
    }
    // Closing a socket with bytes still unread makes the system reset the connection, so that
    // counts as hanging up too.
    EXPECT_TRUE(received == 0 || errno == ECONNRESET) << "the server should have hung up";
    close(client);

    // The loop variable is a reference, so its address gives the place in the array. Of the six
    // texts the fifth and sixth stop here.
    if (&bytes >= std::end(frames) - 2) continue;  // the last two are legal when a server sends them
    // Now the roles change: the test listens, on a port the system chooses for 0, and sends the
    // same bytes to the game's client.
    port = 0;
    int host = OpenSocket(port);
    ann.client.Connect({"127.0.0.1", port});
    int accepted = accept(host, nullptr, nullptr);
    ASSERT_GT(write(accepted, bytes.data(), bytes.size()), 0);
    Advance(0.2);
    EXPECT_EQ(ann.Take().back(), "Connection no");
    close(accepted);
    close(host);
  }
  // After all this the same server and the same client must still manage an ordinary login.
  LogIn(ann, player);
}

}  // namespace
