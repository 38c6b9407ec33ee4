-- The marches of the server's table. Only those in view have objects. The player's own lifts the fog. When its time is up, he is told
-- wherever he is, and its card battle opens on the map.
local army = require "world.army"
local camera = require "world.camera"
local ground = require "world.ground"
local route = require "world.route"
local battle = require "battle"
local cards = require "cards"
local frames = require "shared.frames"
local outbox = require "shared.outbox"
local notice = require "shared.notice"
local requests = require "shared.requests"
local tables = require "shared.tables"
local texts = require "shared.texts"
local windows = require "shared.windows"

local marches = {}

local MARGIN, MOST_TROOPS = 0.6, 20
local REVIEWS_PER_FRAME, CHANGES_PER_FRAME = 40, 4
local RETRY_SECONDS = 1
local ARRIVED = 817                             -- a text id

-- What the player knows of his army's arrival, until its battle opens.
local UNTOLD = "untold"     -- the player must hear of it
local TOLD = "told"         -- he has, away from the map or in a window, and will hear it again when he has time for the battle
local WAITING = "waiting"   -- he is reading it, or the server is being asked, or was a moment ago

local routes = {}           -- empty while the map is closed, and so is `own`
local next_review = 1       -- the number of the route that is looked at next
local troops = 0            -- how many armies show their soldiers
local own                   -- the route of the player's march
local lifted_x, lifted_z    -- how far it has lifted the fog
local own_march             -- the player's march in the server's table, also while the map is closed
local arrival = UNTOLD
local is_battle_due         -- the arrival was reported; once the server has ended the march, its card battle opens
local is_open

local function hide(way)
    if not way.army then return end
    if way.army.has_soldiers then troops = troops - 1 end
    way.army:remove()
    way.army = nil
end

local function hide_all()
    for _, way in ipairs(routes) do hide(way) end
end

local function wants_soldiers(way, view, x, z)
    if view.zone ~= "near" or (troops >= MOST_TROOPS and not way.army.has_soldiers and way ~= own) then return false end
    return camera.sees(x, z, MARGIN) and ground.is_clear(x, z)
end

-- Returns whether objects were made.
local function review(way, view)
    if view.zone == "far" or not way:may_cross(view, MARGIN) then return hide(way) end
    if way.army and way.army.zone ~= view.zone then hide(way) end
    local is_new = not way.army
    way.army = way.army or army.new(way, view)
    local x, z, leg = way:locate()
    way.army:keep_time(x, z, leg)
    local has_soldiers = wants_soldiers(way, view, x, z)
    if has_soldiers == way.army.has_soldiers then return is_new end
    troops = troops + (has_soldiers and 1 or -1)
    way.army:set_soldiers(has_soldiers)
    return true
end

-- Without the server no battle can begin, and the player has been told so once.
local function pause()
    arrival = WAITING
    frames.after(RETRY_SECONDS, function()
        if not NetSocketProtocol.IsConnected() then return pause() end
        arrival = UNTOLD
    end)
end

local function follow_own()
    local x, z = own:locate()
    if math.abs(x - lifted_x) + math.abs(z - lifted_z) > 0.1 then
        ground.lift(lifted_x, lifted_z, x, z)
        lifted_x = x
        lifted_z = z
    end
end

local function open_battle()
    local camp = tables.get("world_camp").besieged
    cards.start(function(_, has_begun)
        is_battle_due = not has_begun
        pause()
    end, function() outbox.keep("camp_take", { camp = camp }) end)
end

-- The server ends the march only now. So the battle still comes if the player has left the map or reloaded the game meanwhile.
local function begin_battle()
    local is_busy = battle.is_running() or windows.has_dialog() or windows.has_box()
    if not is_open or is_busy then return end           -- the player will be told again
    if not own_march then return open_battle() end
    arrival = WAITING
    is_battle_due = true
    requests.send("march_arrive", {}, {
        done = function()
            arrival = UNTOLD
            begin_battle()
        end,
        failed = function()
            pause()
            -- If only the answer was lost, the march is over and must not be reported again.
            requests.send("world_enter", {}, { quiet = true })
        end,
    })
end

local function watch_arrival()
    if marches.seconds_left() ~= 0 then return end
    local is_busy = not is_open or windows.has_dialog()
    if arrival == WAITING or battle.is_running() or is_busy and arrival == TOLD then return end
    if is_busy then
        arrival = TOLD
        return notice.tell(texts.get(ARRIVED))
    end
    arrival = WAITING
    notice.tell(texts.get(ARRIVED), function()
        arrival = TOLD
        begin_battle()
    end)
end

function marches.take_table(world_march)
    own_march = nil
    for _, march in ipairs(world_march.marches) do
        if march.side == "ours" then own_march = march end
    end
    if not is_open then return end
    hide_all()
    routes = {}
    next_review = 1
    own = nil
    for i, march in ipairs(world_march.marches) do
        routes[i] = route.new(march)
        if march == own_march then own = routes[i] end
    end
    if own then
        lifted_x = own.xs[1]
        lifted_z = own.zs[1]
    end
    ground.highlight(own and { x = own.xs[#own.xs], z = own.zs[#own.zs] })
end

-- The side of the army that a click on this point of the ground means, or nil.
function marches.side_at(point)
    for _, way in ipairs(routes) do
        if way.army and way.army:covers(point, camera.view.height) then return way.march.side end
    end
end

-- The whole seconds until the player's army arrives; 0 until its battle has begun, and nil if it isn't away.
function marches.seconds_left()
    if not own_march then return is_battle_due and 0 or nil end
    return math.max(0, (own_march.finish - math.max(TimerManager.GameTimeMs, own_march.start) + 999) // 1000)
end

function marches.step()
    local changes = 0
    for _ = 1, math.min(REVIEWS_PER_FRAME, #routes) do
        if review(routes[next_review], camera.view) then changes = changes + 1 end
        next_review = next_review % #routes + 1
        if changes == CHANGES_PER_FRAME then break end
    end
    if own then follow_own() end
end

function marches.set_zone(zone) ZVUINew.SetGlobalFloat("_MarchArrows", zone == "near" and 1 or 0) end

function marches.look(view)
    for _, way in ipairs(routes) do
        if way.army then way.army:fit_banner(view.height) end
    end
end

function marches.open(root)
    is_open = true
    army.open(root)
    marches.take_table(tables.get("world_march"))
end

function marches.close()
    hide_all()
    is_open = false
    routes = {}
    own = nil
end

function marches.start()
    tables.watch("world_march", marches.take_table)
    -- The first notice must not come behind the loading window.
    MsgManager.AddListener("City:action_shown", function() frames.add(watch_arrival) end)
end

return marches
