// Whether phones would take the shaders: the desktop's driver takes much that plain OpenGL ES 2 refuses.
#include "engine/draw/Shader.h"

#include <fstream>

#include "Components/pictures/ShaderSprite.h"
#include "tests/TestClient.h"

using namespace engine;

// What glslangValidator has against it; empty when it is fine.
static std::string complaints(const Shader& shader)
{
    const std::string base = testing::TempDir() + "shader" + std::to_string(getpid());
    std::ofstream(base + ".frag") << shader.source();
    // Its limits, without what version 2 leaves open to the chip: loops and indices that are not constant.
    const std::string command =
        "(glslangValidator -c | sed -E 's/^(nonInductiveForLoops|whileLoops|doWhileLoops|general.*Indexing) 1/\\1 0/' > " +
        base + ".conf && glslangValidator " + base + ".frag " + base + ".conf) 2>&1";
    std::string output;
    FILE* pipe = popen(command.c_str(), "r");
    for (int c; (c = fgetc(pipe)) != EOF;) output += char(c);
    const bool fine = pclose(pipe) == 0 && shader.source().find("#version") == std::string::npos;
    std::remove((base + ".frag").c_str());
    std::remove((base + ".conf").c_str());
    return fine ? "" : output + shader.source();
}

TEST(ShaderTest, PhonesTakeAllOfThem)
{
    TestClient client;
    auto* sprite = client.stage().add(make<zav::HightlightSprite>());
    sprite->setHightlight(true);
    sprite->setHuitu(true);
    auto gray = grayShader();
    auto silhouette = make<zav::BlackSprite>(Ref<Texture>(), 0.5f);
    client.picture();  // makes the usual one
    EXPECT_GE(livingShaders().size(), 5u);
    for (const Ref<Shader>& shader : livingShaders()) EXPECT_EQ(complaints(*shader), "");
}

TEST(ShaderTest, TheCheckFindsWhatOnlyDesktopsTake)
{
    EXPECT_NE(complaints(Shader("void main() { float one = 1; gl_FragColor = vec4(one); }")), "");
    EXPECT_NE(complaints(Shader("void main() { int i = 0; while (i < 9) ++i; gl_FragColor = vec4(0.0); }")), "");
}
