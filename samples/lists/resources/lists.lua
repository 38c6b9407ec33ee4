-- Fills a script window with six kinds of list. The data stays here: a list knows only counts, and calls back with an index from 0.
local NAMES = { "Orla", "Bram", "Tilda", "Fenn", "Maren", "Osric", "Wren" }
local COLORS = { Color(1, 1, 1, 1), Color(0.6, 1, 0.7, 1), Color(1, 0.7, 0.6, 1), Color(0.65, 0.8, 1, 1), Color(1, 0.9, 0.5, 1) }
local TALK = {
    "The ferry is late again.",
    "Raiders were seen at the old quarry. Bring your bows, and somebody wake the herbalist!",
    "On my way.",
    "Who left twelve kegs of fireworks beside the sawmill? The worker is asking, and he isn't asking kindly. Move them before dusk.",
}
local PRICES = {
    "Goods", "Buy", "Sell",
    "Wood", "4", "3",
    "Dressed stone from the upper quarry", "9", "7",
    "Bread", "2", "1",
    "Fireworks", "30", "none",
}

local window
local guards = {}
local next_number = 1
local chat_lines = 0

local function part(root, path, class)
    return root:Find(path).SceneObject:Get(class)
end

local function list_of(card)
    return part(window, card .. "/list", "ZVUIListView")
end

local function new_guard()
    next_number = next_number + 1
    return next_number - 1
end

-- ---- the long list

local function show_guard(row, _, index)
    local number = guards[index + 1]
    part(row, "label", "Text").Content = string.format("%d  %s", number, NAMES[number % #NAMES + 1])
    part(row, "icon", "Image").Color = COLORS[number % #COLORS + 1]
    row:Find("sparks").SceneObject.Active = number % 5 == 2
    part(row, "button", "ZVUIEvent").onClick = function() print("Guard " .. number .. " is hailed") end
end

-- The hashes tell the list which old row is which new one, so that it can animate the difference.
local function commit_guards(from_start)
    local list = list_of("long")
    local hashes, positions = {}, {}
    for position, number in ipairs(guards) do
        hashes[position] = tostring(number)
        positions[position] = position
    end
    list:AddItemsByIndexOneType("row", true, #guards, list:AddSetItemFunc(show_guard, true), hashes, positions)
    list:UpdateView(from_start, true)
end

local function first_in_view()
    return math.min(#guards, math.floor(math.max(0, list_of("long"):GetScrollPos().Y) / 88) + 2)
end

-- ---- the others

-- The newest line has the index 0 and stands at the bottom. Each is bound to be measured, and sizes itself here.
local function show_chat_line(row, _, index)
    local number = chat_lines - index
    local label = part(row, "label", "Text")
    label.Content = "<color=#f5b942>" .. NAMES[number % #NAMES + 1] .. ":</color> " .. TALK[number % #TALK + 1]
    ZVUILayout.SetRectSize(row, row.Rect.Width, label.PreferredHeight + 16)
end

local function chat(more)
    local list = list_of("chat")
    chat_lines = chat_lines + more
    list:AddItemsByIndexOneType("line", false, chat_lines, list:AddSetItemFunc(show_chat_line, true))
    list:UpdateView(true, false)
end

local function show_page(page, _, page_index)
    local list = part(page, "list", "ZVUIListView")
    list:AddItemsByIndexOneType("line", true, 30, list:AddSetItemFunc(function(row, _, index)
        part(row, "label", "Text").Content = string.format("Page %d, line %d", page_index + 1, index + 1)
        row:Find("sparks").SceneObject.Active = index % 4 == 0 and index > 0
    end, true))
    list:UpdateView(true)
end

local function fill_pager()
    local pager = list_of("pager")
    pager:AddItemsByIndexOneType("page", true, 6, pager:AddSetItemFunc(show_page, true))
    pager:UpdateView(true)
    pager:SetEndDragCallback(function()
        pager:PreviewIndex(math.floor((pager:GetScrollPos().X + pager.ViewPortWidth / 2) / 320), false, nil)
    end)
end

local function fill_bag()
    local bag = list_of("bag")
    bag:AddItemsByIndexOneType("tile", true, 120, bag:AddSetItemFunc(function(tile, _, index)
        part(tile, "label", "Text").Content = tostring(index * 7 % 23 + 1)
        part(tile, "icon", "Image").Color = COLORS[index % #COLORS + 1]
        tile.SceneObject:Get("ZVUIEvent").onClick = function() bag:SetSelectIndex(index) end
    end, true))
    bag:UpdateView(true, true)
    bag:SetSelectIndex(1)
end

local function fill_table()
    local grid = part(window, "table/grid", "ZVUIGrid")
    local show = grid:AddSetItemFunc(function(cell, _, index) cell.SceneObject:Get("Text").Content = PRICES[index + 1] end, true)
    grid:AddItemsByIndexOneType("text", #PRICES, show, -1)
    grid:UpdateView(3, 3)
end

local function fill_ticker()
    local ticker = part(window, "ticker", "ZVUIMarquee")
    local news = { "The ferry leaves at dawn, whatever the raiders say.", "The market pays double for stone this week." }
    ticker:AddItems("news", news, function(item, text) item.SceneObject:Get("Text").Content = text end, true)
    ticker:UpdateView(0, -1)
end

local KEYS = {
    S = function()
        local first = math.min(first_in_view(), #guards - 3)
        for _ = 1, 2 do
            table.insert(guards, first + 3, table.remove(guards, first))
        end
        commit_guards(false)
    end,
    R = function()
        table.remove(guards, first_in_view())
        commit_guards(false)
    end,
    A = function()
        table.insert(guards, first_in_view(), new_guard())
        commit_guards(false)
    end,
    J = function() list_of("long"):PreviewIndex(4999, true, nil) end,
    C = function() chat(1) end,
}

MsgManager.AddListener("sample:key", function(param)
    if window and KEYS[param.key] then
        KEYS[param.key]()
    end
end)

-- The scene compares the rows with this.
Guards = guards

for position = 1, 10000 do
    guards[position] = new_guard()
end

ZVUIManager.InitViewLayer({ "Closed", "Main", "Loading" })
ResMgr.LoadView("UI/View/Lists_uiwindow", function(_, trans)
    if not trans then
        return
    end
    window = trans
    ZVUIManager.SetViewLayer(window, ZVUIManager.GetViewLayerByName("Main"))
    window.SceneObject:Get("ViewBaseLua"):SetWinDepth(1000)
    commit_guards(true)
    chat(12)
    fill_pager()
    fill_bag()
    fill_table()
    fill_ticker()
end, nil, ZVUIManager.root:Find("Main").SceneObject)
