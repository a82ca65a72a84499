package com.tarnwick.zav;

import com.tarnwick.zav.util.TimerJavaToC;

/** A shell in small: starts the game, lets it run a few frames, and ends it. Arguments: library, package, writable folder. */
public final class ZaV {
    static native void nativeOnloginOK(String uin, String session, String nickName, int accountType);
    static native void nativeBindCallback(String account, String email, String password, String session, String userType);
    static native void nativeGuestLoginCallback(String account, String email, String session, String userType);
    static native void nativeMessageCallback(String text);
    static native int nativeGetServiceid();
    static native void appDestory();

    public static Object getJNISdkController() { return null; }

    public static void main(String[] arguments) throws Exception {
        System.load(arguments[0]);
        GameView.nativeSetPlaces(arguments[1], arguments[2]);
        GameView.nativeInit(960, 640);
        GameView.nativeInit(1, 1);
        GameView.nativeOnSurfaceCreated();

        nativeOnloginOK("账号", "会话", "风之子", 1);
        nativeBindCallback("feng", "风𠮷@zav", "", "", "0");
        nativeGuestLoginCallback("feng", "", "", "1");
        nativeMessageCallback("服务器维护中𠮷😀");
        GameView.nativeTouch(0, 0, 10, 10);
        GameView.nativeTouch(2, 0, 10, 10);
        GameView.nativePause();
        GameView.nativeResume();
        for (int frame = 0; frame < 3; ++frame) {
            TimerJavaToC.milsecondTickHandler();
            GameView.nativeFrame();
        }
        TimerJavaToC.secondTickHandler();
        Receiver.nativeOnShutDown();
        appDestory();
        System.out.write(("Java saw " + GameView.shown + ", server " + nativeGetServiceid() + "\n").getBytes("UTF-8"));
    }
}
