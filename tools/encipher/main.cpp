// Enciphers or deciphers one table or script.
#include <cstring>
#include <iostream>

#include "Net/BlowFish.h"
#include "tools/shared/Bytes.h"
#include "tools/shared/Secret.h"

static const char* const kUsage =
    "encipher SOURCE TARGET              a table or script as text -> as the game reads it\n"
    "encipher --decipher SOURCE TARGET   and back; TARGET - is the terminal\n"
    "The key is \"config_key\" of the deployment settings file that ZAV_DEPLOYMENT names, or else of\n"
    "sandbox/world/deployment.plist. It is no argument, since everybody on a machine can read those.\n";

int main(int count, char** arguments)
try {
    const bool back = count == 4 && !strcmp(arguments[1], "--decipher");
    if (count != 3 && !back) return std::cerr << kUsage, 2;
    tools::useDeploymentSettings("sandbox/world/deployment.plist");
    const std::string source = tools::readBytes(arguments[count - 2]), target = arguments[count - 1];
    std::string result = back ? zav::g_pXmlBlowFish().decipher(source) : zav::g_pXmlBlowFish().encipher(source);
    if (back) result.resize(result.find_last_not_of('\0') + 1);
    if (target == "-") {
        std::cout << result;
    } else {
        tools::writeBytes(std::filesystem::absolute(target), result);
    }
    return 0;
} catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
}
