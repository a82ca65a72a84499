package com.tarnwick.zav;

import com.tarnwick.zav.util.TimerJavaToC;

import java.nio.ByteOrder;
import java.util.function.BooleanSupplier;

/** A shell in small: starts the game, plays up to a game server, and ends it. Arguments: library, package, writable folder. */
public final class ZaV {
    static native void nativeOnloginOK(String uin, String session, String nickName, int accountType);
    static native void nativeBindCallback(String account, String email, String password, String session, String userType);
    static native void nativeGuestLoginCallback(String account, String email, String session, String userType);
    static native void nativeMessageCallback(String text);
    static native int nativeGetServiceid();
    static native void appDestory();

    public static Object getJNISdkController() { return null; }
    public static String getPlatformDesc() { return "desktop"; }

    public static void main(String[] arguments) throws Exception {
        System.load(arguments[0]);
        GameView.nativeSetPlaces(arguments[1], arguments[2]);
        GameView.nativeInit(640, 960);  // the phone is still held upright
        GameView.nativeInit(960, 640);
        GameView.nativeOnSurfaceCreated();

        playUntil(() -> GameView.music != null);
        say("music of " + GameView.music.order(ByteOrder.nativeOrder()).asShortBuffer().remaining() + " samples");
        playUntil(() -> {
            tap(480, 584);  // into the game
            return nativeGetServiceid() != 0;
        });
        playUntil(() -> {
            loseActivity();
            return GameView.shown.length() > 0;
        });
        loseActivity();

        nativeOnloginOK("账号", "会话", "风之子", 1);
        nativeBindCallback("feng", "风𠮷@zav", "", "", "0");
        nativeGuestLoginCallback("feng", "", "", "1");
        nativeMessageCallback("服务器维护中𠮷😀");
        play(3);
        TimerJavaToC.secondTickHandler();
        Receiver.nativeOnShutDown();
        appDestory();
        say("Java saw " + GameView.shown + ", server " + nativeGetServiceid());
    }

    private static void play(int frames) throws Exception {
        for (; frames > 0; --frames) {
            TimerJavaToC.milsecondTickHandler();
            GameView.nativeFrame();
            Thread.sleep(2);
        }
    }

    private static void playUntil(BooleanSupplier isSo) throws Exception {
        final long end = System.nanoTime() + 60_000_000_000L;
        for (play(20); !isSo.getAsBoolean() && System.nanoTime() < end;) play(20);
    }

    private static void tap(float x, float y) {
        GameView.nativeTouch(0, 0, x, y);
        GameView.nativeTouch(2, 0, x, y);
    }

    /** The system takes the activity away while the player is elsewhere, and the process lives on. */
    private static void loseActivity() {
        GameView.nativePause();
        appDestory();
        GameView.nativeInit(960, 640);
        GameView.nativeResume();
    }

    private static void say(String line) throws Exception { System.out.write((line + "\n").getBytes("UTF-8")); }
}
