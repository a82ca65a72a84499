// Runs one test after another; ctest starts a process for each, so that globals start fresh.
#include <gmock/gmock.h>

int main(int argc, char** argv)
{
    testing::InitGoogleMock(&argc, argv);
    return RUN_ALL_TESTS();
}

// The address sanitizer's guess at the thread storage of late-loaded libraries (the software renderer) is sometimes wrong, and
// then its search for leaks crashes at the end of a test that has passed.
extern "C" [[gnu::visibility("default")]] const char* __asan_default_options() { return "intercept_tls_get_addr=0"; }
