package com.tarnwick.zav.util;

public interface IChannelSDK {
    int getPlatformID();
}
