// The HTTP client against a server on this machine: what counts as success, who hears the answer, and what it may be trusted
// for.
#include "engine/io/Http.h"

#include "engine/io/Transfer.h"
#include "tests/LoopbackServer.h"

#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <unistd.h>
#include <atomic>

using namespace engine;
using testing::HasSubstr;

namespace {
std::string ok(const std::string& body) { return LoopbackServer::ok(body); }

// Answers so many requests over TLS, under a certificate for "localhost" that it has signed itself.
class SecureServer {
public:
    explicit SecureServer(int requests)
    {
        EVP_PKEY* key = EVP_EC_gen("P-256");
        X509* own = X509_new();
        X509_NAME* name = X509_get_subject_name(own);
        X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const uint8_t*>("localhost"), -1, -1, 0);
        X509_set_issuer_name(own, name);
        X509_gmtime_adj(X509_getm_notBefore(own), -60);
        X509_gmtime_adj(X509_getm_notAfter(own), 3600);
        X509_set_pubkey(own, key);
        X509_sign(own, key, EVP_sha256());
        SSL_CTX_use_certificate(tls_, own);
        SSL_CTX_use_PrivateKey(tls_, key);
        BIO* text = BIO_new(BIO_s_mem());
        PEM_write_bio_X509(text, own);
        certificate.resize(size_t(BIO_pending(text)));
        BIO_read(text, certificate.data(), int(certificate.size()));
        BIO_free(text), X509_free(own), EVP_PKEY_free(key);

        sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        EXPECT_EQ(bind(listener_, reinterpret_cast<sockaddr*>(&address), size), 0);
        listen(listener_, 1);
        getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
        port = std::to_string(ntohs(address.sin_port));
        thread_ = std::thread([this, requests] {
            for (int i = 0; i < requests; ++i) answer(accept(listener_, nullptr, nullptr));
        });
    }
    ~SecureServer() { thread_.join(), close(listener_), SSL_CTX_free(tls_); }

    std::string certificate, port;

private:
    void answer(int peer)
    {
        SSL* line = SSL_new(tls_);
        SSL_set_fd(line, peer);
        char request[1024];
        const std::string reply = ok("secret");
        if (SSL_accept(line) > 0 && SSL_read(line, request, sizeof request) > 0)
            SSL_write(line, reply.data(), int(reply.size()));
        SSL_free(line), close(peer);
    }
    SSL_CTX* tls_ = SSL_CTX_new(TLS_server_method());
    int listener_ = socket(AF_INET, SOCK_STREAM, 0);
    std::thread thread_;
};
}  // namespace

TEST(Http, SpeaksHttpsOnlyWithATrustedServerOfThatName)
{
    const SecureServer server(3);
    const auto ask = [&](const std::string& host) { return Http::fetch({.url = "https://" + host + ":" + server.port}).body; };
    EXPECT_EQ(ask("localhost"), "");
    trustCertificates(server.certificate);
    EXPECT_EQ(ask("127.0.0.1"), "");
    EXPECT_EQ(ask("localhost"), "secret");
    trustCertificates("");
}

TEST(Http, OnlyAWholeGoodAnswerCounts)
{
    struct Case {
        std::string answer;
        bool ok;
        int status;
        std::string body;
    };
    using namespace std::literals;
    const std::string packed = "\37\213\10\0\0\0\0\0\2\3\313\313\314\313J\4\0q\262\340A\5\0\0\0"s;
    const Case cases[] = {
        {ok("忍者"), true, 200, "忍者"},
        {LoopbackServer::ok(packed, "Content-Encoding: gzip\r\n"), true, 200, "ninja"},
        {LoopbackServer::ok("part", "Content-Range: bytes 0-3/9\r\n", "206 Partial Content"), false, 206, "part"},
        {LoopbackServer::ok("gone", "", "404 Not Found"), false, 404, "gone"},
        {LoopbackServer::ok("", "", "500 Error"), false, 500, ""},
        {"HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\ncut", false, 200, "cut"},
        {"no http", false, 0, ""},
    };
    std::string answer;
    LoopbackServer server([&](const std::string&) { return answer; });
    for (const Case& c : cases) {
        answer = c.answer;
        HttpResponse got = Http::fetch({.url = server.url()});
        EXPECT_EQ(got.ok, c.ok) << c.answer;
        EXPECT_EQ(got.error.empty(), c.ok) << got.error;
        EXPECT_EQ(got.status, c.status) << c.answer;
        EXPECT_EQ(got.body, c.body);
    }
    for (const char* bad : {"http://127.0.0.1:1/", "file:///etc/passwd", "http://127.0.0.1/a b", ""}) {
        HttpResponse got = Http::fetch({.url = bad});
        EXPECT_FALSE(got.ok || got.trusted || got.status) << bad;
        EXPECT_FALSE(got.error.empty()) << bad;
    }
}

TEST(Http, GivesUpOnASilentServer)
{
    LoopbackServer server([](const std::string&) { return ""; });
    EXPECT_EQ(Http::fetch({.url = server.url(), .silentSeconds = 1}).error, "the server fell silent");
}

TEST(Http, ItsOwnSpeedLimitIsNoSilence)
{
    LoopbackServer server([](const std::string&) { return ok(std::string(2 << 20, 'x')); });
    EXPECT_TRUE(Http::fetch({.url = server.url(), .silentSeconds = 1, .bytesPerSecond = 1 << 20}).ok);
}

TEST(Http, GivesUpOnAnAnswerThatDripsOrNeverEnds)
{
    LoopbackServer server([](const std::string& request) {
        zav::sandbox::WebAnswer answer = ok(std::string(3000, 'x'));
        answer.piece = request.starts_with("GET /drip ") ? 1 : request.starts_with("GET /slow ") ? 40 : 0;
        if (request.starts_with("GET /pause ")) answer.piece = 2000, answer.pause = 2200;
        return answer;
    });
    EXPECT_FALSE(Http::fetch({.url = server.url("drip"), .wholeSeconds = 1}).ok);
    EXPECT_FALSE(Http::fetch({.url = server.url("drip"), .wholeSeconds = 0, .slowSeconds = 1, .slowest = 1000}).ok);
    EXPECT_TRUE(Http::fetch({.url = server.url("slow"), .wholeSeconds = 0, .slowSeconds = 1, .slowest = 200}).ok);
    EXPECT_TRUE(Http::fetch({.url = server.url("pause"), .silentSeconds = 1, .slowSeconds = 20, .slowest = 100}).ok);
    const HttpResponse large = Http::fetch({.url = server.url(), .largestBody = 2999});
    EXPECT_FALSE(large.ok);
    EXPECT_EQ(large.error, "the answer is too large");
    EXPECT_LE(large.body.size(), 2999);
}

TEST(Http, PostsItsBodyAndHeaders)
{
    LoopbackServer server([](const std::string&) { return ok("done"); });
    Owner owner;
    HttpResponse got;
    http().send(&owner, {.url = server.url("login?a=1"), .post = true, .body = "x=1", .headers = {"source:100"}},
                [&](const HttpResponse& r) { got = r; });
    ASSERT_TRUE(turnUntil([&] { return http().running() == 0; }));
    EXPECT_EQ(got.body, "done");
    EXPECT_EQ(got.url, server.url("login?a=1"));
    EXPECT_THAT(server.requests().at(0), testing::AllOf(testing::StartsWith("POST /login?a=1 "), HasSubstr("source:100\r\n"),
                                                        testing::EndsWith("\r\n\r\nx=1")));
}

TEST(Http, ManyAtOnceAndOnlyTheLivingHear)
{
    std::atomic<int> received = 0;
    LoopbackServer server([](const std::string& request) { return ok(request.substr(5, 2)); });
    Owner living;
    std::map<std::string, std::string> answers;
    {
        Owner dying;
        http().get(&dying, server.url("99"), [&](const HttpResponse&) { ADD_FAILURE() << "its owner is gone"; });
    }
    for (int i = 10; i < 50; ++i)
        http().send(
            &living,
            {.url = server.url(std::to_string(i)), .onReceived = [&](std::string_view b) { received += int(b.size()); }},
            [&](const HttpResponse& r) {
                answers[r.url] = r.body;
                if (r.body == "10")
                    http().get(&living, server.url("50"), [&](const HttpResponse& r) { answers[r.url] = r.body; });
            });
    EXPECT_EQ(http().running(), 41);
    ASSERT_TRUE(turnUntil([&] { return http().running() == 0; }));
    EXPECT_EQ(answers.size(), 41);
    for (const auto& [url, body] : answers) EXPECT_EQ(url, server.url(body));
    EXPECT_EQ(received, 80);
}

TEST(Http, PatientRequestsLetTheOthersPass)
{
    std::atomic<int> patient = 0;
    std::atomic<bool> isHeldUp = true;
    LoopbackServer server([&](const std::string& request) {
        if (request.starts_with("GET /update ")) ++patient;
        while (isHeldUp && request.starts_with("GET /update ")) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return ok("");
    });
    Owner owner;
    int answers = 0;
    for (int i = 0; i < 10; ++i)
        http().send(&owner, {.url = server.url("update"), .isPatient = true}, [&](const HttpResponse& r) { answers += r.ok; });
    ASSERT_TRUE(turnUntil([&] { return patient == 6; }));
    for (int i = 0; i < 10; ++i) http().get(&owner, server.url("art"), [&](const HttpResponse& r) { answers += r.ok; });
    EXPECT_TRUE(turnUntil([&] { return answers == 10; }));
    EXPECT_EQ(patient, 6);
    isHeldUp = false;
    EXPECT_TRUE(turnUntil([&] { return answers == 20; }));
}

// While the player is away nobody takes an answer: not all files of an update may pile up in memory.
TEST(Http, FewPatientRequestsBeginUntilTheirAnswersAreTaken)
{
    std::atomic<int> patient = 0, others = 0;
    LoopbackServer server([&](const std::string& request) {
        ++(request.starts_with("GET /update ") ? patient : others);
        return ok("");
    });
    Owner owner;
    int answers = 0;
    for (int i = 0; i < 20; ++i)
        http().send(&owner, {.url = server.url("update"), .isPatient = true}, [&](const HttpResponse& r) { answers += r.ok; });
    for (int i = 1; i <= 10; ++i) {
        http().get(&owner, server.url("art"), [&](const HttpResponse& r) { answers += r.ok; });
        while (others < i) std::this_thread::yield();
    }
    EXPECT_LE(patient, 6);
    EXPECT_TRUE(turnUntil([&] { return answers == 30; }));
}

TEST(Http, PatientRequestsOutliveAFaultButNotTheirOwner)
{
    std::atomic<int> received = 0;
    LoopbackServer server([&](const std::string&) { return ++received, ok(""); });
    auto owner = std::make_unique<Owner>();
    int answers = 0;
    const auto send = [&] {
        for (int i = 0; i < 20; ++i)
            http().send(owner.get(), {.url = server.url("update"), .isPatient = true}, [&](const HttpResponse&) {
                if (++answers <= 6) throw std::runtime_error("a fault");
            });
    };
    send();
    while (answers < 6) ASSERT_THROW(turnUntil([] { return false; }), std::runtime_error);
    EXPECT_TRUE(turnUntil([&] { return answers == 20; }));

    send();
    owner.reset();
    EXPECT_TRUE(turnUntil([] { return http().running() == 0; }));
    EXPECT_LE(received, 20 + 6);
}

TEST(Http, TrustsThisMachineButNoRedirectThroughAnother)
{
    std::string outer = outerAddress();
    LoopbackServer server([&](const std::string& request) {
        if (request.starts_with("GET /away "))
            return LoopbackServer::ok("", "Location: " + server.url("back", outer) + "\r\n", "302 Found");
        if (request.starts_with("GET /back "))
            return LoopbackServer::ok("", "Location: " + server.url("end") + "\r\n", "302 Found");
        return ok("end");
    });
    HttpResponse direct = Http::fetch({.url = server.url("end")});
    EXPECT_TRUE(direct.ok && direct.trusted);
    EXPECT_FALSE(Http::fetch({.url = server.url("end", "other.localhost")}).trusted) << "a name that leads here";
    if (outer.empty()) GTEST_SKIP() << "no other network address here";
    for (std::string url : {server.url("end", outer), server.url("away")}) {
        HttpResponse got = Http::fetch({.url = url});
        EXPECT_EQ(got.body, "end");
        EXPECT_FALSE(got.trusted) << url;
    }
}
