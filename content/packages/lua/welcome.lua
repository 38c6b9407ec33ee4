-- The first scene: the town by the river, and a card that greets the player.
local welcome = {}

local GREETING, FACTS, RELOAD = 62100, 62101, 62102         -- ids of texts
local valley

local function text(id, ...)
    return LoginModel.GetLoginAccountLabel(id):format(...)
end

local function show_valley()
    valley = SceneObject("first_scene")
    ResMgr.LoadPrefab("ui/scene/valley", nil, nil, valley)
    local camera = URPBaseCamera.GetInstance():GetCamera()
    camera.FieldOfView, camera.Near, camera.Far = 37, 1, 200
    camera.Background = Color(0.81, 0.9, 0.94, 1)
    camera.Transform.Parent.Position = Vector3(0, 7.4, -17.3)
    camera.Transform.Parent.Euler = Vector3(15.5, 0, 0)
end

function welcome.open(player)
    show_valley()
    ResMgr.LoadView("UI/View/Welcome_uiwindow", function(_, trans)
        ZVUIManager.SetViewLayer(trans, ZVUIManager.GetViewLayerByName("Main"))
        ZVUIUtils.SetLabel(trans:Find("card/greeting"), text(GREETING, player:GetField("name").str))
        ZVUIUtils.SetLabel(trans:Find("card/facts"), text(FACTS, player:GetField("level").AsInt, player:GetField("gold").AsInt))
        ZVUIUtils.SetLabel(trans:Find("card/reload_btn"), text(RELOAD))
    end, nil, ZVUIManager.root:Find("Main").SceneObject)

    ZVUIEvent.SetClickCallback(function(key)
        if key == "Welcome:action_reload_btn" then ZVUINew.Reload() end
    end)
end

function welcome.close()
    if valley then valley:Destroy() end
    valley = nil
end

return welcome
