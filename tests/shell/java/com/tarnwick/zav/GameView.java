package com.tarnwick.zav;

import java.nio.ByteBuffer;

/** The game's screen, without one: it keeps what the game asks for. */
final class GameView {
    static final StringBuilder shown = new StringBuilder();
    static ByteBuffer music;

    static native void nativeSetPlaces(String packageFolder, String writableFolder);
    static native void nativeInit(int width, int height);
    static native void nativeOnSurfaceCreated();
    static native void nativeFrame();
    static native void nativePause();
    static native void nativeResume();
    static native void nativeTouch(int phase, int finger, float x, float y);
    static native void nativeInsertText(String text);
    static native void nativeDeleteBackward();

    static String getPackageName() { return "com.tarnwick.zav"; }
    static void showMessage(String text, String title) { shown.append(text); }
    static void finish() { shown.append(" end"); }

    static int playSound(ByteBuffer samples, boolean loop) {
        if (loop) music = samples;
        return 0;
    }
    static void stopSound(int channel) { music = null; }
    static void pauseSound(int channel) {}
    static void resumeSound(int channel) {}
}
