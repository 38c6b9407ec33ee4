-- Shows a page of calls for each family of the facade, makes them one by one, and checks what each did.
local pages = assert(load(PagesSource, "pages.lua"))()
local PAUSE = PlaysAllPages and 0 or 0.7        -- seconds between two calls

local window
local stage
local tabs = {}
local timer
Result = { failures = 0, is_done = false }

local function after(seconds, action)
    timer = ZVUINew.TweenTo(0, 1, seconds, 1, nil, action)
end

-- What the lines of a page can name.
local function new_scope()
    local scope = { UI = ZVUINew, stage = stage, window = window }
    function scope.at(path) return stage:Find(path) end
    function scope.get(path, class) return stage:Find(path).SceneObject:Get(class) end
    function scope.near(a, b) return math.abs(a - b) < 0.01 end
    function scope.drawn(path, name) return ShaderProbe.Drawn(stage:Find(path), name) end
    return setmetatable(scope, { __index = _G })
end

local function evaluate(source, scope)
    return pcall(assert(load(source, source, "t", scope)))
end

local function list_calls(page, colors)
    local lines = {}
    for i, step in ipairs(page) do
        lines[i] = colors[i] and ZVUINew.InsertColorForString(colors[i], step[1]) or step[1]
    end
    ZVUINew.SetTextOneStr(table.concat(lines, "\n"), window, "calls/text")
end

local function play(number)
    if timer then timer:Kill() end
    ZVUINew.DestroySelf(stage)
    stage = ZVUINew.AddChild(window.SceneObject, ResMgr.GetPrefab(pages[number].stage or "stage")).Transform
    ZVUINew.SetTransPos(392, -28, 0, stage)
    ZVUINew.AdaptEffectLayer(1, stage)
    for i, tab in ipairs(tabs) do ZVUINew.SetColor(i == number and "#3d7dd8" or "#2b3f54", tab) end

    local page = pages[number]
    local scope = new_scope()
    local colors = {}
    local function make_call(i)
        local step = page[i]
        if not step then
            if PlaysAllPages and pages[number + 1] then play(number + 1) else Result.is_done = true end
            return
        end
        colors[i] = "#f5b942"
        list_calls(page, colors)
        local has_run, problem = evaluate(step[1], scope)
        after(math.max(PAUSE, step.wait or 0), function()
            local has_checked, holds = evaluate("return " .. step[2], scope)
            local is_right = has_run and has_checked and holds
            if not is_right then
                Result.failures = Result.failures + 1
                print(("After %s it isn't true that %s (%s)"):format(step[1], step[2], tostring(problem or holds)))
            end
            colors[i] = is_right and "#f4efe3" or "#d1453b"
            list_calls(page, colors)
            make_call(i + 1)
        end)
    end
    make_call(1)
end

ZVUIEvent.SetClickCallback(function(key, button)
    if key == "Facade:action_tab" then play(ZVUINew.GetParams(button.Name)[0]) end
end)

ZVUIManager.InitViewLayer({ "Closed", "Main", "Loading" })
ResMgr.LoadView("UI/View/Facade_uiwindow", function(_, trans)
    window = trans
    ZVUINew.SetViewLayer(window, ZVUIManager.GetViewLayerByName("Main"))
    local first = window:Find("tab")
    for i, page in ipairs(pages) do
        tabs[i] = i == 1 and first or ZVUINew.AddChild(window.SceneObject, first.SceneObject).Transform
        tabs[i].Name = ZVUINew.SetParams("tab", { i })
        ZVUINew.SetTransPos(-585 + (i - 1) * 117, 320, 0, tabs[i])
        ZVUINew.SetTextOneStr(page.title, tabs[i], "label")
    end
    play(1)
end, nil, ZVUIManager.root:Find("Main").SceneObject)
