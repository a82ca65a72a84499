#pragma once
// The border to the Java shell. Calls into it, from any thread: a class or method that is missing, and one that throws, is
// logged and answered with the default. Calls from it: what the game throws stays on this side.
#include <jni.h>

#include <exception>
#include <span>
#include <string>
#include <variant>
#include <vector>

namespace zav::java {

// The shell's classes; all under "com/tarnwick/zav".
enum class Class { activity, gameInfo, fileUtils, networkChecker, webView, channelKit, floatButton, gameView, alipay };

void start(JavaVM* vm);  // looks the classes up: only while the library loads does Java find them by name

std::string fromJava(JNIEnv* java, jstring text);  // "" for null

// What crosses. The type of each argument, and of the default for the result, makes the method's signature.
using Value = std::variant<std::monostate, bool, int, float, std::string, std::span<const int16_t>>;

// The activity's static methods that give an object; declared to return Object.
inline constexpr const char *kChannelKitGetter = "getJNISdkController", *kWebViewGetter = "getJNIWebViewController",
                            *kAlipayGetter = "getJNIAlipayController";

struct Method {
    Class type;
    const char* name;
    const char* controller = nullptr;  // the getter of its object; null for a static method
};
Value call(const Method& method, const std::vector<Value>& arguments, const Value& absent);

template <class... Arguments>
void run(const Method& method, const Arguments&... arguments)
{
    call(method, {Value(arguments)...}, {});
}
template <class Result, class... Arguments>
Result ask(const Method& method, const Arguments&... arguments)
{
    return std::get<Result>(call(method, {Value(arguments)...}, Result()));
}

// --- for every function that Java calls, on the drawing thread

// Answers with the default when `f` throws. But if the turn before has thrown too, the game is beyond help and ends.
void forgive(const std::exception& fault);  // the exception that is being caught
template <class F>
auto guarded(F f) -> decltype(f())
{
    try {
        return f();
    } catch (const std::exception& fault) {
        forgive(fault);
        return decltype(f())();
    }
}
void beginTurn();

}  // namespace zav::java
