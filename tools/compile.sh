#!/bin/sh
# ccache, but a precompiled header is made afresh: as long as the old one lies there, ccache looks at it instead of the changed
# headers. And it is looked up by these as they are, not without their comments: after another word in one the compiler does not
# recognise a header in an old precompiled one, and finds its classes twice.
for word; do
    case $word in *.gch) rm -f "$word" && export CCACHE_DEPEND=1 ;; esac
done
exec ccache "$@"
