-- Two script windows over a scene. Clicks reach this module as keys; the scene camera reports what the pointer does to the blocks.
local PAN, ZOOM = 0.02, 0.8         -- world units for a pixel, and for a notch of the wheel
local NEAREST, FARTHEST = 4, 14     -- heights of the camera

local views = {}

local function show(name, is_shown)
    views[name]:SetAdaptLayerShow(views[name].Transform, is_shown)
end

local actions = {
    ["Shop:action_btn_buy"] = function(button)
        local param = Hashtable()
        param.text = "You bought item " .. button.Name:match("%[(%d+)%]") .. ". This window is compiled."
        MsgManager.Broadcast("Note:action_open", param)
    end,
    ["Shop:action_btn_close"] = function() show("Shop", false) end,
    ["Bag:action_btn_close"] = function() show("Bag", false) end,
}

ZVUIEvent.SetClickCallback(function(key, button)
    print("script: " .. key)
    if actions[key] then
        actions[key](button)
    end
end)

local function open(name, layer, depth, buttons)
    ResMgr.LoadView("UI/View/" .. name .. "_uiwindow", function(_, trans)
        views[name] = trans.SceneObject:Get("ViewBaseLua")
        ZVUIManager.SetViewLayer(trans, ZVUIManager.GetViewLayerByName(layer))
        views[name]:SetWinDepth(depth)
        for _, path in ipairs(buttons) do
            trans:Find(path).SceneObject:Get("ZVUIButtonScale").enableGrey = true       -- enabling switches the tint off
        end
    end, nil, ZVUIManager.root:Find(layer).SceneObject)
end

ZVUIManager.InitViewLayer({ "Closed", "Main", "Dialog", "Loading" })
open("Bag", "Main", 1000, { "card/btn_close" })
open("Shop", "Dialog", 2000, { "card/btn_close", "card/[12]btn_buy" })

local shop = views.Shop.Transform:Find("card")
shop:Find("bar").SceneObject:Get("OnUIEventHandle").onDrag = function(_, delta)
    shop.AnchoredPosition = shop.AnchoredPosition + delta / ZVUIManager.root.SceneObject:Get("Canvas").ScaleFactor
end

MsgManager.AddListener("sample:key", function(param)
    if param.key == "S" then
        show("Shop", true)
        show("Bag", true)
    end
end)

ResMgr.LoadPrefab("ui/model/blocks", nil, nil, World)

local eye = Eye.Transform
Eye.onClick = function(item)
    print("scene: a click on " .. item.Name)
end
Eye.onDrag = function(_, delta)
    eye.Position = eye.Position - Vector3(delta.X, 0, delta.Y) * PAN
end
Eye.onDragEnd = function()
    print("scene: a drag ended")
end
Eye.onScroll = function(_, notches)
    local place = eye.Position + eye.Forward * (notches * ZOOM)
    if place.Y >= NEAREST and place.Y <= FARTHEST then
        eye.Position = place
    end
end
Eye.onHover = function(item, is_over)
    if item and item.Name:find("block") then
        cctween.Tween.Run(item, cctween.Scale(0.1, Vector3.One * (is_over and 1.08 or 1)))
    end
end
