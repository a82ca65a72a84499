-- The entry of the scripts. The game calls the functions below by these names. An update may replace one module alone, so each
-- is asked for when it is used.
local function activities() return require "scripts.activities" end
local function chests() return require "scripts.chests" end

-- The operation codes that OnNetMsg wants to see.
interestProtocols = {[chests().code] = true}

function Initialize()
    print("scripts are ready")
end

function OnNetMsg(code, packet)
    if code == chests().code then chests().onOpened(packet) end
end

-- The page behind the activity button of the main screen, or with 199 one of the operator's web pages.
function getActivetyPage(a, b)
    return a == 199 and activities().newWebPage(b) or activities().newPage()
end

-- The tabs of the activity centre's rewards. The game has pages of its own for the two without a text.
activityTabs = {chests = {text = "每日宝匣", id = 1}, fillCash = {}, firstCash = {}}

-- The page of such a tab.
function onActivetyClick(id)
    return chests().newPage()
end
