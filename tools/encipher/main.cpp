// Enciphers or deciphers one table or script.
#include "tools/shared/Bytes.h"
#include "tools/shared/Secret.h"

#include <cstdlib>
#include <cstring>
#include <iostream>

static const char* const kUsage =
    "encipher SOURCE TARGET              a table or script as text -> as the game reads it\n"
    "encipher --decipher SOURCE TARGET   and back; TARGET - is the terminal\n"
    "The key is \"config_key\" of the deployment settings file that ZAV_DEPLOYMENT names, or else of\n"
    "sandbox/world/deployment.plist. It is no argument, since everybody on a machine can read those.\n";

int main(int count, char** arguments)
try {
    const bool back = count == 4 && !strcmp(arguments[1], "--decipher");
    if (count != 3 && !back) return std::cerr << kUsage, 2;
    const char* settings = getenv("ZAV_DEPLOYMENT");
    const std::string key = tools::deploymentKey(settings ? settings : "sandbox/world/deployment.plist", "config_key");
    const std::string source = tools::readBytes(arguments[count - 2]), target = arguments[count - 1];
    const std::string result = back ? tools::decipher(source, key) : tools::encipher(source, key);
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
