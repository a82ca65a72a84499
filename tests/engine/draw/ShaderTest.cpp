#include <gtest/gtest.h>

#include "CheckShader.h"

using namespace engine;

TEST(ShaderTest, PhonesTakeTheLayersShaders)
{
    EXPECT_EQ(complaints(*grayShader()), "");
    EXPECT_NE(complaints(Shader("void main() { float one = 1; gl_FragColor = vec4(one); }")), "") << "the check can fail";
    EXPECT_NE(complaints(Shader("void main() { int i = 0; while (i < 9) ++i; gl_FragColor = vec4(0.0); }")), "");
}
