#include "engine/draw/Shader.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <map>
#include <set>

#include "engine/base/Log.h"
#include "engine/draw/Renderer.h"

namespace engine {

static const char* const kVertexSource = R"(
attribute vec2 a_position;
attribute vec2 a_texCoord;
attribute vec4 a_color;
uniform vec4 u_view;
varying vec2 v_texCoord;
varying vec4 v_color;
void main()
{
    gl_Position = vec4(a_position * u_view.xy + u_view.zw, 0.0, 1.0);
    v_texCoord = a_texCoord;
    v_color = a_color;
}
)";

// Medium precision cannot name every pixel of a large sheet.
static const char* const kDeclarations = R"(
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
varying vec2 v_texCoord;
varying vec4 v_color;
uniform sampler2D u_texture;
)";

static std::set<Shader*>& living()
{
    static auto* all = new std::set<Shader*>;
    return *all;
}

static unsigned compile(GLenum kind, const char* source)
{
    unsigned id = glCreateShader(kind);
    glShaderSource(id, 1, &source, nullptr);
    glCompileShader(id);
    return id;
}

static unsigned link(const std::string& fragment)
{
    unsigned program = glCreateProgram();
    for (unsigned part : {compile(GL_VERTEX_SHADER, kVertexSource), compile(GL_FRAGMENT_SHADER, fragment.c_str())}) {
        glAttachShader(program, part);
        glDeleteShader(part);  // with the program
    }
    glBindAttribLocation(program, Shader::kPosition, "a_position");
    glBindAttribLocation(program, Shader::kTexCoord, "a_texCoord");
    glBindAttribLocation(program, Shader::kColor, "a_color");
    glLinkProgram(program);
    int linked = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &linked);
    if (!linked) {
        char text[1000] = "";
        glGetProgramInfoLog(program, sizeof text, nullptr, text);
        logFault("A shader does not link: %s\n%s", text, fragment.c_str());
    }
    return program;
}

Shader::Shader(std::string_view fragment) : source_(kDeclarations)
{
    source_ += fragment;
    living().insert(this);
}

Shader::~Shader()
{
    living().erase(this);
    if (id_) glDeleteProgram(id_);
}

void Shader::setUniform(std::string_view name, std::vector<float> value)
{
    auto known = std::find_if(uniforms_.begin(), uniforms_.end(), [&](const Uniform& u) { return u.name == name; });
    if (known != uniforms_.end() && known->value == value) return;
    renderer().flush();  // what waits was meant to be drawn with the old one
    if (known == uniforms_.end())
        uniforms_.push_back({std::string(name), std::move(value)});
    else
        known->value = std::move(value);
}

void Shader::use(const std::array<float, 4>& view)
{
    if (!id_) id_ = link(source_);
    glUseProgram(id_);
    glUniform4fv(glGetUniformLocation(id_, "u_view"), 1, view.data());
    for (const auto& [name, value] : uniforms_) {
        const int place = glGetUniformLocation(id_, name.c_str());
        if (value.size() == 1) glUniform1fv(place, 1, value.data());
        if (value.size() == 2) glUniform2fv(place, 1, value.data());
        if (value.size() == 3) glUniform3fv(place, 1, value.data());
        if (value.size() == 4) glUniform4fv(place, 1, value.data());
    }
}

void restoreShaders()
{
    for (Shader* shader : living()) shader->id_ = 0;  // built again when it is used
}

std::vector<Ref<Shader>> livingShaders() { return {living().begin(), living().end()}; }

Ref<Shader> shader(const std::string& name, std::string_view fragment)
{
    static auto* known = new std::map<std::string, Ref<Shader>>;
    Ref<Shader>& found = (*known)[name];
    if (!found) found = make<Shader>(fragment);
    return found;
}

Ref<Shader> grayShader()
{
    return shader("gray", R"(
void main()
{
    vec4 color = texture2D(u_texture, v_texCoord);
    gl_FragColor = vec4(vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114))), color.a);
}
)");
}

}  // namespace engine
