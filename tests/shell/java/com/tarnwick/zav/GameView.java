package com.tarnwick.zav;

/** The game's screen, without one: it keeps what the game asks for. */
final class GameView {
    static final StringBuilder shown = new StringBuilder();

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
}
