-- Runs before Main.
require "start.modules"

-- The client calls these three in every frame.
Update = require("shared.frames").run
LateUpdate = require("shared.frames").run_late

function FixedUpdate() end
