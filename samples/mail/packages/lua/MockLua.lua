-- Runs first. It must define the functions that C# calls each frame.
function Update() end

function LateUpdate() end

function FixedUpdate() end
