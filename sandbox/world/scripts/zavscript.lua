-- The entry of the scripts. The game calls the functions below by these names.
local chests = require "scripts.chests"

-- The operation codes that OnNetMsg wants to see.
interestProtocols = {[chests.code] = true}

function Initialize()
    print("scripts are ready")
end

function OnNetMsg(code, packet)
    if code == chests.code then chests.onOpened(packet) end
end

-- The page behind the activity button of the main screen.
function getActivetyPage(a, b)
    return chests.newPage()
end

-- The page of an entry of the attendance window.
function onActivetyClick(id)
    return chests.newPage()
end
