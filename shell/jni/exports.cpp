// The functions that the shell's Java classes declare as native. Each hands its texts on to shell/Callbacks.h.
#include "shell/Callbacks.h"
#include "shell/jni/Java.h"
#include "shell/jni/JavaShell.h"

using namespace zav;
using java::fromJava;
using java::guarded;

extern "C" JNIEXPORT jint JNI_OnLoad(JavaVM* vm, void*)
{
    static JavaShell phone;
    java::start(vm);
    setShell(&phone);
    return JNI_VERSION_1_4;
}

#define FROM_JAVA(result, name) extern "C" JNIEXPORT result JNICALL Java_com_tarnwick_zav_##name

// --- timers and the program's end
FROM_JAVA(void, util_TimerJavaToC_milsecondTickHandler)(JNIEnv*, jobject) { guarded(callbacks::fastTick); }
FROM_JAVA(void, util_TimerJavaToC_secondTickHandler)(JNIEnv*, jobject) { guarded(callbacks::secondTick); }
FROM_JAVA(void, ZaV_appDestory)(JNIEnv*, jobject) { guarded(callbacks::activityEnds); }
FROM_JAVA(void, Receiver_nativeOnShutDown)(JNIEnv*, jobject) { guarded(callbacks::shutDown); }

// --- the channel's kit
FROM_JAVA(void, Alipay_AlipayController_payResultHandler)(JNIEnv*, jobject, jint result)
{
    guarded([&] { callbacks::paid(result != 0); });
}
FROM_JAVA(void, ZaV_nativeOnloginOK)(JNIEnv* java, jobject, jstring uin, jstring session, jstring nickName, jint accountType)
{
    guarded([&] { callbacks::loggedIn(fromJava(java, uin), fromJava(java, session), fromJava(java, nickName), accountType); });
}
FROM_JAVA(void, ZaV_OnSwitchAccount)(JNIEnv*, jobject) {}
FROM_JAVA(void, ZaV_OnBuyOK)(JNIEnv*, jobject) {}
FROM_JAVA(void, ZaV_OnBuyErr)(JNIEnv*, jobject) {}
FROM_JAVA(void, ZaV_OnUserInfoChange)(JNIEnv* java, jobject, jstring nickName)
{
    guarded([&] { callbacks::userInfoChanged(fromJava(java, nickName)); });
}
FROM_JAVA(void, ZaV_nativeLogoutHandler)(JNIEnv*, jobject) { guarded(callbacks::loggedOut); }
FROM_JAVA(void, ZaV_nativeMessageCallback)(JNIEnv* java, jobject, jstring text)
{
    guarded([&] { callbacks::showMessage(fromJava(java, text)); });
}
FROM_JAVA(jint, ZaV_nativeGetServiceid)(JNIEnv*, jobject) { return guarded(callbacks::serviceId); }

// --- the publisher's kit
static callbacks::KitAccount account(JNIEnv* java, jstring name, jstring email, jstring password, jstring session, jstring type)
{
    return {fromJava(java, name), fromJava(java, email), fromJava(java, password), fromJava(java, session),
            fromJava(java, type)};
}
FROM_JAVA(void, ZaV_nativeLoginCallback)
(JNIEnv* java, jobject, jstring name, jstring email, jstring password, jstring session, jstring type)
{
    guarded([&] { callbacks::accountLoggedIn(account(java, name, email, password, session, type)); });
}
FROM_JAVA(void, ZaV_nativeRegistCallback)
(JNIEnv* java, jobject, jstring name, jstring email, jstring password, jstring session, jstring type)
{
    guarded([&] { callbacks::accountRegistered(account(java, name, email, password, session, type)); });
}
FROM_JAVA(void, ZaV_nativeBindCallback)
(JNIEnv* java, jobject, jstring name, jstring email, jstring password, jstring session, jstring type)
{
    guarded([&] { callbacks::accountBound(account(java, name, email, password, session, type)); });
}
FROM_JAVA(void, ZaV_nativeChangeCallback)(JNIEnv* java, jobject, jstring email, jstring password)
{
    guarded([&] { callbacks::passwordChanged(fromJava(java, email), fromJava(java, password)); });
}
FROM_JAVA(void, ZaV_nativeGuestLoginCallback)
(JNIEnv* java, jobject, jstring name, jstring email, jstring session, jstring type)
{
    guarded([&] { callbacks::guestLoggedIn(account(java, name, email, nullptr, session, type), false); });
}
FROM_JAVA(void, ZaV_nativeGuestSecondCallback)
(JNIEnv* java, jobject, jstring name, jstring email, jstring session, jstring type)
{
    guarded([&] { callbacks::guestLoggedIn(account(java, name, email, nullptr, session, type), true); });
}
