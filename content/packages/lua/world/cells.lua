-- Trees and rocks. The land is cut into chunks, and those that enter the view are filled with pooled sprites, some in each frame.
local map = require "world.map"

local cells = {}

local CHUNK = 8                 -- samples on each side
local SPRITES_PER_FRAME = 300
local STOCK = 2100              -- sprites that are made as soon as the first view is filled, so that a pan makes few
local MOST_CHUNKS = 400         -- a ray that misses the ground makes the view the whole map

-- A zone takes a sample every `pitch` cells. For each kind of land: the share of samples with a sprite, its size, and the sprites to choose
-- from. The kinds are those of the packer's LandKind.
local ZONES = {
    near = {
        pitch = 1,
        { share = 0.11, size = 0.15, "tuft", "tuft", "tuft", "flowers", "flowers", "bush", "bush", "boulder" },
        { share = 0.55, size = 0.24, "oak", "oak", "oak", "oak", "lime", "lime", "lime", "oak", "pine", "maple" },
        { share = 0.6, size = 0.26, "pine", "pine", "fir" },
        { share = 0.2, size = 0.22, "boulder", "boulder", "crag", "fir" },
        { share = 0.06, size = 0.4, "crag", "peak" },
    },
    middle = {
        pitch = 3,
        { share = 0.03, size = 0.25, "oak", "lime" },
        { share = 0.8, size = 0.36, "grove", "grove", "grove", "grove", "grove", "autumn_grove" },
        { share = 0.85, size = 0.36, "pinewood" },
        { share = 0.3, size = 0.36, "crag", "boulder" },
        { share = 0.25, size = 0.6, "peak", "crag" },
    },
}

local pool, zone
local template, unmade          -- what the stock is copied from, and how much of it is still to be made
local chunks = {}               -- the sprites of each filled chunk, by its key
local waiting = {}              -- the keys of the chunks in view that aren't filled yet
local leaving = {}              -- the sprite lists of the last zone's chunks, which go bit by bit too
local seen = {}                 -- the edges of the chunks in view: left, right, bottom, top

local function key_of(column, row) return row * map.COLUMNS + column end

local function place_of(key) return key % map.COLUMNS, key // map.COLUMNS end

local function release(items)
    for _, item in ipairs(items) do pool:AddItem(item) end
    return #items
end

-- Each sample's own dice, so that a tree is the same whenever it comes into view.
local function dice(x, y)
    local bits = (x * 73856093 ~ y * 19349663) * 0x2545F4914F6CDD1D
    bits = (bits ~ bits >> 32) * 0x2545F4914F6CDD1D
    return (bits >> 56) / 256, (bits >> 48 & 255) / 256, (bits >> 40 & 255) / 256, (bits >> 32 & 255) / 256
end

-- Returns the number of sprites.
local function fill(key)
    local land = map.land()
    local pitch = zone.pitch
    local items, names, paths = {}, {}, {}
    local column, row = place_of(key)
    for y = row * CHUNK * pitch, math.min((row + 1) * CHUNK * pitch, map.ROWS) - 1, pitch do
        for x = column * CHUNK * pitch, math.min((column + 1) * CHUNK * pitch, map.COLUMNS) - 1, pitch do
            local chance, across, along, choice = dice(x, y)
            local cell_x, cell_y = x + across * pitch, y + along * pitch
            local kind = zone[land:byte(math.floor(cell_y) * map.COLUMNS + math.floor(cell_x) + 1) or 0]
            if kind and chance < kind.share then
                local item = pool:GetItem("standing", false)
                local i = #items + 1
                local size = kind.size * (0.8 + 0.4 * chance / kind.share)
                ZVUINew.SetTransPos(cell_x * map.CELL, 0, cell_y * map.CELL, item)
                ZVUINew.SetLocalScale(size, size, size, item)
                items[i] = item
                names[i] = kind[1 + math.floor(choice * #kind)]
                paths[i] = "sprite"
            end
        end
    end
    ZVMapUtil.SetListMapSprite(items, names, paths, true)
    chunks[key] = items
    return #items
end

function cells.set_zone(name)
    for _, items in pairs(chunks) do table.insert(leaving, items) end
    zone = ZONES[name]
    chunks = {}
    waiting = {}
    seen.left = nil
end

function cells.look(view)
    if not zone then return end

    -- Sprites lean into the view from below it and beside it.
    local side = CHUNK * zone.pitch * map.CELL
    local function chunk_at(value) return math.max(0, math.floor(value / side)) end
    local left = chunk_at(view.left - side / 4)
    local right = chunk_at(view.right + side / 4)
    local bottom = chunk_at(view.bottom - side / 2)
    local top = chunk_at(view.top)
    if left == seen.left and right == seen.right and bottom == seen.bottom and top == seen.top then return end
    if (right - left + 1) * (top - bottom + 1) > MOST_CHUNKS then return end
    seen.left = left
    seen.right = right
    seen.bottom = bottom
    seen.top = top
    waiting = {}

    for key in pairs(chunks) do
        local column, row = place_of(key)
        if column < left or column > right or row < bottom or row > top then
            release(chunks[key])
            chunks[key] = nil
        end
    end
    for row = top, bottom, -1 do
        for column = left, right do
            if not chunks[key_of(column, row)] then table.insert(waiting, key_of(column, row)) end
        end
    end
    if #waiting == 0 then pool:SetOtherDeactive() end
end

local function add_to_stock()
    if unmade == 0 then return end
    for _ = 1, SPRITES_PER_FRAME do pool:AddItem(template:Copy(pool:GetParent()).Transform) end
    unmade = unmade - SPRITES_PER_FRAME
end

function cells.step()
    if cells.are_filled() then return add_to_stock() end
    local budget = 2 * SPRITES_PER_FRAME
    while budget > 0 and #leaving > 0 do budget = budget - release(table.remove(leaving)) end
    budget = SPRITES_PER_FRAME
    while budget > 0 and #waiting > 0 do budget = budget - 1 - fill(table.remove(waiting)) end

    -- Released sprites stay active until now, because most of them are taken again at once.
    pool:SetOtherDeactive()
end

-- Whether every chunk in view is filled, and none of another zone is left.
function cells.are_filled() return #waiting == 0 and #leaving == 0 end

function cells.open(root)
    pool = MapItemPool()
    pool:Init(root:Find("cells"), 1, 0)
    pool:SetCanRemove(false)
    template = root:Find("cells/standing").SceneObject
    unmade = STOCK
end

function cells.close()
    pool = nil
    template = nil
    zone = nil
    chunks = {}
    waiting = {}
    leaving = {}
end

return cells
