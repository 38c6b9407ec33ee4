-- The raiders' return to beaten camps. The player is told wherever he is, except that in a battle they wait for its end.
local battle = require "battle"
local due = require "shared.due"
local notice = require "shared.notice"
local tables = require "shared.tables"
local texts = require "shared.texts"

local raiders = {}

local HAVE_RETURNED = 818               -- a text id

local next_return                       -- the server's time; nil if no camp is beaten
local beaten = {}                       -- the camps without raiders, by id

local function follow(world_camp)
    local were_beaten = beaten
    local has_lost_one = false
    beaten = {}
    next_return = nil
    for _, camp in ipairs(world_camp.camps) do
        beaten[camp.id] = camp.returns ~= nil
        has_lost_one = has_lost_one or were_beaten[camp.id] and not camp.returns
        if camp.returns then next_return = math.min(next_return or camp.returns, camp.returns) end
    end
    if has_lost_one then notice.tell(texts.get(HAVE_RETURNED)) end
end

function raiders.start()
    tables.watch("world_camp", follow)
    due.add("raiders_return", function() return not battle.is_running() and next_return or nil end, function() return {} end)
end

return raiders
