#pragma once
// What the process holds, for the benchmarks that look for growth.
#include <GLES2/gl2.h>
#include <malloc.h>

inline double heapBytes() { return double(mallinfo2().uordblks + mallinfo2().hblkhd); }

inline int countTextures()
{
    int count = 0;
    for (GLuint id = 1; id < 100'000; ++id) count += glIsTexture(id);
    return count;
}
