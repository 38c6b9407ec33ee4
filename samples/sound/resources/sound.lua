-- Plays tunes, effects, a placed bell and a film. Each control sends "sample:" and its name.
local TUNES = { { "BGM_TP_Loading", "Loading" }, { "bgm_town", "Town" }, { "bgm_battle", "Battle" } }
local EFFECTS = { "Click_Common", "open", "close", "reward", "build", "upgrade", "swing", "hit", "cast", "heal", "victory", "defeat" }
local LEVELS = { [0] = "low", "medium", "high" }
local FADE = 1.5        -- seconds

local cards = Backdrop:Find("cards")

local function get(path, class)
    return cards:Find(path).SceneObject:Get(class)
end

-- The bell hangs in the world, where the manager's listener stands at the origin.
local bell = SceneObject("bell"):Add("SoundSource")
bell.Placed = true

local function on(control, action)
    MsgManager.AddListener("sample:" .. control, function(param) action(param.value) end)
end

-- Puts a button into a card's grid of that many columns.
local function add_button(card, index, columns, name, label, action)
    local width = 574 / columns
    local button = get("effects/duck", "RectTransform").SceneObject:Copy(cards:Find(card)).Transform
    button.Name = name
    button.SizeDelta = Vector2(width - 8, 40)
    button.AnchoredPosition = Vector2(12 + width * ((index - 1) % columns + 0.5), -76 - 48 * ((index - 1) // columns))
    get(card .. "/" .. name .. "/label", "Text").Content = label
    on(name, action)
end

-- ---- music

local function mark_tune(current)
    for _, tune in ipairs(TUNES) do
        local is_current = tune[1] == current
        get("music/" .. tune[1], "Image").Color = is_current and Color(0.96, 0.73, 0.26, 1) or Color(0.2, 0.31, 0.42, 1)
        get("music/" .. tune[1] .. "/label", "Text").Color = is_current and Color(0.11, 0.17, 0.23, 1) or Color(0.96, 0.94, 0.89, 1)
    end
end

for index, tune in ipairs(TUNES) do
    add_button("music", index, #TUNES, tune[1], tune[2], function()
        SoundManager.PlayBGAsync(tune[1], FADE)
        mark_tune(tune[1])
        print("The music fades into " .. tune[1])
    end)
end
mark_tune(TUNES[1][1])

on("music switch", function(music_on) SoundManager.SetSoundSwitch(music_on, SoundManager.IsSoundOn()) end)

on("sound switch", function(sound_on)
    SoundManager.SetSoundSwitch(SoundManager.IsMusicOn(), sound_on)
    bell.Mute = not sound_on        -- the switches reach only the manager's own sources
end)

-- ---- effects

for index, name in ipairs(EFFECTS) do
    local title = name:match("^%a+"):gsub("^%l", string.upper)
    add_button("effects", index, 4, name, title, function() SoundManager.Play(name, true, false, 0) end)
end

on("duck", function() SoundManager.Play("victory", false, false, 0.3) end)

-- ---- the bell

local function place_bell(distance)
    bell.Transform.Position = Vector3(distance, 0, 0)
    local volume = math.max(0, 1 - distance / SoundSource.Range)
    get("bell/distance", "Text").Content = string.format("Distance %.0f, volume %.0f %%", distance, volume * 100)
end

get("bell/slider/track/handle", "RawImage").Texture = ResMgr.Load("RawTexture", "ui", "sound/bell", nil, true)
place_bell(10)

on("slider", function(distance)
    place_bell(distance)
    if not bell.IsPlaying then
        bell.Clip = SoundManager.LoadMusic("bell")
        bell:Play()
    end
end)

-- ---- the film

local film = get("film/picture", "VideoPlayerHelp")
local player = get("film/picture", "VideoPlayer")

local function show_progress(share)
    get("film/bar/fill", "RectTransform").AnchorMax = Vector2(share, 1)
end

local function set_caption(text)
    get("film/play/label", "Text").Content = text
end

film:Init("demo/ferry.mp4",
    function() get("film/picture", "RawImage").Texture = player.Texture end,
    function()
        show_progress(1)
        set_caption("Play")
        print("The film has ended")
    end,
    show_progress)

on("play", function()
    if player.IsPlaying then film:Pause() else film:Play() end
    set_caption(player.IsPlaying and "Pause" or "Play")
end)

-- ---- the device

get("device/facts", "Text").Content = string.format("Level: %s\nGPU: %s\n%s",
    LEVELS[DeviceManager.GetDeviceLevel()], DeviceManager.GetGPU(), ZVUtil.GetDeviceId())
print("Press the buttons, and drag the bell away from the listener")
