-- Takes the place of the game's screens: one window with a row for each service of the module "calls".
local frames = require "shared.frames"
local tables = require "shared.tables"
local texts = require "shared.texts"
local windows = require "shared.windows"

local game = {}
local screen = { name = "Services", layer = "Main" }

local OUTCOMES = { "ask", "succeed", "fail", "cancel", "silent" }
local USUAL = { succeed = "good", fail = "bad", cancel = "bad", silent = "none" }
local FIRST_ROW = 270
local ROW_PITCH = 62
local FIRST_CALL = -246
local CALL_PITCH = 96
local GOOD, BAD = "#7fd6a0", "#f29b8c"
local LISTED_CALLS = 22

local rows

local function copy(pattern, number, x, y)
    local made = ZVUINew.AddChild(pattern.Parent.SceneObject, pattern.SceneObject).Transform
    made.Name = ZVUINew.SetParams(pattern.Name, { number })
    made.AnchoredPosition = Vector2(x, y)
    ZVUINew.SetActiveSelf(true, made)
    return made
end

local function set_outcome(row, number)
    row.outcome = number
    if not row.service then return end
    ServicesShow.SetOutcome(row.service .. " " .. OUTCOMES[number])
    ZVUINew.SetTextOneStr(OUTCOMES[number], row.chooser, "label")
end

local function run(row, call)
    local answers = {}
    ZVUINew.SetTextOneStr("Waiting…", row.root, "answer")
    call.run(function(is_good, text)
        table.insert(answers, is_good and "good" or "bad")
        ZVUINew.SetTextOneStr(("<color=%s>%s</color>"):format(is_good and GOOD or BAD, text), row.root, "answer")
    end)
    return answers
end

local function show_friends(friends, pictures)
    for i = 0, math.min(friends.Count, 3) - 1 do
        local place = screen.root:Find("given/friend" .. i)
        ZVUINew.SetTextOneStr(friends[i].FirstName, place, "name")
        if pictures and pictures:ContainsKey(friends[i].Id) then ServicesShow.ShowPicture(place, pictures[friends[i].Id]) end
    end
end

local function show_calls()
    if not screen.root then return end
    ZVUINew.SetTextOneStr(ServicesShow.LastCalls(LISTED_CALLS), screen.root, "given/calls")
    frames.after(0.2, show_calls)
end

-- A call's button has the number of its row times ten, plus its own.
function screen.open()
    for number, row in ipairs(rows) do
        row.root = copy(screen.root:Find("calls/row"), number, 0, FIRST_ROW - (number - 1) * ROW_PITCH)
        row.outcome = 1
        ZVUINew.SetTextOneStr(row.title, row.root, "title")
        if row.service then
            row.chooser = copy(row.root:Find("btn_outcome"), number, 150, 0)
            ZVUINew.SetTextOneStr(ServicesShow.OutcomeOf(row.service), row.chooser, "label")
        end
        for i, call in ipairs(row) do
            local button = copy(row.root:Find("btn_call"), number * 10 + i, FIRST_CALL + (i - 1) * CALL_PITCH, 0)
            ZVUINew.SetTextOneStr(call.label, button, "label")
        end
    end
    show_calls()
end

function screen.btn_call(_, number)
    local row = rows[number // 10]
    run(row, row[number % 10])
end

function screen.btn_outcome(_, number)
    set_outcome(rows[number], rows[number].outcome % #OUTCOMES + 1)
end

function OpenServices()
    local calls = require "calls"
    rows = calls.rows
    calls.show_friends = show_friends
    windows.open(screen)
end

-- Resumed once a frame. It ends with the number of wrong answers.
CheckServices = coroutine.wrap(function()
    local function wait(frames, is_over)
        for _ = 1, frames do
            if is_over and is_over() then return end
            coroutine.yield()
        end
    end
    wait(3600, function() return screen.root end)
    local wrong = 0
    for _, row in ipairs(rows) do
        for number = #OUTCOMES, 2, -1 do
            for _, call in ipairs(row) do
                set_outcome(row, number)
                local expected = (call.expects or {})[OUTCOMES[number]] or USUAL[OUTCOMES[number]]
                local answers = run(row, call)
                wait(expected == "none" and 0 or 3600, function() return answers[1] end)
                wait(80)            -- for an answer too many
                local got = answers[1] and table.concat(answers, " ") or "none"
                wrong = wrong + (got == expected and 0 or 1)
                local complaint = got == expected and "" or ", but should be " .. expected
                print(("%s, %s, %s: %s%s"):format(row.title, call.label, OUTCOMES[number], got, complaint))
            end
        end
    end
    return wrong
end)

function game.start(done)
    tables.start()
    texts.start()
    windows.start()
    done()
end

function game.stop() end

return game
