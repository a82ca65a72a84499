#include "core/config/XmlDocument.h"

#include "TableFiles.h"
#include "core/config/Xml.h"

using namespace zav;

TEST(XmlDocument, DeciphersAndEndsEveryLineAlike)
{
    TableFiles files;
    files.write("Config/lines.dat", "<a>一\r\n二\r三\n四</a>");
    tarnwickNS::TiXmlDocument document;
    TiXmlBase::SetCondenseWhiteSpace(false);
    ASSERT_TRUE(document.LoadFile((files.writable() + "Config/lines.dat").c_str()));
    TiXmlBase::SetCondenseWhiteSpace(true);
    EXPECT_STREQ(document.RootElement()->GetText(), "一\n二\n三\n四");
}

TEST(XmlDocument, RefusesWhatIsNoTable)
{
    TableFiles files;
    files.write("Config/cut.dat", "<a><b></a>");
    files.writeRaw(files.writable() + "Config/empty.dat", "");
    files.writeRaw(files.writable() + "Config/odd.dat", "123456789");
    files.write("Config/half.dat", "<a>\xE4");  // ends inside a character
    tarnwickNS::TiXmlDocument document;
    for (auto [name, error] : std::vector<std::pair<std::string, int>>{{"cut", 0},
                                                                       {"empty", TiXmlBase::TIXML_ERROR_DOCUMENT_EMPTY},
                                                                       {"odd", TiXmlBase::TIXML_ERROR_OPENING_FILE},
                                                                       {"half", 0},
                                                                       {"missing", TiXmlBase::TIXML_ERROR_OPENING_FILE}}) {
        EXPECT_FALSE(document.LoadFile((files.writable() + "Config/" + name + ".dat").c_str())) << name;
        EXPECT_TRUE(!error || document.ErrorId() == error) << name;
    }
}

TEST(XmlFile, PrefersTheWritableFolderToThePackage)
{
    TableFiles files;
    files.writeRaw(files.package() + "Config/a.dat", g_pXmlBlowFish().encipher("<a from='package'/>"));
    EXPECT_EQ(std::string(XmlFile::open("Config/a.dat")->root()["from"]), "package");
    files.write("Config/a.dat", "<a from='update'/>");
    EXPECT_EQ(std::string(XmlFile::open("Config/a.dat")->root()["from"]), "update");
    EXPECT_FALSE(XmlFile::open("Config/b.dat"));
    EXPECT_THAT(engine::takeLog(), testing::Contains("没有找到资源： Config/b.dat"));
}

TEST(XmlRow, ReadsWhatIsThereAndNothingElse)
{
    tarnwickNS::TiXmlDocument document;
    ASSERT_TRUE(document.parseString(
        "<r><!-- first --><s a='12abc' b='abc' c='300' d='-1' e='4294967297' f='2.5' g=' 7'>文</s>tail<t/><s a='2'/></r>"));
    XmlRow root(document.RootElement()), row = root.child(1);
    EXPECT_EQ(int32_t(row["a"]), 12);
    EXPECT_EQ(int32_t(row["b"]), 0);
    EXPECT_EQ(int32_t(row["none"]), 0);
    EXPECT_EQ(std::string(row["none"]), "");
    EXPECT_EQ(uint8_t(row["c"]), 44);
    EXPECT_EQ(uint32_t(row["d"]), 0xFFFFFFFFu);
    EXPECT_EQ(int32_t(row["e"]), 1);
    EXPECT_EQ(float(row["f"]), 2.5f);
    EXPECT_EQ(int32_t(row["g"]), 7);
    EXPECT_EQ(row.content(), "文");
    EXPECT_EQ(int32_t(root.child(3)["a"]), 2);
    EXPECT_EQ(int32_t(root.child("t").next()["a"]), 2);
    EXPECT_FALSE(root.child(4));
    EXPECT_EQ(int32_t(root.child(9).child("x")["a"]), 0);
    int rows = 0;
    for (XmlRow child : root) rows += bool(child);
    EXPECT_EQ(rows, 3);
}
