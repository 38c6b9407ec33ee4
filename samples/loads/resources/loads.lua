-- Each button makes one kind of load. Everything that they load is downloaded when it is first asked for.
local TEXTS = {
    english = {
        title = "Loads", window = "Open a window", effect = "Place an effect", icon = "Set an icon",
        models = "Swap two models", fetch = "Fetch four pictures", bytes = "%d of %d bytes", on_disk = "All on the disk",
        harbour = "The harbour", story = "This window, its frame, its icon and its sparks come from four bundles.",
    },
    thai = {
        title = "การโหลด", window = "เปิดหน้าต่าง", effect = "วางเอฟเฟกต์", icon = "ตั้งไอคอน",
        models = "สลับโมเดลสองตัว", fetch = "ดาวน์โหลดภาพสี่ภาพ", bytes = "%d จาก %d ไบต์", on_disk = "มีครบในเครื่องแล้ว",
        harbour = "ท่าเรือ", story = "หน้าต่างนี้ กรอบ ไอคอน และประกายไฟ มาจากสี่บันเดิล",
    },
}
local PICTURES = { "bg_dawn", "bg_noon", "bg_dusk", "bg_night" }

local texts = TEXTS[Util.GetCurLanguageString(ConfigUtil.GetIntField(ConfigType.LanguageId))] or TEXTS.english
local page = ZVUIManager.root:Find("page")
local stage                     -- the parent of the model; it comes with the message "sample:ready"
local panel                     -- of the window, once that is open
local waiting                   -- what is to be done when the window has opened; nil while it isn't loading
local model, model_load
local models = { "tower", "ferry" }
local is_fetching = false

local function set_text(parent, path, content)
    parent:Find(path).SceneObject:Get("Text").Content = content
end

local function on_window(_, window)
    if not window then
        print("The window has to be downloaded first.")
        return
    end
    panel = window:Find("panel")
    set_text(panel, "title", texts.harbour)
    set_text(panel, "text", texts.story)
    ResMgr.ProcessUGUITextFont(window.SceneObject)
    print("The window is open.")
    for _, action in ipairs(waiting) do
        action()
    end
end

-- Runs the action as soon as the window is open, and opens it if nobody has.
local function with_window(action)
    if panel then
        action()
    elseif waiting then
        table.insert(waiting, action)
    else
        waiting = { action }
        ResMgr.LoadView("ui/view/harbour", on_window, nil, page:Find("windows").SceneObject)
    end
end

local function place_effect()
    ResMgr.LoadEffect("sparks", function(parent, effect)
        if parent.ChildCount > 1 then
            parent:Child(0).SceneObject:Destroy()
        end
        print("The effect \"" .. effect.Name .. "\" is in the window.")
    end, panel:Find("effect"), panel:Find("effect").SceneObject)
end

local function set_icon()
    local icon = panel:Find("icon").SceneObject
    ResMgr.PreLoadTextureAsync("icon_anchor", function()
        icon.Active = ResMgr.LoadUGUIIcon("icon_anchor", icon, nil, true)
        print("The icon is set.")
    end)
end

local function on_model(_, placed)
    if model then
        model.SceneObject:Destroy()
    end
    model = placed
    print("The model \"" .. placed.Name .. "\" appears.")
end

-- The second load names the first, and so cancels it unless its model was in the pool.
local function swap_models()
    print("Asking for \"" .. models[1] .. "\", then \"" .. models[2] .. "\".")
    for _, name in ipairs(models) do
        model_load = ResMgr.SafeLoadAsset(POOL_TYPE.Charactor, "ui/high/character/" .. name, on_model, nil, stage, model_load)
    end
    models = { models[2], models[1] }
end

local function fetch()
    ResMgr.BeginDownLoadAssetList("dyn_resource_icon", PICTURES)
    is_fetching = true
end

local function follow_fetch()
    local share = ResMgr.GetPreDownLoadProgress()
    local size = ResMgr.GetDownLoadSize()
    page:Find("bar/fill").AnchorMax = Vector2(share, 1)
    set_text(page, "bytes", size == 0 and texts.on_disk or texts.bytes:format(math.floor(share * size + 0.5), size))
    if share < 1 then
        return
    end
    is_fetching = false
    for _, name in ipairs(PICTURES) do
        local picture = page:Find("pictures/" .. name).SceneObject
        ResMgr.LoadUGUIIcon(name, picture, nil, true)
        picture:Get("RawImage").Color = Color(1, 1, 1, 1)
    end
    print("All four pictures are on the disk.")
end

local BUTTONS = {
    window = function() with_window(function() end) end,
    effect = function() with_window(place_effect) end,
    icon = function() with_window(set_icon) end,
    models = swap_models,
    fetch = fetch,
}

set_text(page, "side/title", texts.title)
for name in pairs(BUTTONS) do
    set_text(page, "side/" .. name .. "/label", texts[name])
end

MsgManager.AddListener("sample:ready", function(param)
    stage = param.stage
    for name, action in pairs(BUTTONS) do
        MsgManager.AddListener("sample:" .. name, function(_) action() end)
    end
end)

MsgManager.AddListener("sample:frame", function(_)
    if is_fetching then
        follow_fetch()
    end
end)
