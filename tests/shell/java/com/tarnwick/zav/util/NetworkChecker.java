package com.tarnwick.zav.util;

public final class NetworkChecker {
    public static boolean IsEnableWIFI() { return true; }
    public static boolean IsEnable3G() { return false; }
}
