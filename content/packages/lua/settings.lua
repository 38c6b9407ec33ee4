-- Music, sound, language, the reload, and signing in.
local frames = require "shared.frames"
local messages = require "shared.messages"
local notice = require "shared.notice"
local requests = require "shared.requests"
local sounds = require "shared.sounds"
local tables = require "shared.tables"
local taps = require "shared.taps"
local texts = require "shared.texts"
local top_bar = require "top_bar"

local settings = { name = "Settings", layer = "Dialog", caption = 10, icon = "menu_settings" }

-- Text ids.
local GUEST = 209
local SIGNED_IN = 210
local NO_ADDRESS = 211
local NO_PASSWORD = 222
local WRONG_PASSWORD = 223
local REFUSALS = { [131] = NO_ADDRESS, [132] = WRONG_PASSWORD }          -- by the server's codes
local SIGNED_IN_WITH, NOT_SIGNED_IN = 215, 216
local UPDATE_READY = 217
local CANT_PREPARE, RESTART, LATER = 2, 10100, 10103        -- built-in texts

local AuthType = ZVLoginService.AuthType
local LoginManager = ZVLoginService.LoginManager
local PROVIDERS = { AuthType.Google, AuthType.Facebook }    -- each has a button with its number

local function is_on(setting)
    return ConfigUtil.GetBoolField(setting)
end

local function apply_switches()
    SoundManager.SetSoundSwitch(is_on(ConfigType.MusicOn), is_on(ConfigType.SoundOn))
end

-- There is a button for each outside service that a guest can sign in with here.
local function show_services(is_guest)
    local part = settings.root:Find("frame/services")
    local has_any = false
    for number, provider in ipairs(PROVIDERS) do
        local is_offered = is_guest and LoginManager.IsSupported(provider)
        ZVUINew.SetActiveSelf(is_offered, part, ZVUINew.SetParams("btn_provider", { number }))
        has_any = has_any or is_offered
    end
    ZVUINew.SetActiveSelf(has_any, part, "with")
    ZVUINew.SetActiveSelf(ZVUtil.IsShowCmpSetting(), part, "btn_privacy")
end

-- An outside service tells the player's name, but no token, so the server can't bind an account to it. The name is all that is kept.
local function keep_service_name(name)
    ConfigUtil.ModifyField(ConfigType.AccountUsername, JSONObject.StringJson(name))
end

local function show_account()
    local account = settings.root:Find("frame/account")
    local email = AccountUtil.AccountEmail
    local name = ConfigUtil.GetStringField(ConfigType.AccountUsername)
    local is_guest = email == "" and name == ""
    local status = texts.get(GUEST)
    if email ~= "" then
        status = texts.get(SIGNED_IN, email)
    elseif name ~= "" then
        status = texts.get(SIGNED_IN_WITH, name)
    end
    ZVUINew.SetTextOneStr(status, account, "status")
    for _, part in ipairs({ "email", "password", "btn_sign_in" }) do ZVUINew.SetActiveSelf(is_guest, account, part) end
    ZVUINew.SetActiveSelf(not is_guest, account, "btn_sign_out")
    show_services(is_guest)
end

local function show()
    local game = settings.root:Find("frame/game")
    ZVUINew.SetImg(is_on(ConfigType.MusicOn) and "switch_on" or "switch_off", game, "btn_music")
    ZVUINew.SetImg(is_on(ConfigType.SoundOn) and "switch_on" or "switch_off", game, "btn_sound")
    for id in pairs(texts.FILES) do
        ZVUINew.SetImg(id == texts.language() and "tab_selected" or "tab", game, ZVUINew.SetParams("btn_language", { id }))
    end
    show_account()
end

local function toggle(setting)
    ConfigUtil.ModifyField(setting, JSONObject(not is_on(setting)))
    apply_switches()
    show()
end

-- The server gets the salted digest that later logins send, never the password. Only storing an account makes that digest,
-- so the account from before is put back until the server has agreed.
local function digest_of(email, password)
    local before = JSONObject(ConfigUtil.GetField(ConfigType.Account):print())
    AccountUtil.ModifyAccountField(email, password, true)
    local digest = AccountUtil.AccountPassword
    AccountUtil.ClearAccount()
    ConfigUtil.ModifyField(ConfigType.Account, before)
    return digest
end

local offer                 -- the box that waits for the end of a battle or a story

-- Asks whether to load the content anew; any later start does that too. It is a step of each frame.
local function show_offer()
    if notice.holds_news() then return end
    frames.remove(show_offer)
    MsgManager.Broadcast("Error:action_open", offer)
end

local function offer_reload(text, reason)
    offer = Hashtable()
    offer.content = text
    offer.reason = reason
    offer.button_num = 2
    offer.left_btn_lb = LoginModel.GetAccountErrLabel(RESTART)
    offer.left_callback = "Error:action_err_reload"
    offer.right_btn_lb = LoginModel.GetAccountErrLabel(LATER)
    frames.add(show_offer)
end

settings.open = show

function settings.btn_music() toggle(ConfigType.MusicOn) end

function settings.btn_sound()
    toggle(ConfigType.SoundOn)
    sounds.play("click_common")         -- the press that turned it on was still silent
end

function settings.btn_reload() ZVUINew.Reload() end

function settings.btn_language(_, id)
    if id == texts.language() then return end
    ConfigUtil.ModifyField(ConfigType.LanguageId, JSONObject(id))
    ZVUINew.Reload()
end

function settings.btn_sign_in(button)
    local account = settings.root:Find("frame/account")
    local email = ZVUINew.GetInputText(account, "email"):match("^%s*([^%s@]+@[^%s@]+)%s*$")
    local password = ZVUINew.GetInputText(account, "password")
    if not email then return notice.show(texts.get(NO_ADDRESS)) end
    if password == "" then return notice.show(texts.get(NO_PASSWORD)) end

    requests.send("login", { email = email, passwd = digest_of(email, password) }, {
        button = button,
        service = PackageType.CLIENT__ACCOUNT_REQ,
        refusals = REFUSALS,
        done = function()
            AccountUtil.ModifyAccountField(email, password, true)
            ZVUINew.SetInputText("", account, "password")
            taps.wait()             -- the button that signs out takes this one's place
            if settings.root then show() end
        end,
    })
end

-- The town stays, as that of a guest.
function settings.btn_sign_out()
    AccountUtil.ClearAccount()
    keep_service_name("")
    for _, provider in ipairs(PROVIDERS) do LoginManager.Logout(provider) end
    show()
end

function settings.btn_provider(_, number)
    LoginManager.Login(PROVIDERS[number], function(info)
        local is_good = info.errCode == ZVLoginService.AuthError.None
        if is_good then keep_service_name(info.displayName) end
        if not settings.root then return end
        show()
        if not is_good then ZVUINew.SetTextOneStr(texts.get(NOT_SIGNED_IN, info.message), settings.root, "frame/account/status") end
    end)
end

function settings.btn_privacy() ZVUtil.OpenCmpPop() end

function settings.start()
    top_bar.register(settings)
    apply_switches()
    messages.listen("user:action_system_reload", function() offer_reload(texts.get(UPDATE_READY)) end)
    local last
    -- Only a server that publishes from the files that are being edited sends this table. Its text is empty once the mistake is mended.
    tables.watch("content_mistake", function(mistake)
        if mistake.number == last then return end
        last = mistake.number
        if mistake.text ~= "" then
            offer_reload(LoginModel.GetAccountErrLabel(CANT_PREPARE), mistake.text)
        elseif offer and offer.reason then
            frames.remove(show_offer)           -- it may still wait for the end of a battle or a story
        end
    end)
end

return settings
