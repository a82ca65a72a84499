#!/bin/sh
# ccache, but a precompiled header is made afresh: as long as the old one lies there, ccache looks at it instead of the changed
# headers, and may give back what another checkout once made of theirs.
for word; do
    case $word in *.gch) rm -f "$word" ;; esac
done
exec ccache "$@"
