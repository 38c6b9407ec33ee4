-- This scene's script needs no calls in each frame.
function Update() end
function LateUpdate() end
function FixedUpdate() end
