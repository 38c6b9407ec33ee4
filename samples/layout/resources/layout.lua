-- Loads two script windows from the package "ui". The tale grows by a word each second, and keys raise and hide it.
local TALE = "Every dawn the ferryman of Quillarbet poles across the river, counts the raiders' fires on the far bank, "
    .. "and brings back bread, gossip and wet boots."
local CARD = "tale_page/body/card/"
local FIRST_WORDS = 6
local HIDDEN_SECONDS = 2

local words = {}
for word in TALE:gmatch("%S+") do
    words[#words + 1] = word
end

local tale, ferry           -- the windows' views
local count, frames = FIRST_WORDS - 1, 0
local hidden_for = 0        -- seconds until the tale returns by itself

local function part(path, class)
    return tale.Transform:Find(path).SceneObject:Get(class)
end

-- The label takes its text's height. Its layout then resizes the frame and the card around it.
local function add_word()
    count = count % #words + 1
    local label = part(CARD .. "bubble/label", "Text")
    label.Content = table.concat(words, " ", 1, count)
    ZVUILayout.SetRectSize(label.RectTransform, label.RectTransform.Rect.Width, label.PreferredHeight)
    part(CARD .. "bubble/label", "ZVUILayout"):UpdateView()
    part(CARD .. "row/status", "Text").Content = string.format("Word %d of %d, after %d frame callbacks", count, #words, frames)
end

local function prepare(view, depth)
    ZVUIManager.SetViewLayer(view.Transform, ZVUIManager.GetViewLayerByName("Main"))
    view:SetWinDepth(depth)
    return view
end

local function load(name, on_loaded)
    local layer = ZVUIManager.root:Find("Main").SceneObject
    ResMgr.LoadView("UI/View/" .. name .. "_uiwindow", function(_, trans)
        if trans then           -- nil means that the bundle is still being downloaded
            on_loaded(trans.SceneObject:Get("ViewBaseLua"))
        end
    end, nil, layer)
end

local function tell_touch(where)
    return function(hit)
        print(where .. ": " .. (hit and ZVUIUtils.GetTransPath(hit) or "nothing"))
    end
end

local KEYS = {
    R = function()
        local lower = tale:GetCameraDepth() < ferry:GetCameraDepth() and tale or ferry
        lower:SetWinAutoDepth(1, 100)
    end,
    H = function()
        local show = not ZVUIWindow.GetViewActive(tale.Transform)
        tale:SetAdaptLayerShow(tale.Transform, show)
        print(show and "The tale is shown" or "The tale is hidden")
    end,
    T = function()
        tale:SetCameraActive(false)
        hidden_for = HIDDEN_SECONDS
        print("The tale is hidden for a while")
    end,
}

MsgManager.AddListener("sample:key", function(param)
    if tale and ferry and KEYS[param.key] then
        KEYS[param.key]()
    end
end)

MsgManager.AddListener("sample:second", function()
    if not tale then
        return
    end
    add_word()
    hidden_for = hidden_for - 1
    if hidden_for == 0 then
        tale:SetCameraActive(true)
    end
end)

ViewBase.SetCameraCallback(function(trans, view, show)
    print(string.format("Camera of %s: depth %d, %s", trans.Name, view:GetCameraDepth(), show))
end)

ZVUIManager.InitViewLayer({ "Closed", "Main", "Loading" })

load("Tale", function(view)
    tale = prepare(view, 1000)
    tale.UpdateCallback = function() frames = frames + 1 end
    tale:SetTouchSelfCallback(tell_touch("Inside"))
    tale:SetTouchOtherCallback(tell_touch("Outside"))
    local size = ZVUIUtils.GetSize(tale.Transform)
    part("tale_page/foot/size", "Text").Content = string.format("This window is %g by %g", size.X, size.Y)
    add_word()
end)

load("Ferry", function(view)
    ferry = prepare(view, 2000)
end)
