package com.tarnwick.zav.util;

import java.io.File;

public final class FileUtils {
    public static boolean removeAnyFile(String path) {
        File file = new File(path);
        File[] inside = file.listFiles();
        if (inside != null) for (File each : inside) removeAnyFile(each.getPath());
        return file.delete();
    }
}
