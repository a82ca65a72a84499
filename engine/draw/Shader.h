#pragma once
// Fragment programs over the one vertex program of the layer, cached by name. They see `v_texCoord`, `v_color` and the
// sampler `u_texture`. Write them in plain OpenGL ES 2.
#include "engine/base/Object.h"

#include <array>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Shader : public Object {
public:
    Shader(std::string name, std::string fragmentSource);
    ~Shader() override;
    void setUniform(std::string_view name, std::array<float, 4> value);  // a float, vec2 or vec3 takes the first ones
    unsigned id() const { return id_; }
    void use();      // by the renderer
    void rebuild();  // after the drawing context was lost

private:
    std::string name_, source_;
    unsigned id_ = 0;
    std::vector<std::pair<std::string, std::array<float, 4>>> uniforms_;
};

// The program of that name; built from the source the first time.
Ref<Shader> shader(const std::string& name, std::string_view fragmentSource);
Ref<Shader> grayShader();

}  // namespace engine
