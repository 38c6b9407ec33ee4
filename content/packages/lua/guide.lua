-- The guides: answers the questions of their trees, and shows their plots. The trees are in the bundle "ui/guide/guides": "triggers"
-- decides when a guide starts, and "guide_ID" holds its plots. A guide that fails isn't done, and comes again at its next trigger. Each
-- guide is short, and asks for what the player hasn't done yet, so that one who quits anywhere is led on from there.
local buildings = require "city.buildings"
local city = require "city"
local signs = require "city.signs"
local stores = require "city.stores"
local frames = require "shared.frames"
local outbox = require "shared.outbox"
local tables = require "shared.tables"
local texts = require "shared.texts"
local top_bar = require "top_bar"
local windows = require "shared.windows"

local guide = { name = "Guide", layer = "Guide" }

local TOWN_OPENED, TOWN_SCENE = 100, 2              -- an ActionType and a SceneType
-- The guides' ConditionTypes.
local HAS_YIELD = 210
local STORY_IS_AT = 224
local WORKER_IS_FREE = 457
local LEVEL_IS = 476

local NO_MASK, MASK_WITH_HOLE = 0, 1
local HINT_LEFT = 3
local PATIENCE = 2                  -- the seconds for which a target may be missing
local HINT_GAP = 16
local SHADE_SECONDS = 0.2

local trees, playing                -- the trees' parent, and the tree whose plots are playing
local finished = {}                 -- the guides that have ended since the start, whatever the server has heard
local step                          -- the running plot: { plot, waited, missing, line, key, listener, target }
local shade                         -- the dark around a target: { is_on, share, is_in_town }; the share is how far it has eased in

-- ---- targets

-- A focus names one of these as its FuncName. Each gets the FuncParams, and returns the target and the camera that shows it.
local FINDERS = {
    building = function(params) return city.is_shown() and city.building(params.id), city.camera() end,
    store = function(params) return city.is_shown() and signs.store(params.id) end,
    screen_button = function(params) return top_bar.button(params.screen) end,
}

local function find(focus)
    if focus.FuncName == "" then return ZVUINew.GetTrans(ZVUIManager.GetViewTrans(focus.ViewName), focus.NodeName) end
    local params = {}
    for _, pair in pairs(focus.FuncParams) do params[pair.Key] = pair.Value end
    local finder = FINDERS[focus.FuncName] or error("The guide has no finder '" .. focus.FuncName .. "'")
    return finder(params)
end

-- A button takes no clicks until the server has answered the last one.
local function is_busy(target)
    local button = target and target.SceneObject:Get("ZVUIEvent")
    return button and not button.Enabled
end

-- The target's middle in the guide's window, and its size. Nothing if it is hidden, off the screen, or busy.
local function locate(focus, target, camera)
    if not target or not target.SceneObject.ActiveInHierarchy or is_busy(target) then return end
    local point = (camera or ZVUIManager.uiCamera):WorldToViewport(target.Position)
    if math.min(point.X, point.Y) < 0 or math.max(point.X, point.Y) > 1 then return end
    local screen = ZVUIManager.root.Rect.Size
    local middle = Vector2((point.X - 0.5) * screen.X, (point.Y - 0.5) * screen.Y) + focus.SizeCenter
    return middle, (camera and Vector2.Zero or target.Rect.Size) + focus.SizeExtend
end

-- ---- the window

local function has_shade(plot)
    return plot.Kind == "PlotClick" and plot.Focus.MaskType == MASK_WITH_HOLE
end

-- The presses are taken or let through at once, but the dark eases in and out.
local function set_shade(is_on)
    if is_on == shade.is_on then return end
    shade.is_on = is_on
    ZVUINew.SetCanvasGroupBlocksRaycasts(is_on, guide.root, "shade")
end

-- If the player leaves the place, its shade goes at once.
local function fade_shade(seconds)
    if shade.is_in_town ~= city.is_shown() then
        shade.is_in_town = city.is_shown()
        shade.share = 0
        set_shade(false)
    end
    local change = seconds / SHADE_SECONDS
    shade.share = math.max(0, math.min(1, shade.share + (shade.is_on and change or -change)))
    ZVUINew.SetPanelAlpha(shade.share, guide.root, "shade")
end

-- Shows only the named part of the window: "cover", "talk", "hole", or none.
local function show(name)
    for _, part in ipairs({ "cover", "talk", "hole" }) do ZVUINew.SetActiveSelf(part == name, guide.root, part) end
end

local function show_hole(focus, middle, size)
    set_shade(focus.MaskType == MASK_WITH_HOLE)
    local hole = guide.root:Find("hole")
    local hint = hole:Find("hint")
    if not hole.SceneObject.Active then
        show("hole")
        ZVUINew.SetActiveSelf(focus.ShowArrow, hole, "hand")
        hole:Find("hand").AnchoredPosition = focus.ArrowOffset
        ZVUINew.SetActiveSelf(focus.ShowHint, hint)
        ZVUINew.SetTextOneStr(texts.get(focus.HintDocId), hint, "label")
    end
    local reach = (size + hint.Rect.Size) / 2 + Vector2(HINT_GAP, HINT_GAP)
    for _, part in ipairs({ hole, guide.root:Find("shade") }) do
        part.AnchoredPosition = middle
        part.SizeDelta = size
    end
    local place = (focus.HintLocation == HINT_LEFT and Vector2(-reach.X, 0) or Vector2(0, reach.Y)) + focus.HintOffset
    local highest = (ZVUIManager.root.Rect.Size.Y - hint.Rect.Size.Y) / 2 - middle.Y            -- there it touches the screen's edge
    hint.AnchoredPosition = Vector2(place.X, math.min(place.Y, highest))
end

function guide.btn_next()
    if not step or not step.line then return end
    step.line = step.line + 1
    if step.line > #step.plot.Dialog.Descriptions then step.plot:FinishPlot(true) end
end

-- ---- plots

local function look_at_building(plot)
    if plot.Params ~= "" and city.is_shown() then city.look_at(plot.Params) end
end

-- Each is called in every frame of its plot, once the plot's wait is over.
local PRESENTERS = {}

function PRESENTERS.PlotDialog(plot)
    assert(#plot.Dialog.Descriptions > 0, "The guide's dialog has no lines")
    step.line = step.line or 1
    if step.line == step.shown_line or step.line > #plot.Dialog.Descriptions then return end
    step.shown_line = step.line
    show("talk")
    ZVUINew.SetTextOneStr(texts.get(plot.Dialog.Descriptions[step.line - 1]), guide.root, "talk/speech/Context")
end

-- A hand without a mask leaves the player free, and waits out of his way until he is back in the town.
local function is_free_hand(plot)
    return plot.Kind == "PlotClick" and plot.Focus.MaskType == NO_MASK
end

local function is_player_busy(plot)
    return is_free_hand(plot) and (windows.has_dialog() or not city.is_shown())
end

function PRESENTERS.PlotClick(plot, seconds)
    local target, camera = find(plot.Focus)
    step.target = target
    if is_player_busy(plot) then return show() end
    if has_shade(plot) then look_at_building(plot) end          -- again and again, since the player may drag it out of view
    local middle, size = locate(plot.Focus, target, camera)
    step.missing = (middle or is_busy(target)) and 0 or step.missing + seconds
    if middle then return show_hole(plot.Focus, middle, size) end
    show("cover")
    if step.missing > PATIENCE then plot:FinishPlot(false) end
end

function PRESENTERS.PlotWaitMessage(plot)
    show(plot.NeedBlackMask and "cover")
end

-- A plot that can't be shown fails, or the cover would lock the screen for good.
local function present(seconds, unscaled_seconds)
    if not guide.root then return end
    fade_shade(unscaled_seconds)
    if not step then return end
    step.waited = step.waited + seconds
    if step.waited < step.plot.PreWaitTime then return show(not is_player_busy(step.plot) and "cover") end
    local is_shown, problem = pcall(PRESENTERS[step.plot.Kind], step.plot, seconds)
    if is_shown then return end
    step.plot:FinishPlot(false)
    error(problem, 0)
end

local function start_plot(id)
    local plot = playing:FindTask(id)
    assert(PRESENTERS[plot.Kind], "The guide can't show a " .. plot.Kind)
    step = { plot = plot, waited = 0, missing = 0 }
    if not has_shade(plot) then set_shade(false) end            -- otherwise it stays from the plot before
    step.key = plot.MessageHead and plot.MessageHead.Key1 .. ":" .. plot.MessageHead.Key2 or plot.NeedFinishMessage and plot.MessageTag
    step.listener = function() plot:FinishPlot(true) end
    if step.key then MsgManager.AddListener(step.key, step.listener) end
    look_at_building(plot)
end

local function end_plot()
    if step and step.key then MsgManager.LuaRemoveListener(step.key, step.listener) end
    step = nil
    show("cover")
end

local function hear_click(button)
    if step and not step.key and step.target == button then step.plot:FinishPlot(true) end
end

-- ---- guides

local offer                 -- a function, below

local function start_guide(id)
    local plots = trees:Find("guide_" .. id).SceneObject:Get("BehaviourTree")
    if not plots:FindTask(0) then return end            -- its file has a mistake, which the client has logged
    playing = plots
    local handler
    handler = BehaviorExtend.AddBehaviorEnd(playing, function(tree)
        BehaviorExtend.RemoveBehaviorEnd(tree, handler)
        frames.remove(present)
        windows.close(guide)
        if tree.Status ~= TreeStatus.Success then
            playing = nil
            return
        end
        guide.note_done(id, BehaviorExtend.GetGuideOpera(tree).SyncCmd)
        frames.next(function()
            playing = nil           -- only now, so that nothing else opens before the next guide
            offer(TOWN_OPENED)
        end)
    end)
    shade = { is_on = false, share = 0 }
    windows.open(guide)
    frames.add_late(present)           -- what it points at may move until then
    playing:Run()
end

-- Whether the player has had a guide, or a lesson elsewhere that is kept among them.
function guide.is_done(id)
    for _, done in ipairs(tables.get("guide").done) do
        if done == id then return true end
    end
    return finished[id] == true
end

-- The server remembers it, too. The command is that of the guides, unless another is given.
function guide.note_done(id, command)
    finished[id] = true
    outbox.send(command or "guide_finish", { id = id })
end

-- Whether the player can do only what a guide asks for. Whatever opens by itself must wait, or it would cover what the guide points at.
function guide.is_leading()
    return playing ~= nil and not (step and is_free_hand(step.plot))
end

local CONDITIONS = {
    [HAS_YIELD] = function(condition) return stores.is_ready(condition.ID) end,
    [STORY_IS_AT] = function(condition) return tables.get("story").reached == tonumber(condition.Num) end,
    [WORKER_IS_FREE] = function() return buildings.progress() == nil end,
    [LEVEL_IS] = function(condition) return buildings.level(condition.ID) == tonumber(condition.Num) end,
}

local function holds(condition)
    return CONDITIONS[condition.Type](condition) ~= condition.Reverse
end

-- Starts the first guide that is due, if any.
function offer(action)
    if playing or not trees or not tables.get("guide") then return end
    BTGuide.Trigger.TriggerActionSelector.ActionType = action
    trees:Find("triggers").SceneObject:Get("BehaviourTree"):Run()
end

function guide.start()
    local trigger = BTGuide.Trigger
    trigger.TriggerGuide.OnCheck = guide.is_done
    trigger.TriggerGuide.OnStartGuide = start_guide
    trigger.TriggerCondition.OnCheck = holds
    BTGuide.Plot.PlotCondition.OnCheck = holds
    trigger.TriggerConditionInScene.OnCheck = function(scene) return scene == TOWN_SCENE and city.is_shown() end
    trigger.TriggerConditionViewShow.OnCheck = function(view) return ZVUIManager.GetViewTrans(view) ~= nil end
    BTGuide.Plot.Plot.SetEvent(start_plot, end_plot)
    windows.watch_clicks(hear_click)

    ResMgr.LoadPrefab("ui/guide/guides", function(_, loaded) trees = loaded end, nil, SceneObject("guides"))
    tables.watch("guide", function() end)
    for _, change in ipairs({ "shown", "upgrade_finished" }) do
        MsgManager.AddListener("City:action_" .. change, function() offer(TOWN_OPENED) end)
    end
end

function guide.stop()
    if trees then trees.Parent.SceneObject:DestroyNow() end
    trees = nil
end

return guide
