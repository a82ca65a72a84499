#include "desktop/Game.h"

#include <gmock/gmock.h>

using namespace desktop;

TEST(Game, NamesTheFolderThatIsOfNoUse)
{
    for (const Places& places : {Places{"/nowhere", "/tmp"}, Places{Places::usual().package, "/dev/null/nowhere"}})
        EXPECT_THAT([&] { Game game(places); }, testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("/nowhere")));
}
