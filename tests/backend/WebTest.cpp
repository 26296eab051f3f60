/*
 * Runs the engine's web requests against a server inside the test process and checks what each
 * caller gets back. Handlers registered with `On` produce the replies, and interventions queued
 * per path with `Next` delay or cut one of them. Answers are not delivered while a request is
 * being sent, but later, as game time moves on, so a test sends, advances the clock and then looks
 * at the collected `answers`. The same steps cover redirects, certificates, timeouts, aborted
 * requests, streaming and local files.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include "backend/GameServer.h"
#include "backend/web/ServerKey.h"
#include "engine/device/Files.h"
#include "engine/net/WebRequests.h"
#include "engine/runtime/Routines.h"
#include "tests/support/EngineTest.h"

namespace {

using Outcome = WebAnswer::Outcome;
using namespace Backend;

// Accepts a certificate only if the text of its public key equals the expected one; no other
// property of the certificate is looked at.
struct PinnedKey : CertificateHandler {
  explicit PinnedKey(std::string key) : key(std::move(key)) {}
  bool ValidateCertificate(std::string_view certificate) const override {
    return PublicKeyText(certificate) == key;
  }
  std::string key;
};

class WebTest : public EngineTest {
 protected:
  GameServer server{runtime};
  WebRequests& web = runtime.System<WebRequests>();
  Lifetime lifetime;
  std::vector<WebAnswer> answers;

  WebTest() {
    // The space is written even without a body, so a plain GET is answered with "GET " and not
    // "GET".
    server.web.On("/echo", [](const WebCall& call) {
      return WebReply{200, call.method + " " + call.body, "text/plain", {}};
    });
  }

  std::uint64_t Send(WebRequest request) {
    return web.Send(std::move(request), lifetime,
                    [this](WebAnswer answer) { answers.push_back(std::move(answer)); });
  }

  // Clears the earlier answers first, so that the count of 1 belongs to this request alone. If
  // nothing arrives, the caller gets a default answer, and its own checks fail instead of an
  // access to an empty vector.
  WebAnswer Ask(WebRequest request) {
    answers.clear();
    Send(std::move(request));
    EXPECT_TRUE(answers.empty()) << "the answer came before the call had returned";
    Advance(1);
    EXPECT_EQ(answers.size(), 1u);
    return answers.empty() ? WebAnswer() : answers[0];
  }
};

TEST_F(WebTest, RequestsAndTheirThreeOutcomes) {
  EXPECT_EQ(Ask(WebRequest::Get(server.Address() + "/echo")).body, "GET ");

  // Fields keep their order, with z before a. The ü becomes its two UTF-8 bytes, the space a plus
  // sign, and & and = are escaped because they would otherwise separate fields. An empty value
  // keeps its equals sign.
  auto form = WebRequest::Form(server.Address() + "/echo", {{"z", "ü &="}, {"a", ""}});
  EXPECT_EQ(Ask(form).body, "POST z=%C3%BC+%26%3D&a=");
  EXPECT_EQ(Ask(WebRequest::Form(server.Address() + "/echo", {})).body, "POST ");

  // The explicit length keeps the zero byte, at which a plain literal would end. The echo is then
  // 4 characters of "PUT " and 3 of body, 7 in all.
  WebRequest raw{server.Address() + "/echo", "PUT", {}, std::string("a\0b", 3)};
  EXPECT_EQ(Ask(raw).body, std::string("PUT a\0b", 7));

  // A 404 is still an answer: it has a status, and its status line serves as the error text. A cut
  // connection, a refused one and an unknown scheme are connection errors instead.
  WebAnswer missing = Ask(WebRequest::Get(server.Address() + "/missing"));
  EXPECT_EQ(missing.outcome, Outcome::HttpError);
  EXPECT_EQ(missing.status, 404);
  EXPECT_EQ(missing.error, "HTTP/1.1 404 Not Found");

  server.interventions.Next("/echo", {.cut = true});
  WebAnswer cut = Ask(WebRequest::Get(server.Address() + "/echo"));
  EXPECT_EQ(cut.outcome, Outcome::ConnectionError);
  EXPECT_NE(cut.error, "");
  EXPECT_EQ(Ask(WebRequest::Get("http://127.0.0.1:1/")).outcome, Outcome::ConnectionError);
  EXPECT_EQ(Ask(WebRequest::Get("gopher://127.0.0.1/")).outcome, Outcome::ConnectionError);
}

TEST_F(WebTest, HeadersAndRedirects) {
  WebCall seen;
  server.web.On("/headers", [&](const WebCall& call) {
    seen = call;
    // The comma inside the first cookie is why the two values must not be joined by commas; the
    // answer joins them with a semicolon, in either order.
    return WebReply{
        200, "", "text/plain", {{"Set-Cookie", "a=1; Expires=Wed, 09 Jun"}, {"Set-Cookie", "b=2"}}};
  });
  server.web.On("/moved", [](const WebCall&) {
    return WebReply{302, "", "text/plain", {{"Location", "/headers?x=1"}}};
  });

  auto request = WebRequest::Get(server.Address() + "/moved");
  // Written out unchanged, the line break in the second value would begin a header of its own. The
  // request must still succeed, without the server seeing that header.
  request.headers = {{"X-Session-Id", "s1"}, {"X-Evil", "1\r\nX-Injected: 1"}};
  WebAnswer answer = Ask(request);
  EXPECT_EQ(answer.status, 200);
  EXPECT_THAT(answer.headers.Get("Set-Cookie"),
              testing::AnyOf("a=1; Expires=Wed, 09 Jun;b=2", "b=2;a=1; Expires=Wed, 09 Jun"));
  EXPECT_FALSE(answer.headers.Has("Location")) << "the answer has a header of the redirect";
  // The answer carries the address where the redirect ended, with the relative location completed
  // by the server's address.
  EXPECT_EQ(answer.url, server.Address() + "/headers?x=1");
  EXPECT_EQ(seen.query.Get("x"), "1");
  EXPECT_EQ(seen.headers.Get("x-session-id"), "s1");
  EXPECT_FALSE(seen.headers.Has("x-injected"));

  // A direct request may read file addresses, as `LocalFiles` shows, but a redirect from a web
  // server must not lead to one.
  server.web.On("/to-file", [](const WebCall&) {
    return WebReply{302, "", "text/plain", {{"Location", "file:///etc/passwd"}}};
  });
  EXPECT_EQ(Ask(WebRequest::Get(server.Address() + "/to-file")).outcome, Outcome::ConnectionError);
}

TEST_F(WebTest, TheCertificateHandlerDecidesBeforeAnythingIsSent) {
  GameServer secure(runtime, {data});
  int calls = 0;
  // Counts the requests that reach the handler. It must still be 1 at the end, which shows that
  // neither refused connection delivered its request.
  secure.web.On("/counted", [&](const WebCall&) { return WebReply{200, std::to_string(++calls)}; });
  auto request = WebRequest::Get("https://127.0.0.1:" + std::to_string(secure.SecurePort()) + "/counted");
  EXPECT_EQ(Ask(request).outcome, Outcome::ConnectionError) << "the certificate isn't trusted";

  const std::string key = ServerKey((data / "server.pem").string()).PublicText();
  EXPECT_EQ(key.size(), 540u);
  request.certificateHandler = std::make_shared<PinnedKey>(key);
  EXPECT_EQ(Ask(request).body, "1");

  // Right after a successful request, whose connection or TLS session could be used again.
  request.certificateHandler = std::make_shared<PinnedKey>("another key");
  EXPECT_EQ(Ask(request).outcome, Outcome::ConnectionError);
  EXPECT_EQ(calls, 1);
}

TEST_F(WebTest, TimeoutsFollowTheClockOfTheGame) {
  // The reply is held back for good, so only the timeout can end the request. Nothing has come
  // after 59 seconds and an error has after 61, so the limit lies between the two.
  server.interventions.Next("/echo", {.delay = Intervention::UntilReleased});
  Send(WebRequest::Get(server.Address() + "/echo"));
  Advance(59);
  EXPECT_TRUE(answers.empty());
  Advance(2);
  ASSERT_EQ(answers.size(), 1u);
  EXPECT_EQ(answers[0].outcome, Outcome::ConnectionError);
  // The reply is let go after the request has already failed; it must not produce a second answer.
  server.interventions.Release("/echo");
  Advance(1);
  EXPECT_EQ(answers.size(), 1u);

  // 100 seconds in all, but never silent for long.
  server.interventions.Next("/echo", {.delay = 50});
  server.web.On("/slow",
                [](const WebCall&) { return WebReply{302, "", "text/plain", {{"Location", "/echo"}}}; });
  // Each of the two waits stays below the limit measured above, while their sum exceeds it. The
  // request succeeds only if the limit applies to silence and not to the whole duration.
  server.interventions.Next("/slow", {.delay = 50});
  Send(WebRequest::Get(server.Address() + "/slow"));
  Advance(101);
  ASSERT_EQ(answers.size(), 2u);
  EXPECT_EQ(answers[1].body, "GET ");
}

TEST_F(WebTest, AServerThatNeverFinishesTheHandshake) {
  // Nobody ever accepts on this socket. The system still completes the TCP connection through the
  // listen queue, so the client connects and then waits in vain for the TLS handshake.
  int silent = socket(AF_INET, SOCK_STREAM, 0);
  sockaddr_in address{AF_INET, 0, {htonl(INADDR_LOOPBACK)}, {}};
  socklen_t size = sizeof address;
  // Both calls return 0 or -1, so the sum is 0 only if both have succeeded. Port 0 lets the system
  // choose a free one, which `getsockname` then reads back.
  ASSERT_EQ(bind(silent, reinterpret_cast<sockaddr*>(&address), size) + listen(silent, 1), 0);
  getsockname(silent, reinterpret_cast<sockaddr*>(&address), &size);

  Send(WebRequest::Get("https://127.0.0.1:" + std::to_string(ntohs(address.sin_port))));
  // The check comes before each pause, so it runs at 0 and at 29 seconds; the error is expected
  // after 31. A handshake thus gets less time than a reply.
  for (double pause : {29.0, 2.0}) {  // not `Advance`, because the request is under way all the time
    EXPECT_TRUE(answers.empty());
    time->Pass(pause);
    runtime.Frame();
  }
  ASSERT_EQ(answers.size(), 1u);
  EXPECT_EQ(answers[0].outcome, Outcome::ConnectionError);
  close(silent);
}

TEST_F(WebTest, ConnectionsThatNeverCompleteARequestKeepNobodyWaiting) {
  const sockaddr_in address{
      AF_INET, htons(static_cast<std::uint16_t>(server.WebPort())), {htonl(INADDR_LOOPBACK)}, {}};
  // The first round opens connections that say nothing, the second ones that announce 9 bytes of
  // body and send 4.
  for (const std::string_view words : {"", "POST /echo HTTP/1.1\r\nContent-Length: 9\r\n\r\nhalf"}) {
    std::vector<int> open;
    while (open.size() < 50) {
      open.push_back(socket(AF_INET, SOCK_STREAM, 0));
      ASSERT_EQ(connect(open.back(), reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
      ASSERT_EQ(send(open.back(), words.data(), words.size(), 0), std::ssize(words));
    }
    // This measures real time, since the question is how long the server really keeps an ordinary
    // request waiting behind the 50 open connections.
    const auto start = std::chrono::steady_clock::now();
    EXPECT_EQ(Ask(WebRequest::Get(server.Address() + "/echo")).body, "GET ");
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(4)) << words;
    for (const int connection : open) close(connection);
  }
}

TEST_F(WebTest, RequestsThatHaveEndedGetNoAnswer) {
  Send(WebRequest::Get(server.Address() + "/echo"));
  lifetime.End();
  std::uint64_t taken = 0;
  Lifetime other;
  taken = web.Send(WebRequest::Get(server.Address() + "/echo"), other, [&](WebAnswer) { ADD_FAILURE(); });
  web.Abort(taken);

  int finished = 0;
  // The coroutine reaches its captures through the lambda object, so `ask` must outlive the
  // routines started from it.
  auto ask = [&](double delay) -> Routine {
    server.interventions.Next("/echo", {.delay = delay});
    WebAnswer answer = co_await web.Send(WebRequest::Get(server.Address() + "/echo"), other);
    finished += answer.outcome == Outcome::Done;
  };
  auto& routines = runtime.System<Routines>();
  routines.Start(ask(0), other);
  Advance(1);
  // Stopped after 1 of its 5 seconds. The 10 seconds that follow would be enough for the reply, so
  // `finished` stays at 1 only if the routine isn't resumed.
  RoutineHandle stopped = routines.Start(ask(5), other);
  Advance(1);
  stopped.Stop();
  Advance(10);
  EXPECT_EQ(finished, 1);
  EXPECT_TRUE(answers.empty());
}

struct Pieces : WebReceiver {
  void OnLength(std::uint64_t announced) override { length = announced; }
  bool OnData(std::string_view piece) override {
    largest = std::max(largest, piece.size());
    body += piece;
    // Returning false stops the download. The piece is added before the check, so `body` may end
    // up longer than `most`.
    return body.size() < most;
  }
  std::uint64_t length = 0;
  std::size_t largest = 0, most = SIZE_MAX;
  std::string body;
};

TEST_F(WebTest, StreamingDownload) {
  std::string content(5'000'000, ' ');
  // The letter changes every 1000 characters and starts over after 26 blocks, so position 27,000
  // holds a 'b'. Lost or exchanged pieces therefore show in the comparison.
  for (std::size_t i = 0; i < content.size(); ++i) content[i] = static_cast<char>('a' + i / 1000 % 26);
  server.web.On("/file", [&](const WebCall&) { return WebReply{200, content, "text/plain", {}}; });

  auto request = WebRequest::Get(server.Address() + "/file");
  auto pieces = std::make_shared<Pieces>();
  request.receiver = pieces;
  WebAnswer answer = Ask(request);
  EXPECT_EQ(answer.outcome, Outcome::Done);
  // What the receiver has taken is not collected a second time in the answer.
  EXPECT_EQ(answer.body, "");
  EXPECT_EQ(pieces->length, content.size());
  EXPECT_TRUE(pieces->body == content);
  EXPECT_LE(pieces->largest, 1u << 20);

  pieces = std::make_shared<Pieces>();
  pieces->most = 1000;
  request.receiver = pieces;
  EXPECT_EQ(Ask(request).outcome, Outcome::ConnectionError) << "the receiver has stopped the download";
}

TEST_F(WebTest, LocalFiles) {
  // These characters have a meaning in web addresses, but the path is appended unescaped and must
  // be taken literally: no decoding after the percent sign and no cut at # or ?.
  const std::string path = (data / "50% #1 ü?.txt").string();
  Files::Write(path, "content");
  WebAnswer answer = Ask(WebRequest::Get("file://" + path));
  EXPECT_EQ(answer.outcome, Outcome::Done);
  EXPECT_EQ(answer.body, "content");
  EXPECT_EQ(Ask(WebRequest::Get("file://" + path + ".missing")).outcome, Outcome::ConnectionError);
}

}  // namespace
