package com.tarnwick.zav;

final class Receiver {
    static native void nativeOnShutDown();
}
