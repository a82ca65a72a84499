package com.tarnwick.zav.util;

public final class TimerJavaToC {
    public static native void milsecondTickHandler();
    public static native void secondTickHandler();
}
