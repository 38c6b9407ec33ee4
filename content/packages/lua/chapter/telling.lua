-- Tells the story before and after a node's battle. A node may have a story graph for each.
local battle = require "battle"
local city = require "city"
local tale = require "chapter.tale"
local outbox = require "shared.outbox"
local tables = require "shared.tables"
local texts = require "shared.texts"
local waiting = require "shared.waiting"
local windows = require "shared.windows"

local telling = {}

local close_map             -- start() brings it, since the chapter needs this module
local told_node             -- the last node whose story after the battle was told; the server may not know of it yet

local function node_of(number)
    return tables.get("story_nodes").nodes[number]
end

-- What covers the way into a story: the map, or the curtain.
local function uncover()
    close_map()
    waiting.lift_curtain()
end

-- Plays a node's graph, if it has one, with the line that recalls an earlier answer. What covers the way stays until the graph shows
-- something, and calls `shown`.
local function tell(number, graph, done, shown)
    if not graph then
        shown()
        return done()
    end
    local recalled = node_of(number).recalls
    local answer = recalled and (tables.get("story").answers or {})[tostring(recalled.node)]
    if answer then texts.replace(recalled.line, recalled.answers[answer]) end
    tale.play(graph, done, function(given) outbox.send("story_answer", { node = number, answer = given }) end, shown)
end

function telling.before_battle(number, done)
    waiting.begin()
    tell(number, node_of(number).before, done, function()
        waiting.finish()
        uncover()
    end)
end

-- Once this story has ended, the server knows that the player has had it.
function telling.after_battle(number, done)
    told_node = number
    SoundManager.Stop("bgm_town", 0)            -- it began with the way back from the battle, a moment ago
    waiting.close_curtain()
    city.hide()
    windows.hide_all()
    tell(number, node_of(number).after, function()
        outbox.send("story_told", { node = number })
        done()
    end, uncover)
end

-- Who left the game at a victory, or in the story after it, gets that part when he is back in the town.
local function make_up()
    local story = tables.get("story")
    if not story or not story.untold or story.untold == told_node or not node_of(story.untold) or battle.is_running() then return end
    telling.after_battle(story.untold, function()
        windows.show_all()
        city.show()
    end)
end

-- The function closes the chapter's map, if it is open, in a single frame.
function telling.start(close)
    close_map = close
    MsgManager.AddListener("City:action_shown", make_up)
    tale.start()
end

telling.stop = tale.stop

return telling
