-- The screen Story: the chapter's map, and the button that plays its next node. A node is a battle, which a story graph may precede.
local battle, city, map, tale = require "battle", require "city", require "chapter_map", require "tale"
local requests, tables, texts, top_bar, windows = require "requests", require "tables", require "texts", require "top_bar", require "windows"

local chapter = { name = "Story", layer = "Main" }

local PLAY, PLAY_AGAIN, PROGRESS, COMPLETE = 552, 553, 554, 555         -- text ids
local FIRST_STAGE = 2           -- the first node is the town

local is_shown = false

local function show(has_advanced)
    if is_shown then return end
    is_shown = true
    city.hide()
    windows.hide_all()
    map.open(tables.get("story"), has_advanced)
    windows.open(chapter)
    SoundManager.PlayBGAsync("bgm_town")
end

local function hide()
    is_shown = false
    windows.close(chapter)
    map.close()
end

local function fight(node)
    local story = tables.get("story")
    battle.start({ stage = story.nodes[node].stage }, function(outcome)
        if outcome ~= "won" or node <= story.reached then return show() end
        requests.send("story_finish", { node = node }, { done = function() show(true) end, failed = chapter.enter })
    end)
end

function chapter.enter()
    if tables.get("story") then show() else requests.send("login_get", { list = { "story" } }, { done = chapter.enter }) end
end

function chapter.open()
    local story = tables.get("story")
    local next_node = story.nodes[story.reached + 1]
    ZVUINew.SetTextOneStr(next_node and texts.get(PROGRESS, story.reached, #story.nodes - 1) or texts.get(COMPLETE), chapter.root, "stage/progress")
    ZVUINew.SetTextOneStr(texts.get((next_node or story.nodes[1]).title), chapter.root, "stage/title")
    ZVUINew.SetTextOneStr(texts.get(next_node and PLAY or PLAY_AGAIN), chapter.root, "stage/btn_play/label")
end

function chapter.btn_play()
    local story = tables.get("story")
    local node = story.nodes[story.reached + 1] and story.reached + 1 or FIRST_STAGE
    hide()
    if story.nodes[node].graph then tale.play(story.nodes[node].graph, function() fight(node) end) else fight(node) end
end

function chapter.btn_town()
    hide()
    windows.show_all()
    city.show()
end

function chapter.start()
    tables.watch("story", function() end)
    top_bar.register(chapter)
    tale.start()
end

function chapter.stop()
    map.close()
    tale.stop()
end

return chapter
