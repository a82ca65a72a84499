#!/bin/sh
# ccache, but a precompiled header is made afresh, and found again by its files as they are: after another word in a comment the
# compiler no longer recognises a header in the old one, and finds its classes twice.
for word; do
    case $word in *.gch) rm -f "$word" && export CCACHE_DEPEND=1 ;; esac
done
exec ccache "$@"
