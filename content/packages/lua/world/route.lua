-- Where a march is at a time. A route is a march of the server's table, with its way in world units.
local map = require "world.map"

local route = {}
route.__index = route

function route.new(march)
    local self = setmetatable({ march = march, points = {}, xs = {}, zs = {}, distances = {}, length = 0 }, route)
    for i, point in ipairs(march.points) do
        self.xs[i] = point[1] * map.CELL
        self.zs[i] = point[2] * map.CELL
        self.points[i] = Vector3(self.xs[i], 0, self.zs[i])
        if i > 1 then self.length = self.length + Vector3.Distance(self.points[i - 1], self.points[i]) end
        self.distances[i] = self.length
    end
    self.left = math.min(table.unpack(self.xs))
    self.right = math.max(table.unpack(self.xs))
    self.bottom = math.min(table.unpack(self.zs))
    self.top = math.max(table.unpack(self.zs))
    self.speed = self.length * 1000 / (march.finish - march.start)
    return self
end

-- The army's x and z by the server's clock, and the number of the way point that it last passed.
function route:locate()
    local march = self.march
    local elapsed = TimerManager.GameTimeMs - march.start
    local duration = march.finish - march.start
    local distance = self.length * (march.repeats and elapsed % duration or math.max(0, math.min(elapsed, duration))) / duration
    local leg = 1
    while leg < #self.xs - 1 and self.distances[leg + 1] < distance do leg = leg + 1 end
    local share = (distance - self.distances[leg]) / math.max(self.distances[leg + 1] - self.distances[leg], 1e-6)
    return self.xs[leg] + (self.xs[leg + 1] - self.xs[leg]) * share, self.zs[leg] + (self.zs[leg + 1] - self.zs[leg]) * share, leg
end

function route:may_cross(view, margin)
    return self.right > view.left - margin and self.left < view.right + margin
        and self.top > view.bottom - margin and self.bottom < view.top + margin
end

return route
