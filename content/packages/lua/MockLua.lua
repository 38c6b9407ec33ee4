-- Runs before Main. The client calls these three in every frame; no screen needs them yet.
function Update() end

function LateUpdate() end

function FixedUpdate() end
