#pragma once
// Fragment programs over the one vertex program of the layer. Their source begins after the declarations that all share: it
// sees `v_texCoord`, `v_color` and the sampler `u_texture`, whose colours are multiplied by alpha. Plain OpenGL ES 2 only.
#include "engine/base/Object.h"

#include <array>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Shader : public Object {
public:
    explicit Shader(std::string_view fragment);
    ~Shader() override;
    void setUniform(std::string_view name, std::vector<float> value);  // as many as it has: {0.5f} for a float
    const std::string& source() const { return source_; }              // with the shared declarations

    // --- for the renderer
    enum Attribute { kPosition, kTexCoord, kColor };
    void use(const std::array<float, 4>& view);  // scale and offset from the world to the target

private:
    struct Uniform {
        std::string name;
        std::vector<float> value;
    };
    friend void restoreShaders();
    std::string source_;
    unsigned id_ = 0;
    std::vector<Uniform> uniforms_;
};

// The program of that name, made from the source the first time.
Ref<Shader> shader(const std::string& name, std::string_view fragment);
Ref<Shader> grayShader();

void restoreShaders();                     // after the drawing context was lost
std::vector<Ref<Shader>> livingShaders();  // for tests

}  // namespace engine
