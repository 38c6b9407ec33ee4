-- One window with styles, rich labels, looks, a chat field and icons.
local LETTER = "Dear <u>Marrow Fenn</u>, the <color=#f5b942>ferry</color> runs again 😀 and all 👨‍👩‍👦 are safe in the 🏰. "
    .. "Tell <color=#7fc6e2><u>Odo 👑 Pike</u></color> that the <color=#e8644f>raiders</color> left their 🔥 at dawn."
local ICONS = { "gold", "wood", "stone", "gem", "sword", "shield", "crown", "tower", "potion", "scroll", "chest", "key" }
local LOOKS = { "_", "locked", "done" }

ZVUINew.SetDocLabelData('{ "1": "Upgrade", "2": "Locked", "3": "Done", "4": "You clicked STRING0" }')

local card

local function part(path, class)
    return card:Find(path).SceneObject:Get(class)
end

local function add_label(text, style, x, y)
    local label = card:Find("caption").SceneObject:Copy(card)
    label.Transform.AnchoredPosition = Vector2(x, -y)
    label:Get("Text").Content = text
    ZVUIFontStyleMgr.SetFontInfo(label:Get("Text"), style)
end

local function fill_labels()
    add_label("Title", "title", 32, 64)
    add_label("Heading", "heading", 128, 72)
    add_label("Body", "body", 256, 76)
    add_label("Quiet", "quiet", 328, 80)
    add_label("12,480", "number", 32, 112)
    for _, name in ipairs({ "letter", "cut", "shrunk", "grown", "typewriter" }) do
        local label = part(name, "ZVUIImgText")
        label.Content = LETTER
        local place = label.RectTransform.AnchoredPosition
        add_label(name == "letter" and "A letter: click a name" or "The same, " .. name, "quiet", place.X, -place.Y - 28)
    end
    add_label("Styles", "quiet", 32, 36)
    add_label("Looks: press L", "quiet", 864, 36)
    add_label("Chat, in three lines at most", "quiet", 864, 168)
    add_label("Icons from the server", "quiet", 864, 340)

    part("letter", "ZVUIEvent").onClick = function()
        local name = part("letter", "ZVUIImgText"):GetUnderlineStringAtScreenPos(ZVUIManager.GetTouchScreenPos())
        if name then
            ZVUINew.SetTextOneStr((name:gsub("%s*<.->%s*", " ")), card, "clicked")
            print(part("clicked", "Text").Content)
        end
    end

    local typewriter = part("typewriter", "ZVTypewriterEffect")
    typewriter.onFinished:Add(function()
        cctween.Tween.Run(typewriter.SceneObject, cctween.Callback(2, function() typewriter:ResetToBeginning() end))
    end)
end

local function fill_icons()
    local first = card:Find("icon")
    for i, name in ipairs(ICONS) do
        local icon = i == 1 and first or first.SceneObject:Copy(card).Transform
        icon.AnchoredPosition = Vector2(864 + (i - 1) % 4 * 100, -376 - (i - 1) // 4 * 96)
        ZVUINew.SetIcon("icon_" .. name, icon, nil)
    end
end

local function switch_looks_by_key()
    local button = part("button", "ZVUIStatusGroup")
    local look = 1
    button:AddDirectChildStatus()
    MsgManager.AddListener("sample:key", function(param)
        if param.key == "L" and not part("field", "EmojiInputField").IsFocused then
            look = look % #LOOKS + 1
            button:SetStatus(LOOKS[look])
        end
    end)
end

ZVUIManager.InitViewLayer({ "Closed", "Main", "Loading" })
ResMgr.LoadView("UI/View/Texts_uiwindow", function(_, trans)
    ZVUIManager.SetViewLayer(trans, ZVUIManager.GetViewLayerByName("Main"))
    card = trans:Find("card")
    fill_labels()
    fill_icons()
    switch_looks_by_key()
end, nil, ZVUIManager.root:Find("Main").SceneObject)
