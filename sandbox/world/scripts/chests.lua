-- Three chests a day, each with some silver: a tab of the activity page, and of the activity centre.
local chests = {code = 200}

local names = {"木匣", "银匣", "金匣"}
local mark = 1 -- its "!" among those of the activities
local page -- the open one; its widgets know when it is gone

local function open(chest)
    local request = genPacket(chests.code)
    request:luaWriteByte(chest)
    SendPacket(request)
end

function chests.newPage()
    if getActHotTipByIndex(mark) == 0 then knownHotTip(mark) end
    page = buildLayout("UIStudio/chestsPage.json")
    for chest = 1, #names do
        page:find("chest" .. chest):onTap(function() open(chest) end)
    end
    return page
end

-- The reply: result, chest, silver in it.
function chests.onOpened(packet)
    local isOpen, message = pcall(function() return page:find("message") end)
    if not isOpen then return end
    if packet:luaReadShort() ~= 0 then
        message:setText("这只宝匣今天已经打开过了")
        return
    end
    local chest, silver = packet:luaReadByte(), packet:luaReadLong()
    page:find("chest" .. chest):setEnabled(false)
    page:find("opened" .. chest):setVisible(true)
    message:setText(names[chest] .. "里有" .. silver .. "银币")
end

return chests
