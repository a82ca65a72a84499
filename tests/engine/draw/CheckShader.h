#pragma once
// Whether a phone would take a shader. The desktop's driver takes much that plain OpenGL ES 2 refuses.
#include <cstdio>
#include <fstream>
#include <string>

#include "engine/draw/Shader.h"

// What glslangValidator has against it; empty when it is fine.
inline std::string complaints(const engine::Shader& shader)
{
    const std::string base = testing::TempDir() + "shader" + std::to_string(getpid());
    std::ofstream(base + ".frag") << shader.source();
    auto run = [](const std::string& command) {
        std::string output;
        FILE* pipe = popen((command + " 2>&1").c_str(), "r");
        for (int c; (c = fgetc(pipe)) != EOF;) output += char(c);
        return pclose(pipe) == 0 ? "" : command + "\n" + output;
    };
    // Its limits, without what version 2 leaves open to the chip: loops and indices that are not constant.
    std::string found =
        run("glslangValidator -c | sed -E 's/^(nonInductiveForLoops|whileLoops|doWhileLoops|general.*Indexing) 1/\\1 0/' > " +
            base + ".conf && glslangValidator " + base + ".frag " + base + ".conf");
    if (shader.source().find("#version") != std::string::npos) found += "It names a version.";
    std::remove((base + ".frag").c_str());
    std::remove((base + ".conf").c_str());
    return found;
}
