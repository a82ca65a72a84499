// What drawing costs: the layer against a bare OpenGL ES program that draws the same 2,000 sprites, and two crowded scenes.
#include <GLES2/gl2.h>
#include <benchmark/benchmark.h>
#include <dlfcn.h>

#include "desktop/SdlHost.h"
#include "engine/engine.h"

using namespace engine;

static constexpr int kSprites = 2000, kSide = 32;  // pixels
static constexpr Size kFrame{960, 640};

// Without a graphics chip most of the time goes into filling pixels, on both sides. "pixels:0" leaves that out: these two take
// the place of the driver's functions in this program.
static bool fillsPixels = true;

void glClear(GLbitfield mask)
{
    static const auto driver = reinterpret_cast<decltype(&glClear)>(dlsym(RTLD_NEXT, "glClear"));
    if (fillsPixels) driver(mask);
}

void glDrawElements(GLenum mode, GLsizei count, GLenum type, const void* indices)
{
    static const auto driver = reinterpret_cast<decltype(&glDrawElements)>(dlsym(RTLD_NEXT, "glDrawElements"));
    if (fillsPixels) driver(mode, count, type, indices);
}

static const Image& sheet()  // 8 x 8 round figures
{
    static const Image image = [] {
        Image made{256, 256, PixelFormat::rgba8888, {}};
        for (int y = 0; y < 256; ++y)
            for (int x = 0; x < 256; ++x) {
                const bool inside = std::hypot(x % kSide - 15.5f, y % kSide - 15.5f) < 15;
                made.pixels += inside ? std::string{char(x), char(y), '\x80', '\xff'} : std::string(4, '\0');
            }
        return made;
    }();
    return image;
}

struct Mover {
    Point at, speed;
    int figure;
    void move()
    {
        at = at + speed;
        if (at.x < 0 || at.x > 480) speed.x = -speed.x;
        if (at.y < 0 || at.y > 320) speed.y = -speed.y;
    }
};

static std::vector<Mover> movers()
{
    seedRandom(1);
    std::vector<Mover> all;
    for (int i = 0; i < kSprites; ++i)
        all.push_back({{float(random01() * 480), float(random01() * 320)}, {float(random01()), float(random01())}, i % 64});
    return all;
}

static void openContext()
{
    static auto* host = new desktop::SdlHost({.offScreen = true, .sound = false});
    if (engine::host() == host) setHost(nullptr);  // neither side copies its frame into a window
}

static void bareProgram(benchmark::State& state)
{
    openContext();
    GLuint texture, canvas, frameBuffer, vertices, indices;
    auto makeTexture = [](GLuint& id, int width, int height, const void* pixels) {
        glGenTextures(1, &id);
        glBindTexture(GL_TEXTURE_2D, id);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    };
    makeTexture(canvas, 960, 640, nullptr);
    makeTexture(texture, 256, 256, sheet().pixels.data());
    glGenFramebuffers(1, &frameBuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, canvas, 0);
    glViewport(0, 0, 960, 640);

    const char* sources[] = {
        "attribute vec2 p; attribute vec2 t; attribute vec4 c; varying vec2 uv; varying vec4 color;"
        "void main() { gl_Position = vec4(p.x / 240.0 - 1.0, p.y / 160.0 - 1.0, 0, 1); uv = t; color = c; }",
        "precision highp float; varying vec2 uv; varying vec4 color; uniform sampler2D s;"
        "void main() { gl_FragColor = texture2D(s, uv) * color; }"};
    GLuint program = glCreateProgram();
    for (int i = 0; i < 2; ++i) {
        GLuint shader = glCreateShader(i ? GL_FRAGMENT_SHADER : GL_VERTEX_SHADER);
        glShaderSource(shader, 1, &sources[i], nullptr);
        glCompileShader(shader);
        glAttachShader(program, shader);
    }
    for (GLuint i = 0; const char* name : {"p", "t", "c"}) glBindAttribLocation(program, i++, name);
    glLinkProgram(program);
    glUseProgram(program);

    struct Corner {
        float x, y, u, v;
        uint32_t color;
    };
    std::vector<Corner> corners(kSprites * 4);
    std::vector<uint16_t> order;
    for (int i = 0; i < kSprites * 4; i += 4)
        for (int corner : {0, 1, 2, 2, 1, 3}) order.push_back(uint16_t(i + corner));
    glGenBuffers(1, &vertices);
    glBindBuffer(GL_ARRAY_BUFFER, vertices);
    glGenBuffers(1, &indices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(order.size() * 2), order.data(), GL_STATIC_DRAW);
    for (GLuint i = 0; i < 3; ++i) glEnableVertexAttribArray(i);
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Corner), nullptr);
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Corner), reinterpret_cast<void*>(8));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Corner), reinterpret_cast<void*>(16));
    glDisable(GL_SCISSOR_TEST);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);

    std::vector<Mover> all = movers();
    for (auto _ : state) {
        Corner* corner = corners.data();
        for (Mover& mover : all) {
            mover.move();
            const float u = float(mover.figure % 8) / 8, v = float(mover.figure / 8) / 8;
            for (int i = 0; i < 4; ++i) {
                const float right = float(i & 1), up = float(i >> 1);
                *corner++ = {mover.at.x + (right - 0.5f) * 16, mover.at.y + (up - 0.5f) * 16, u + right / 8, v + (1 - up) / 8,
                             0xffffffff};
            }
        }
        glClear(GL_COLOR_BUFFER_BIT);
        glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(corners.size() * sizeof(Corner)), corners.data(), GL_STREAM_DRAW);
        glDrawElements(GL_TRIANGLES, kSprites * 6, GL_UNSIGNED_SHORT, nullptr);
        glFinish();
    }
}

static Ref<Scene> newScene()
{
    openContext();
    auto scene = make<Scene>();
    director().run(scene);
    return scene;
}

static Ref<SpriteFrame> figure(int number, float side = kSide)
{
    static const auto* texture = new Ref<Texture>(make<Texture>(sheet()));
    const Rect place(float(number % 8 * kSide), float(number / 8 * kSide), side, side);
    return make<SpriteFrame>(*texture, place, false, Point{}, Size{side / 2, side / 2});
}

static void movingSprites(benchmark::State& state)
{
    Ref<Scene> scene = newScene();
    std::vector<Mover> all = movers();
    std::vector<Sprite*> sprites;
    for (const Mover& mover : all) sprites.push_back(scene->add(make<Sprite>(figure(mover.figure))));
    for (auto _ : state) {
        for (size_t i = 0; i < all.size(); ++i) {
            all[i].move();
            sprites[i]->setPosition(all[i].at);
        }
        director().step(1 / 60.f);
        glFinish();
    }
    state.counters["draw calls"] = renderer().drawCalls();
}

static void tenThousandNodes(benchmark::State& state)
{
    Ref<Scene> scene = newScene();
    std::vector<Mover> all = movers();
    for (const Mover& mover : all) {  // each with four more below it, so small that drawing them costs little
        Node* group = scene->add(make<Node>(), mover.at);
        for (int i = 0; i < 4; ++i) group->add(make<Sprite>(figure(mover.figure, 2)), {float(i), float(i)});
        group->run(repeatForever(sequence(moveBy(1, {20, 10}), moveBy(1, {-20, -10}))));
    }
    for (auto _ : state) {
        director().step(1 / 60.f);
        glFinish();
    }
    state.counters["draw calls"] = renderer().drawCalls();
}

static void changingLabels(benchmark::State& state)
{
    Ref<Scene> scene = newScene();
    std::vector<Label*> labels;
    for (int i = 0; i < 300; ++i) labels.push_back(scene->add(make<Label>("", 10), {float(i % 6 * 80 + 40), float(i / 6 * 6)}));
    int number = 0;
    for (auto _ : state) {
        for (Label* label : labels) label->setText("剩余时间 " + std::to_string(number++));
        director().step(1 / 60.f);
        glFinish();
    }
    state.counters["draw calls"] = renderer().drawCalls();
}

static void withAndWithoutPixels(benchmark::internal::Benchmark* benchmark)
{
    benchmark->ArgName("pixels")->Arg(1)->Arg(0)->Unit(benchmark::kMillisecond);
    benchmark->Setup([](const benchmark::State& state) { fillsPixels = state.range(0); });
    benchmark->Teardown([](const benchmark::State&) { fillsPixels = true; });
    benchmark->MeasureProcessCPUTime();  // of all threads: without a graphics chip they do its work too
}
BENCHMARK(bareProgram)->Apply(withAndWithoutPixels);
BENCHMARK(movingSprites)->Apply(withAndWithoutPixels);
BENCHMARK(tenThousandNodes)->Apply(withAndWithoutPixels);
BENCHMARK(changingLabels)->Apply(withAndWithoutPixels);
