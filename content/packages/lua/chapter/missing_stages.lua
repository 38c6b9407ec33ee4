-- Leaves out the stages that the server has and this game lacks, until it has been updated. The chapter's map ends before the first of
-- them, since a node whose name is missing has no place there either. The chest waits, too: it opens only after the chapter's last stage.
local tables = require "shared.tables"
local texts = require "shared.texts"

local missing_stages = {}

local TOWN = 1              -- the number of the first node, which isn't a stage

local node_count            -- with those that are left out

-- A client that is older than the server lacks this function.
local has_map = ZorvGame.CGlobalCommonMgr.HasMap or function() return true end

local function can_play(number, node)
    local name = ("Node %d of the chapter"):format(number)
    return texts.can_show(name, "labels", node.title)
        and tables.check(has_map(node.stage or 0), name, ("CsvMapCfg has no row %s"):format(node.stage))
end

tables.trim("story_nodes", function(newest)
    node_count = #newest.nodes
    for number, node in ipairs(newest.nodes) do
        if number > TOWN and not can_play(number, node) then
            for _ = number, #newest.nodes do table.remove(newest.nodes) end
            return
        end
    end
end)

-- Whether the player has won all that this game has, while the chapter goes on.
function missing_stages.come_next()
    local reached = tables.get("story").reached
    return reached >= #tables.get("story_nodes").nodes and reached < node_count
end

return missing_stages
