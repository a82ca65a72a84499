package com.tarnwick.zav.util;

/** No build number: an old shell. */
public final class GameInfo {
    public static String getDeviceModel() { return "青竹😀"; }
    public static String getDeviceUUID() { return null; }
    public static String getMacAddress() { throw new IllegalStateException("no permission"); }
    public static String getAppVersion() { return "1.2.3"; }
}
