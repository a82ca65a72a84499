// The resumable download against a server that refuses, cuts and lies.
#include "core/app/Shell.h"
#include "core/resources/CURLHelper.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "engine/io/Files.h"
#include "login/OBBHelper.h"
#include "tests/LoopbackServer.h"

#include <gmock/gmock.h>
#include <filesystem>

using namespace zav;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

namespace {
struct DownloadTest : testing::Test {
    std::string folder = testing::TempDir() + "download" + std::to_string(getpid()) + "/";
    std::string target = folder + "obb/main.obb";
    void TearDown() override { std::filesystem::remove_all(folder); }

    // Runs a whole download and gives back the file, or "none".
    std::string download(const std::string& url)
    {
        engine::takeLog();
        CURLHelper helper;
        EXPECT_EQ(helper.getState(), 99);
        helper.downloadFile(url, target);
        EXPECT_TRUE(turnUntil([&] { return helper.getState() == CURLHelper::kFinished; }));
        total = helper.getTotalFileSize();
        percent = helper.getPercent();
        return engine::files().read(target).value_or("none");
    }
    int64_t total = 0;
    double percent = 0;
};

const std::string kWhole = "0123456789";

// Answers ranges as a good server does.
std::string serve(const std::string& request)
{
    size_t range = request.find("Range: bytes=");
    if (range == request.npos) return LoopbackServer::ok(kWhole);
    size_t from = size_t(std::atoi(&request[range + 13]));
    if (from >= kWhole.size()) return LoopbackServer::ok("past the end", "", "416 Range Not Satisfiable");
    return LoopbackServer::ok(kWhole.substr(from), "Content-Range: bytes " + std::to_string(from) + "-9/10\r\n",
                              "206 Partial Content");
}
}  // namespace

TEST_F(DownloadTest, ContinuesWhereAnEarlierAttemptStopped)
{
    LoopbackServer server(serve);
    engine::writeFile(target + ".tmp", "0123");
    EXPECT_EQ(download(server.url()), kWhole);
    EXPECT_EQ(total, 10);
    EXPECT_EQ(percent, 100);
    EXPECT_THAT(server.requests().back(), HasSubstr("Range: bytes=4-"));
    EXPECT_EQ(CURLHelper::getLocalFileSize(target + ".tmp"), 0);
}

TEST_F(DownloadTest, StartsAfreshWhenTheRangeIsRefused)
{
    for (bool ignoresRanges : {false, true}) {
        LoopbackServer server(
            [&](const std::string& request) { return ignoresRanges ? LoopbackServer::ok(kWhole) : serve(request); });
        std::filesystem::remove(target);
        engine::writeFile(target + ".tmp", "longer than the file");
        EXPECT_EQ(download(server.url()), kWhole) << ignoresRanges;
        EXPECT_THAT(engine::takeLog(), Contains("下载失败，删除tmp文件，并重新下载 0").Times(1));
    }
}

TEST_F(DownloadTest, GivesUpAfterThreeRetriesAndKeepsNoPage)
{
    for (std::string answer :
         {LoopbackServer::ok("no such file", "", "404 Not Found"), LoopbackServer::ok("moved", "", "300 Choices")}) {
        LoopbackServer server([&](const std::string&) { return answer; });
        EXPECT_EQ(download(server.url()), "none");
        EXPECT_EQ(server.requests().size(), 4);
        EXPECT_EQ(CURLHelper::getLocalFileSize(target + ".tmp"), 0);
    }
}

TEST_F(DownloadTest, GoesOnWhereTheLinkWasCut)
{
    const std::string answers[] = {"HTTP/1.1 200 OK\r\nContent-Length: 10\r\n\r\n0123",
                                   LoopbackServer::ok("the login of a public network", "Content-Type: text/html\r\n")};
    LoopbackServer server([&, asked = 0u](const std::string& request) mutable {
        return asked < std::size(answers) ? answers[asked++] : serve(request);
    });
    EXPECT_EQ(download(server.url()), kWhole);
    EXPECT_THAT(server.requests().back(), HasSubstr("Range: bytes=4-"));
}

TEST_F(DownloadTest, EndsARunningDownloadWithItsObject)
{
    LoopbackServer server([](const std::string&) { return ""; });
    CURLHelper helper;
    helper.downloadFile(server.url(), target);
    EXPECT_TRUE(turnUntil([&] { return helper.getState() == CURLHelper::kTransferring; }));
}

TEST_F(DownloadTest, TheExpansionFileIsAnnouncedAtItsEnd)
{
    struct Phone : Shell {
        std::string path;
        std::string expansionDirectory() override { return "obb"; }
        std::string expansionPath() override { return path; }
        std::string expansionName() override { return "main.obb"; }
        bool hasExpansionFile() override { return CURLHelper::getLocalFileSize(path) > 0; }
    } phone;
    phone.path = target;
    setShell(&phone);
    EXPECT_FALSE(OBBHelper::checkObbExist());

    LoopbackServer server(serve);
    auto helper = engine::make<OBBHelper>();
    engine::Owner listener;
    std::vector<std::string> places;
    bool isOver = false;
    engine::observe(&listener, "obb_check_complete",
                    [&](const engine::Note& n) { places = *n.get<std::vector<std::string>>(); });
    engine::observe(&listener, "obb_download_complete", [&](const engine::Note& n) {
        isOver = n.get<OBBHelper>() == helper.get();
        helper = nullptr;
    });
    helper->downloadFile(server.url("files/"));
    ASSERT_TRUE(turnUntil([&] {
        engine::runScheduled(1);
        return isOver;
    }));
    EXPECT_THAT(places, testing::ElementsAre("obb", target));
    EXPECT_THAT(server.requests().at(0), testing::StartsWith("GET /files/main.obb "));
    EXPECT_TRUE(OBBHelper::checkObbExist());
    setShell(nullptr);
}
