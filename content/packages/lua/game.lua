-- Starts the shared modules and the screens, once the client is logged in. A new screen is one more name in SCREENS.
local city = require "city"
local cutscenes = require "cutscenes"
local diagnostics = require "start.diagnostics"
local top_bar = require "top_bar"
local failure = require "shared.failure"
local frames = require "shared.frames"
local glow = require "start.glow"
local notice = require "shared.notice"
local outbox = require "shared.outbox"
local requests = require "shared.requests"
local tables = require "shared.tables"
local texts = require "shared.texts"
local windows = require "shared.windows"

local game = {}

local SCREENS = { "heroes", "mail", "settings", "world", "chapter", "guide" }

local function start_screen(name)
    local screen = require(name)
    if not screen.start then error(name .. ".lua needs a function start(), because SCREENS in game.lua names it", 0) end
    screen.start()
end

-- Calls done, if given, when the town stands.
function game.start(done)
    tables.start()
    texts.start()
    requests.start()
    windows.start()
    notice.start()
    glow.start()
    for _, name in ipairs(SCREENS) do start_screen(name) end
    top_bar.start()
    cutscenes.start()
    outbox.start(diagnostics.guarded(function() city.start(done) end))
end

-- Removes what a reload would leave standing, also by each screen's stop(). The windows go with the UI root.
function game.stop()
    for _, name in ipairs(SCREENS) do
        local screen = package.loaded[name]         -- no table if its script has a mistake
        if type(screen) == "table" and screen.stop then failure.isolate(screen.stop) end
    end
    city.stop()
    frames.stop()
    requests.stop()
    windows.stop()
end

return game
