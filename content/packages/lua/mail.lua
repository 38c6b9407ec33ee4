-- The mailbox: a list of letters beside the one that is being read. The server's table "mail" has their state, the document "doc_mail"
-- their words.
local frames = require "shared.frames"
local requests = require "shared.requests"
local sounds = require "shared.sounds"
local tables = require "shared.tables"
local texts = require "shared.texts"
local top_bar = require "top_bar"

local mail = { name = "Mail", layer = "Dialog", caption = 11, icon = "menu_mail" }

local CLOCK_SECONDS = 1             -- between two looks at the letters' ages
local READING_SECONDS = 3           -- a letter that is shown for so long has been read; a glance at the mailbox reads none
local AGES = { { seconds = 86400, text = 112 }, { seconds = 3600, text = 111 }, { seconds = 60, text = 110 } }

local letters = {}
local chosen = 1            -- a position, so that the next letter takes the place of a deleted one
local shown_id, reading
local shown_ages, clock     -- all ages in one text, and the timer that looks whether they have changed
local list, set_row, row_count

local function words(letter, field)
    return texts.field("doc_mail", letter.text, field)
end

local function face(letter)
    return "speaker_" .. letter.from
end

local function age(letter)
    local seconds = math.max(TimerManager.GameTime - letter.time, 60)
    for _, unit in ipairs(AGES) do
        if seconds >= unit.seconds then return texts.get(unit.text, seconds // unit.seconds) end
    end
end

local function all_ages()
    local ages = {}
    for position, letter in ipairs(letters) do ages[position] = age(letter) end
    return table.concat(ages, ",")
end

local function has_gift(letter)
    return letter.gift ~= nil and not letter.taken
end

-- The resources of a letter's gift, in the order of their slots.
local function gift_of(letter)
    local resources = {}
    for _, resource in ipairs(top_bar.RESOURCES) do
        if letter.gift and letter.gift[resource] then table.insert(resources, resource) end
    end
    return resources
end

local function show_row(row, _, index)
    local letter = letters[index + 1]
    local button = row:Child(0)
    button.Name = ZVUINew.SetParams(button.Name, { index + 1 })
    ZVUINew.SetImg(index + 1 == chosen and "row_selected" or "row", button)
    ZVUINew.SetImg(face(letter), button, "face")
    ZVUINew.SetTextOneStr(words(letter, "name"), button, "sender")
    ZVUINew.SetTextOneStr(words(letter, "title"), button, "subject")
    ZVUINew.SetTextOneStr(age(letter), button, "time")
    ZVUINew.SetActiveSelf(not letter.read, button, "unread")
    ZVUINew.SetActiveSelf(has_gift(letter), button, "gift")
end

-- The ids tell the list which old row is which new one, so that it can animate a deletion.
local function show_list()
    local ids, positions = {}, {}
    for position, letter in ipairs(letters) do
        ids[position] = tostring(letter.id)
        positions[position] = position
    end
    list:AddItemsByIndexOneType("row", true, #letters, set_row, ids, positions)
    list:UpdateView(row_count == nil, row_count ~= nil and row_count ~= #letters)
    row_count = #letters
    shown_ages = all_ages()
end

local function show_gift(letter, page)
    local resources = gift_of(letter)
    for i = 1, #top_bar.RESOURCES do
        local slot = page:Find("slot" .. i)
        local resource = resources[i]
        ZVUINew.SetActiveSelf(resource ~= nil, slot)
        if resource then
            ZVUINew.SetReward("resource", function(look)
                ZVUINew.SetImg("res_" .. resource, look, "icon")
                ZVUINew.SetTextOneStr(texts.number(letter.gift[resource]), look, "count")
            end, nil, slot, "reward")
            ZVUINew.SetPanelAlpha(letter.taken and 0.5 or 1, slot, "reward")
            ZVUINew.SetActiveSelf(letter.taken == true, slot, "taken")
        end
    end
    -- A letter can be deleted only once its gift is safe.
    ZVUINew.SetActiveSelf(has_gift(letter), page, "btn_take")
    ZVUINew.SetActiveSelf(not has_gift(letter), page, "btn_delete")
end

local function mark_read()
    local letter = letters[chosen]
    if not letter.read then requests.send("mail_read", { id = letter.id }) end
end

local function stop_reading()
    if reading then reading:Kill() end
end

local function show_letter()
    local letter = letters[chosen]
    local page = mail.root:Find("frame/letter")
    ZVUINew.SetActiveSelf(letter ~= nil, page)
    ZVUINew.SetActiveSelf(letter == nil, mail.root, "frame/empty")
    if not letter then return stop_reading() end

    show_gift(letter, page)
    ZVUINew.SetText({ words(letter, "name"), age(letter) }, page, "sender")
    if letter.id == shown_id then return end
    shown_id = letter.id
    ZVUINew.SetTextOneStr(words(letter, "title"), page, "subject")
    ZVUINew.SetImg(face(letter), page, "stamp/window/face")
    ZVUINew.SetTextOneStr(words(letter, "content"), page, "page/body")
    page:Find("page/body").AnchoredPosition = Vector2.Zero
    stop_reading()
    reading = frames.after(READING_SECONDS, mark_read)
end

local function show()
    chosen = math.max(1, math.min(chosen, #letters))
    show_list()
    show_letter()
end

local function follow_time()
    clock = frames.after(CLOCK_SECONDS, follow_time)
    if all_ages() ~= shown_ages then show() end
end

-- A letter without words waits, and can't be deleted unread.
local function trim_letters(mailbox)
    tables.keep(mailbox.letters, function(letter) return texts.can_show("Letter " .. letter.text, "doc_mail", letter.text) end)
end

local function take_table(mailbox)
    local unread = 0
    letters = mailbox.letters
    for position, letter in ipairs(letters) do
        if not letter.read then unread = unread + 1 end
        if letter.id == shown_id then chosen = position end         -- a new letter has moved the one that is being read
    end
    top_bar.set_badge(mail, unread)
    if mail.root then show() end
end

function mail.open()
    list = ZVUINew.GetComponent("ZVUIListView", mail.root, "frame/list")
    set_row = list:AddSetItemFunc(show_row, true)
    chosen = 1
    shown_id = nil
    row_count = nil
    show()
    follow_time()
end

function mail.close()
    stop_reading()
    clock:Kill()
end

function mail.btn_row(_, position)
    chosen = position
    show()
    mark_read()
end

function mail.btn_take(button)
    local letter = letters[chosen]
    mark_read()
    requests.send("mail_take", { id = letter.id }, {
        button = button,
        done = function()
            sounds.play("reward")
            if not mail.root then return end
            for i, resource in ipairs(gift_of(letter)) do top_bar.fly(resource, mail.root:Find("frame/letter/slot" .. i)) end
        end,
    })
end

function mail.btn_delete(button)
    requests.send("mail_delete", { id = letters[chosen].id }, { button = button })
end

function mail.start()
    top_bar.register(mail)
    tables.trim("mail", trim_letters)
    tables.watch("mail", take_table)
    requests.send("mail_list", {})
end

return mail
