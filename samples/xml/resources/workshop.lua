-- Fills the window of workshop.xml, as a screen's script would, and tells of its clicks.
local COLUMNS = "main_full_page/body/columns_root/"
local ORDERS = {
    { "Planks for the landing", "res_wood" }, { "A wall for the mill", "res_stone" }, { "The ferryman's wages", "res_gold" },
    { "Oars, a dozen", "res_wood" }, { "Steps down to the water", "res_stone" },
    { "A bell for the far bank", "res_gold" }, { "A roof for the shed", "res_wood" },
}
local PRICES = { "Goods", "Buy", "Sell", "Wood", "4", "3", "Stone", "9", "8", "Bread", "2", "1", "Rope", "6", "4", "Fireworks", "30", "12" }
local PRIZES = { "res_gold", "res_wood", "res_stone" }

local window

local function part(root, path, class)
    return root:Find(path).SceneObject:Get(class)
end

local function show_order(row, _, index)
    part(row, "name_lb", "Text").Content = ORDERS[index + 1][1]
    ZVUINew.SetImg(ORDERS[index + 1][2], row, "icon_img")
    part(row, "state_tab_group", "ZVUITabGroup"):Active(index < 3 and "open_tab_status" or "done_tab_status")
end

local function show_prize(item, icon)
    part(item, "prize_reward", "ZVUIReward"):UpdateView("resource", function(look)
        ZVUINew.SetImg(icon, look, "icon")
        part(look, "count", "Text").Content = "120"
    end, nil)
end

local function name_buttons(group, names)
    for _, name in ipairs(names) do
        for _, label in ipairs({ "name_lb", "selected_tab_status/label", "unselect_tab_status/label" }) do
            local text = window:Find(COLUMNS .. group .. "/" .. name:lower() .. "_group_btn/" .. label)
            if text then
                text.SceneObject:Get("Text").Content = name
            end
        end
    end
end

local function show_market(tab, fades)
    part(window, COLUMNS .. "market_root/market_tab_group", "ZVUIAlphaTabGroup"):Active(tab .. "_tab_status", fades, nil, nil)
end

local CLICKS = {
    order_item = function(row) part(window, COLUMNS .. "orders_root/orders_list_view", "ZVUIListView"):SetSelectTrans(row) end,
    prices_group_btn = function() show_market("prices", true) end,
    guild_group_btn = function() show_market("guild", true) end,
    build_btn = function() ZVUINew.SetActiveSelf(true, window, "ask_pop_page") end,
    ok_btn = function() ZVUINew.SetActiveSelf(false, window, "ask_pop_page") end,
}

ZVUIEvent.SetClickCallback(function(key, button)
    print(key)
    local click = CLICKS[key:match("^Workshop:action_(.*)")]
    if click and window and button:IsBelow(window) then
        click(button)
    end
end)

function Fill(root)
    window = root
    name_buttons("orders_root/filter_btn_group", { "All", "Open", "Done" })
    name_buttons("market_root/market_btn_group", { "Prices", "Guild" })
    show_market("prices", false)

    local orders = part(window, COLUMNS .. "orders_root/orders_list_view", "ZVUIListView")
    orders:AddItemsByIndexOneType("order_item", true, #ORDERS, orders:AddSetItemFunc(show_order, true))
    orders:UpdateView(true)
    orders:SetSelectIndex(1)

    local prizes = part(window, COLUMNS .. "order_root/rewards_list", "ZVUIList")
    prizes:AddItems("prize_item", PRIZES, show_prize)
    prizes:UpdateView()

    local prices = part(window, COLUMNS .. "market_root/market_tab_group/prices_tab_status/prices_grid", "ZVUIGrid")
    prices:AddItems("cell_lb", PRICES, function(cell, text) cell.SceneObject:Get("Text").Content = text end, nil)
    prices:UpdateView(3, 2)

    local news = part(window, "main_full_page/foot/news_root/news_marquee", "ZVUIMarquee")
    news:AddItems("line_lb", { "The market pays double for stone this week." }, function(line, text)
        line.SceneObject:Get("Text").Content = text
    end, true)
    news:UpdateView(0, -1)
end
