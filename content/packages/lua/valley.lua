-- The scene behind the screens: the town by the river.
local frames, messages = require "frames", require "messages"

local valley = {}

local root

function valley.open()
    if root then return end
    root = SceneObject("first_scene")
    ResMgr.LoadPrefab("ui/scene/valley", nil, nil, root)
    local camera = URPBaseCamera.GetInstance():GetCamera()
    camera.FieldOfView, camera.Near, camera.Far = 37, 1, 200
    camera.Background = Color(0.81, 0.9, 0.94, 1)
    camera.Transform.Parent.Position = Vector3(0, 7.4, -17.3)
    camera.Transform.Parent.Euler = Vector3(15.5, 0, 0)
end

function valley.close()
    if root then root:Destroy() end
    root = nil
end

messages.listen("user:action_close_maincity", valley.close)
messages.listen("user:action_open_maincity", function() frames.next(valley.open) end)

return valley
