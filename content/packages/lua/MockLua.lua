-- Runs before Main.
require "start.modules"

-- The client calls these three in every frame.
Update = require("shared.frames").run

function LateUpdate() end

function FixedUpdate() end
