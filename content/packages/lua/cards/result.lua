-- The window at a card battle's end, with the damage that each hero has dealt. Closing it leaves the battle.
local battle_result = require "battle.result"
local frames = require "shared.frames"
local texts = require "shared.texts"
local windows = require "shared.windows"

local card_result = { name = "CardResult", layer = "Dialog", leaves_scene = true, close = battle_result.close }

local VICTORY, DEFEAT, TIME_IS_UP = 626, 627, 631           -- text ids
local TITLES = { VICTORY, TIME_IS_UP, DEFEAT }              -- by the report's result_type
local COLORS = { left = "#3d7dd8", right = "#d1453b" }
local NAMES = { left = "doc_hero", right = "doc_rival" }
local ROW_PITCH = 72
local GROW_SECONDS, OUT_CUBIC = 0.8, 9

local report, prize

local function add_rows(side, greatest)
    local pattern = card_result.root:Find("frame/row")
    local heroes = report.statistics[side]
    table.sort(heroes, function(a, b) return a.harm > b.harm end)
    for number, hero in ipairs(heroes) do
        local row = ZVUINew.AddChild(card_result.root:Find("frame/" .. side).SceneObject, pattern.SceneObject).Transform
        row.Name = "hero_" .. hero.id
        row.AnchoredPosition = pattern.AnchoredPosition - Vector2(0, (number - 1) * ROW_PITCH)
        ZVUINew.SetActiveSelf(true, row)
        ZVUINew.SetImg("hero_" .. hero.id, row, "portrait")
        ZVUINew.SetTextOneStr(texts.field(NAMES[side], hero.id, "name"), row, "name")
        ZVUINew.SetColor(COLORS[side], row, "track/bar")
        frames.glide(0, hero.harm, GROW_SECONDS, OUT_CUBIC, function(harm)
            if not card_result.root then return end
            ZVUINew.SetTextOneStr(texts.number(math.floor(harm + 0.5)), row, "damage")
            ZVUINew.SetLocalScale(harm / greatest, 1, 1, row, "track/bar")
        end)
    end
end

function card_result.open()
    local greatest = 1
    for side in pairs(COLORS) do
        for _, hero in ipairs(report.statistics[side]) do greatest = math.max(greatest, hero.harm) end
    end
    for side in pairs(COLORS) do add_rows(side, greatest) end
    ZVUINew.SetTextOneStr(texts.get(TITLES[report.result_type]), card_result.root, "frame/title/label")
    ZVUINew.SetActiveSelf(prize ~= nil, card_result.root, "frame/prize")
    if prize then ZVUINew.SetTextOneStr("+" .. texts.number(prize.gold), card_result.root, "frame/prize/label") end
    battle_result.play_tune(prize ~= nil)
end

function card_result.btn_continue(button)
    if prize then battle_result.claim(card_result, card_result.root:Find("frame"), prize, button) else windows.close(card_result) end
end

-- The report is the battle's output. The prize is as for battle_result.show.
function card_result.show(battle_report, won_prize)
    report = battle_report
    prize = won_prize
    windows.open(card_result)
end

return card_result
