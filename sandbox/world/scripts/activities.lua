-- The practice world's activity page: the sign-in, the gifts of the season, and the chests.
local activities = {}

local tabs = {"signIn", "gifts", "chests"}
-- An item, and the large picture that stands for it; "0" is none.
local gifts = {{1802, "0"}, {1821, "0"}, {2302, "0"}, {1801, "partner14"}}

local function newFrame(layout)
    local page = buildLayout(layout)
    OnActEnter(page)
    page:find("close"):onTap(function()
        OnActExit(page)
        PopUI(page)
    end)
    return page
end

local function showTab(page, chosen)
    for _, tab in ipairs(tabs) do
        page:find(tab .. "Panel"):setVisible(tab == chosen)
        page:find(tab .. "Tab"):setPicture(tab == chosen and "actTabChosen.png" or "actTab.png")
    end
end

function activities.newPage()
    local page = newFrame("UIStudio/activityPage.json")
    showPerdayAward(page:find("signInPanel"))
    page:find("chestsPanel"):add(require("scripts.chests").newPage(), 0, 0)
    for place, gift in ipairs(gifts) do
        page:find("gift" .. place):onTap(function()
            showGiftsPkg(page, 80 + 80 * place, 170, 0, gift[1], 0, gift[2])
        end)
    end
    for _, tab in ipairs(tabs) do
        page:find(tab .. "Tab"):onTap(function() showTab(page, tab) end)
    end
    page:find("recharge"):onTap(function() gotoRecharge(page) end)
    showTab(page, tabs[1])
    return page
end

function activities.newWebPage(kind)
    local page = newFrame("UIStudio/activityWebPage.json")
    showActWeb(page:find("web"), kind)
    return page
end

return activities
