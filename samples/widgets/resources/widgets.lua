-- A script window whose row of buttons fades between five pages of controls.
local UI = ZVUINew
local KINDS = { "default_reward", "resource", "hero" }
local ICONS = { "mark_gift", "res_gold", "menu_heroes" }
local COUNTS = { "1", "250", "Archer" }
local DOT_RANGE = 120

local window

local function get(path, kind) return window:Find(path).SceneObject:Get(kind) end

local function show_reward(slot, kind)
    local function dress(look)
        UI.SetImg(ICONS[kind], look, "icon")
        UI.SetTextOneStr(COUNTS[kind], look, "count")
    end
    UI.SetReward(KINDS[kind], dress, function() show_reward(slot, kind % #KINDS + 1) end, window, "pages/rewards/[" .. slot .. "]slot")
end

local function show_figure(name, picture)
    local model = UI.CreateRenderTextureRoot(name, window, "pages/models", 0)
    local image = window:Find("pages/models/" .. picture)
    local figure
    ResMgr.LoadModel(name, function(_, trans) figure = trans end, nil, model.SceneObject)
    UI.AdjustModelProperty(figure, Vector3.Zero, Vector3(0, 180, 0), Vector3.One * 375)
    UI.RenderModelToImage(model, image)
    UI.SetImgSize(400, 400, image)
    return image, figure
end

local function steer(dot, home_x)
    return function(share) window:Find("pages/joysticks/" .. dot).AnchoredPosition = Vector2(home_x, 160) + share * DOT_RANGE end
end

local function fill()
    for _, name in ipairs({ "right", "left", "up", "down" }) do
        local slider = get("pages/sliders/" .. name, "ZVUISlider")
        slider:SetSubmitCallback(function() print(("%s: %.2f"):format(name, slider.Value)) end)
    end
    for slot = 1, #KINDS do show_reward(slot, slot) end
    UI.SetCanRotate(show_figure("archer", "first"))
    show_figure("ferryman", "second")

    local move = steer("move_dot", -300)
    get("pages/joysticks/move", "MoveJoyStick"):SetJoyStickEvent(function(_, stick) move(stick:GetOffsetNormalize()) end)
    local aim = get("pages/joysticks/aim", "JoystickComponent")
    aim.JoystickExecuted = steer("aim_dot", 300)
    aim:ActiveJoystick()
end

ZVUIEvent.SetClickCallback(function(_, button)
    if button.Parent.Name == "buttons" then
        UI.SetAnimTab(true, window, "pages/" .. button.Name)
    elseif button.Name == "btn_chest" then
        UI.SetControllerTrigger("open", button, "lid")
        UI.SetEffect("sparks", window, "pages/chest/sparks")
    end
end)

ZVUIManager.InitViewLayer({ "Closed", "Main", "Loading" })
ResMgr.LoadView("UI/View/Widgets_uiwindow", function(_, trans)
    window = trans
    UI.SetViewLayer(window, ZVUIManager.GetViewLayerByName("Main"))
    fill()
end, nil, ZVUIManager.root:Find("Main").SceneObject)
