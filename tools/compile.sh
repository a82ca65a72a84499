#!/bin/sh
# ccache, which finds in a fresh clone what was compiled in another folder, precompiled headers included.
export CCACHE_BASEDIR="${0%/tools/*}" CCACHE_NOHASHDIR=1 CCACHE_INODECACHE=1
export CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime

# But a precompiled header is made afresh: as long as the old one lies there, ccache looks at it instead of the changed
# headers. And it is looked up by these as they are, not without their comments: after another word in one the compiler does not
# recognise a header in an old precompiled one, and finds its classes twice. Without `include_file_*` none is kept whose headers
# changed while it was made.
for word; do
    case $word in *.gch) rm -f "$word" && export CCACHE_DEPEND=1 CCACHE_SLOPPINESS=pch_defines,time_macros ;; esac
done
exec ccache "$@"
