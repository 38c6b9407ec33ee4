-- The screen Story: the chapter's map, and the button that plays its next node. A node is a battle, which a story graph may precede.
local battle, city, map, tale, top_bar = require "battle", require "city", require "chapter.map", require "chapter.tale", require "top_bar"
local outbox, requests, tables = require "shared.outbox", require "shared.requests", require "shared.tables"
local texts, windows = require "shared.texts", require "shared.windows"

local chapter = { name = "Story", layer = "Main", caption = 13, icon = "menu_story" }

local PLAY, PLAY_AGAIN, PROGRESS, COMPLETE = 552, 553, 554, 555         -- text ids
local FIRST_STAGE = 2           -- the first node is the town

local is_shown = false
local shown_node                -- the node on which the map shows the hero

local function show(has_advanced)
    if is_shown then return end
    is_shown, shown_node = true, tables.get("story").reached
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
    local function won() outbox.keep("story_finish", { node = node }) end
    battle.start({ stage = story.nodes[node].stage, won = won }, function() show(tables.get("story").reached > story.reached) end)
end

-- A victory that the server has heard of late moves the hero while the map is open.
local function follow_story(story)
    if not is_shown or story.reached == shown_node then return end
    hide()
    show(true)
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
    tables.watch("story", follow_story)
    top_bar.register(chapter)
    tale.start()
end

function chapter.stop()
    map.close()
    tale.stop()
end

return chapter
