-- The screen Story: the chapter's map, and the button that plays its next node. A node is a battle, which a story graph may precede.
local battle, city, map, tale, top_bar = require "battle", require "city", require "chapter.map", require "chapter.tale", require "top_bar"
local outbox, requests, tables = require "shared.outbox", require "shared.requests", require "shared.tables"
local texts, windows = require "shared.texts", require "shared.windows"

local chapter = { name = "Story", layer = "Main", caption = 13, icon = "menu_story" }

local PLAY, PLAY_AGAIN, PROGRESS, COMPLETE, TREASURE, OPEN_CHEST = 552, 553, 554, 555, 556, 557         -- text ids
local FIRST_STAGE = 2           -- the first node is the town

local is_shown = false
local shown_node                -- the node on which the map shows the hero

local function nodes()
    return tables.get("story_nodes").nodes
end

-- The node after the one on which the hero stands, with its number; nil after the last.
local function next_stage()
    local number = tables.get("story").reached + 1
    return nodes()[number], number
end

local function show(has_advanced)
    if is_shown then return end
    is_shown, shown_node = true, tables.get("story").reached
    city.hide()
    windows.hide_all()
    map.open(tables.get("story"), nodes(), has_advanced)
    windows.open(chapter)
    SoundManager.PlayBGAsync("bgm_town")
end

local function hide()
    is_shown = false
    windows.close(chapter)
    map.close()
end

-- Plays a node's graph, if it has one, with the line that recalls an earlier answer. The map stays until the graph shows something.
local function tell(number, graph, done)
    if not graph then
        map.close()
        return done()
    end
    local recalled = nodes()[number].recalls
    local answer = recalled and (tables.get("story").answers or {})[tostring(recalled.node)]
    if answer then texts.replace(recalled.line, recalled.answers[answer]) end
    tale.play(graph, done, function(given) outbox.send("story_answer", { node = number, answer = given }) end, map.close)
end

local function fight(number)
    local node, reached = nodes()[number], tables.get("story").reached
    local function won() outbox.keep("story_finish", { node = number }) end
    local function show_map() show(tables.get("story").reached > reached) end
    battle.start({ stage = node.stage, won = won }, function(outcome)
        if outcome ~= "won" or not node.after then return show_map() end
        city.hide()
        windows.hide_all()
        tell(number, node.after, show_map)
    end)
end

-- A victory that the server has heard of late moves the hero while the map is open.
local function follow_story(story)
    if not is_shown or story.reached == shown_node then return end
    hide()
    show(true)
end

local function open_chest(button)
    requests.send("story_chest", {}, {
        button = button,
        done = function()
            SoundManager.PlayAsync("reward", true, false, 0)
            map.open_chest()
            if not chapter.root then return end
            chapter.open()
            ZVUINew.SetActiveSelf(true, chapter.root, "loot")
            for resource, amount in pairs(tables.get("story_nodes").chest) do
                ZVUINew.SetTextOneStr("+" .. texts.number(amount), chapter.root, "loot/" .. resource .. "/count")
            end
        end,
    })
end

function chapter.enter()
    if tables.get("story") and tables.get("story_nodes") then
        show()
    else
        requests.send("login_get", { list = { "story", "story_nodes" } }, { done = chapter.enter })
    end
end

function chapter.open()
    local story, stage = tables.get("story"), next_stage()
    local progress, title, action = texts.get(PROGRESS, story.reached, #nodes() - 1), stage and stage.title, PLAY
    if not stage then
        progress, title, action = texts.get(COMPLETE), nodes()[1].title, PLAY_AGAIN
        if not story.has_chest then title, action = TREASURE, OPEN_CHEST end
    end
    ZVUINew.SetTextOneStr(progress, chapter.root, "stage/progress")
    ZVUINew.SetTextOneStr(texts.get(title), chapter.root, "stage/title")
    ZVUINew.SetTextOneStr(texts.get(action), chapter.root, "stage/btn_play/label")
    ZVUINew.SetActiveSelf(false, chapter.root, "loot")
end

function chapter.btn_play(button)
    local stage, number = next_stage()
    if not stage and not tables.get("story").has_chest then return open_chest(button) end
    if not stage then number = FIRST_STAGE end
    is_shown = false
    windows.close(chapter)
    tell(number, nodes()[number].before, function() fight(number) end)
end

function chapter.btn_town()
    hide()
    windows.show_all()
    city.show()
end

function chapter.start()
    tables.watch("story_nodes", function() end)
    tables.watch("story", follow_story)
    top_bar.register(chapter)
    tale.start()
end

function chapter.stop()
    map.close()
    tale.stop()
end

return chapter
