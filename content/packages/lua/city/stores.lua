-- The stores of the buildings that yield something. They fill by the server's clock, and hold more at each level.
local requests = require "shared.requests"
local tables = require "shared.tables"

local stores = {}

local WORTH = 0.2               -- the share from which a store is worth a press

local emptied = {}              -- by building: the time at which its store was last emptied

-- Nil for a building that yields nothing, and until the server's tables have come.
local function rule_of(id)
    local rules = tables.get("city_rules")
    return rules and rules.yields[id]
end

-- The resource that a building yields, and what its store holds when it is full at a level; nil if it yields nothing.
function stores.yield(id, level)
    local rule = rule_of(id)
    if rule then return rule.resource, rule.full[level] end
end

-- How full a store is, from 0 to 1. One that was never emptied is full.
function stores.share(id)
    local rule = rule_of(id)
    if not rule then return 0 end
    local since = tables.get("city_building")[id].since
    return since and math.max(0, math.min(1, (TimerManager.GameTimeMs - since) / (1000 * rule.seconds))) or 1
end

function stores.is_ready(id)
    return stores.share(id) >= WORTH
end

-- The options are those of requests.send; `done` gets what has come in.
function stores.collect(id, options)
    local resource = stores.yield(id)
    local before = tables.get("player_info")[resource]
    local done = options.done
    options.done = function() done({ [resource] = tables.get("player_info")[resource] - before }) end
    requests.send("building_collect", { id = id }, options)
end

function stores.start()
    tables.watch("city_building", function(rows)
        for id, row in pairs(rows) do
            if row.since ~= emptied[id] then
                emptied[id] = row.since
                MsgManager.Broadcast("City:action_collected", { id = id })
            end
        end
    end)
end

return stores
