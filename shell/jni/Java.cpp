#include "shell/jni/Java.h"

#include "core/text/WideText.h"
#include "engine/base/Log.h"

#include <array>

namespace zav::java {

namespace {

constexpr jint kVersion = JNI_VERSION_1_4;

constexpr std::array kClasses{"ZaV",
                              "util/GameInfo",
                              "util/FileUtils",
                              "util/NetworkChecker",
                              "WebView/JniWebViewController",
                              "util/IChannelSDK",
                              "FloatButton",
                              "GameView",
                              "Alipay/AlipayController"};

JavaVM* machine = nullptr;
std::array<jclass, kClasses.size()> classes{};  // null: not in this shell

// Java as this thread may use it. What was borrowed from Java meanwhile is given back at the end.
class Visit {
public:
    Visit()
    {
        if (machine && machine->GetEnv(reinterpret_cast<void**>(&java_), kVersion) == JNI_EDETACHED) {
#ifdef __ANDROID__
            attached_ = machine->AttachCurrentThread(&java_, nullptr) == JNI_OK;
#else
            attached_ = machine->AttachCurrentThread(reinterpret_cast<void**>(&java_), nullptr) == JNI_OK;
#endif
        }
        if (java_ && java_->PushLocalFrame(16) != 0) {
            java_->ExceptionClear();
            java_ = nullptr;
        }
    }
    ~Visit()
    {
        if (java_) java_->PopLocalFrame(nullptr);
        if (attached_) machine->DetachCurrentThread();
    }
    Visit(const Visit&) = delete;
    Visit& operator=(const Visit&) = delete;

    explicit operator bool() const { return java_; }
    JNIEnv* operator->() const { return java_; }
    JNIEnv* get() const { return java_; }

    bool failed() const  // and forgets the exception
    {
        if (!java_->ExceptionCheck()) return false;
        java_->ExceptionClear();
        return true;
    }

private:
    JNIEnv* java_ = nullptr;
    bool attached_ = false;
};

// Through UTF-16: what Java calls UTF-8 has forms of its own for zero and for rare characters.
jstring toJava(JNIEnv* java, const std::string& text)
{
    std::u16string units;
    for (wchar_t wide : Str2WStr(text)) {
        const auto c = char32_t(wide);
        if (c >= 0x10000) units += char16_t(0xD7C0 + (c >> 10));
        units += char16_t(c < 0x10000 ? c : 0xDC00 | (c & 0x3FF));
    }
    return java->NewString(reinterpret_cast<const jchar*>(units.data()), jsize(units.size()));
}

// Not copied: three minutes of music are more than Java's share of a small phone's memory. Java only reads them.
jobject toJava(JNIEnv* java, std::span<const int16_t> samples)
{
    return java->NewDirectByteBuffer(const_cast<int16_t*>(samples.data()), jlong(samples.size_bytes()));
}

std::string signatureOf(const std::vector<Value>& arguments, const Value& result)
{
    constexpr const char* kTypes[] = {"V", "Z", "I", "F", "Ljava/lang/String;", "Ljava/nio/ByteBuffer;"};
    std::string signature = "(";
    for (const Value& argument : arguments) signature += kTypes[argument.index()];
    return signature + ")" + kTypes[result.index()];
}

jvalue toJava(JNIEnv* java, const Value& value)
{
    jvalue crossing{};
    if (const bool* flag = std::get_if<bool>(&value)) crossing.z = *flag;
    if (const int* number = std::get_if<int>(&value)) crossing.i = *number;
    if (const float* number = std::get_if<float>(&value)) crossing.f = *number;
    if (const std::string* text = std::get_if<std::string>(&value)) crossing.l = toJava(java, *text);
    if (const auto* samples = std::get_if<std::span<const int16_t>>(&value)) crossing.l = toJava(java, *samples);
    return crossing;
}

jmethodID findGetter(const Visit& java, const char* name)
{
    const jclass activity = classes[size_t(Class::activity)];
    return activity ? java->GetStaticMethodID(activity, name, "()Ljava/lang/Object;") : nullptr;
}

// Null when the shell has no such object.
jobject controllerOf(const Visit& java, const char* getter)
{
    const jmethodID method = findGetter(java, getter);
    const jobject controller = method ? java->CallStaticObjectMethod(classes[size_t(Class::activity)], method) : nullptr;
    return java.failed() ? nullptr : controller;
}

// `object` is null for a static method.
Value invoke(const Visit& java, jclass type, jobject object, jmethodID id, const jvalue* a, const Value& absent)
{
    JNIEnv* j = java.get();
    if (std::holds_alternative<bool>(absent))
        return (object ? j->CallBooleanMethodA(object, id, a) : j->CallStaticBooleanMethodA(type, id, a)) != JNI_FALSE;
    if (std::holds_alternative<int>(absent))
        return int(object ? j->CallIntMethodA(object, id, a) : j->CallStaticIntMethodA(type, id, a));
    if (std::holds_alternative<std::string>(absent)) {
        const jobject text = object ? j->CallObjectMethodA(object, id, a) : j->CallStaticObjectMethodA(type, id, a);
        return java->ExceptionCheck() ? "" : fromJava(j, jstring(text));
    }
    object ? j->CallVoidMethodA(object, id, a) : j->CallStaticVoidMethodA(type, id, a);
    return {};
}

}  // namespace

void start(JavaVM* vm)
{
    machine = vm;
    const Visit java;
    for (size_t i = 0; i < classes.size(); ++i) {
        const std::string name = std::string("com/tarnwick/zav/") + kClasses[i];
        const jclass found = java->FindClass(name.c_str());
        if (java.failed()) engine::log("The shell has no class %s", name.c_str());
        classes[i] = found ? jclass(java->NewGlobalRef(found)) : nullptr;
    }
    for (const char* getter : {kChannelKitGetter, kWebViewGetter, kAlipayGetter}) {
        findGetter(java, getter);
        if (java.failed()) engine::log("The shell has no method %s that returns Object", getter);
    }
}

std::string fromJava(JNIEnv* java, jstring text)
{
    if (!text) return {};
    std::u16string units(size_t(java->GetStringLength(text)), u'\0');
    java->GetStringRegion(text, 0, jsize(units.size()), reinterpret_cast<jchar*>(units.data()));
    std::wstring wide;
    for (size_t i = 0; i < units.size(); ++i) {
        const bool isPair = (units[i] & 0xFC00) == 0xD800 && i + 1 < units.size() && (units[i + 1] & 0xFC00) == 0xDC00;
        const char32_t high = units[i];
        wide += wchar_t(isPair ? 0x10000 + ((high & 0x3FF) << 10 | (units[++i] & 0x3FF)) : high);
    }
    return WStrToUTF8(wide);
}

Value call(const Method& method, const std::vector<Value>& arguments, const Value& absent)
{
    const Visit java;
    if (!java) return absent;
    const jobject object = method.controller ? controllerOf(java, method.controller) : nullptr;
    if (method.controller && !object) return absent;  // this channel has no such kit

    const jclass type = classes[size_t(method.type)];
    const std::string signature = signatureOf(arguments, absent);
    const jmethodID id = !type    ? nullptr
                         : object ? java->GetMethodID(type, method.name, signature.c_str())
                                  : java->GetStaticMethodID(type, method.name, signature.c_str());
    if (java.failed() || !id) {
        engine::log("jni:%s 函数不存在", method.name);
        return absent;
    }

    std::vector<jvalue> crossing;
    for (const Value& argument : arguments) {
        crossing.push_back(toJava(java.get(), argument));
        if (!java.failed()) continue;
        engine::log("jni:%s is not called: Java has no memory left", method.name);
        return absent;
    }
    const Value result = invoke(java, type, object, id, crossing.data(), absent);
    if (!java.failed()) return result;
    engine::log("jni:%s threw an exception", method.name);
    return absent;
}

static int turn = 0, failedTurn = -2;  // of the drawing thread

void beginTurn() { ++turn; }

void forgive(const std::exception& fault)
{
    engine::logFault("The game threw an exception: %s", fault.what());
    if (failedTurn == turn - 1) throw;
    failedTurn = turn;
}

}  // namespace zav::java
