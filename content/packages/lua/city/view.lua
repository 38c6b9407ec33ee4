-- Lets the town's models follow the server's tables while the player sees them. What changes meanwhile shows when he is back in the town.
local tables = require "shared.tables"

local view = {}

local followers = {}            -- { show, rows }; the rows are nil once they have been shown
local is_hidden = false

local function catch_up(follower)
    local rows = follower.rows
    follower.rows = nil
    if rows then follower.show(rows) end
end

-- Calls `show` with the newest version of a table, as soon as the player can see it.
function view.follow(name, show)
    local follower = { show = show }
    table.insert(followers, follower)
    tables.watch(name, function(rows)
        follower.rows = rows
        if not is_hidden then catch_up(follower) end
    end)
end

function view.hide()
    is_hidden = true
end

function view.show()
    is_hidden = false
    for _, follower in ipairs(followers) do catch_up(follower) end
end

return view
