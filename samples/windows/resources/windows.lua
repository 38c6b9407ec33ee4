-- Installs the view layers and opens windows in three of them, some at a fixed depth and the others at an automatic one.
local LAYERS = { "Closed", "Scene", "Main", "Dialog", "Loading", "Top" }

-- The position in this list is the window's key. Compiled plugins always open in the layer "Loading".
local WINDOWS = {
    { name = "Map", layer = "Scene", depth = 500 },
    { name = "Town", layer = "Scene" },
    { name = "Heroes", layer = "Main" },
    { name = "Mail", layer = "Main" },
    { name = "Shop", layer = "Dialog", depth = 2000 },
    { name = "Settings", layer = "Dialog", depth = 2500 },
    { name = "Note", compiled = true },
    { name = "Ranking", layer = "Dialog" },
}

local function find(window)
    return ZVUIManager.GetViewTrans(window.name)
end

local function is_open(window)
    return ZVUIWindow.GetViewActive(find(window))
end

local function raise(window)
    ZVUIUtils.SetWinAutoDepth(find(window), 1, 100)
end

local function open(window)
    local component = ZVUIManager.CreateWindow(window.name, true, nil, ZVUIManager.GetViewLayerByName(window.layer))
    component.SceneObject.Active = true         -- without a controller, a new window stays hidden
    if window.depth then
        component:SetStaticDepth(window.depth)
    else
        raise(window)
    end
end

local function close(window)
    if is_open(window) then
        find(window).SceneObject.Active = false
    end
end

local function is_on_top(window)
    local depth = ZVUINew.GetWinDepth(window.name)
    for _, other in ipairs(WINDOWS) do
        if other ~= window and other.layer == window.layer and is_open(other) and ZVUINew.GetWinDepth(other.name) >= depth then
            return false
        end
    end
    return true
end

local function report(heading)
    print(heading)
    for key, window in ipairs(WINDOWS) do
        local trans = find(window)
        if trans then
            local layer = LAYERS[ZVUIManager.GetViewLayer(trans) + 1]
            local place = string.format("layer %s, depth %d, sibling %d", layer, ZVUINew.GetWinDepth(trans), trans.SiblingIndex)
            print(string.format("  %s: %s%s", window.name, place, is_open(window) and "" or ", hidden"))
            ZVUIUtils.SetLabel(trans:Find("card/title"), key .. "  " .. window.name)
            if not window.compiled then
                ZVUIUtils.SetLabel(trans:Find("card/text"), place)
            end
        end
    end
end

local function toggle_note(note)
    local param = Hashtable()
    param.text = "A compiled plugin made this window when the script sent it a message. Its layer lies above the others."
    MsgManager.Broadcast(is_open(note) and "Note:action_close" or "Note:action_open", param)
end

-- A full pool destroys all of its hidden windows before it takes a new one.
local function open_eighth(window)
    close(WINDOWS[1])
    close(WINDOWS[3])
    open(window)
end

MsgManager.AddListener("sample:key", function(param)
    local key = tonumber(param.key:match("^Digit(%d)$") or "")
    local window = WINDOWS[key]
    if not window then
        return
    elseif window.compiled then
        toggle_note(window)
    elseif not is_open(window) then
        (key == #WINDOWS and open_eighth or open)(window)
    elseif is_on_top(window) then
        ZVUIUtils.SetWinDepth(find(window), 0)
    else
        raise(window)
    end
    report("Key " .. key)
end)

ZVUIManager.InitViewLayer(LAYERS)
for key = 1, 6 do
    open(WINDOWS[key])
end
toggle_note(WINDOWS[7])
report("Seven windows fill the pool")
