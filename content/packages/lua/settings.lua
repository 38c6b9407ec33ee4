-- Music, sound, language, the reload, and signing in.
local battle, frames, messages = require "battle", require "shared.frames", require "shared.messages"
local notice, requests, texts, top_bar = require "shared.notice", require "shared.requests", require "shared.texts", require "top_bar"

local settings = { name = "Settings", layer = "Dialog", caption = 10, icon = "menu_settings" }

local GUEST, SIGNED_IN, NO_ADDRESS, NO_PASSWORD, WRONG_PASSWORD = 209, 210, 211, 222, 223          -- text ids
local REFUSALS = { [131] = NO_ADDRESS, [132] = WRONG_PASSWORD }                                     -- by the server's codes
local SIGNED_IN_WITH, NOT_SIGNED_IN = 215, 216
local UPDATE_READY = 217
local RESTART, LATER = 10100, 10103                         -- built-in texts
local LAST_LANGUAGE = 1

local AuthType, LoginManager = ZVLoginService.AuthType, ZVLoginService.LoginManager
local PROVIDERS = { AuthType.Google, AuthType.Facebook }    -- each has a button with its number

local function is_on(setting)
    return ConfigUtil.GetBoolField(setting)
end

local function apply_switches()
    SoundManager.SetSoundSwitch(is_on(ConfigType.MusicOn), is_on(ConfigType.SoundOn))
end

-- There is a button for each outside service that can be used here.
local function show_services()
    local part, has_any = settings.root:Find("frame/services"), false
    for number, provider in ipairs(PROVIDERS) do
        ZVUINew.SetActiveSelf(LoginManager.IsSupported(provider), part, ZVUINew.SetParams("btn_provider", { number }))
        has_any = has_any or LoginManager.IsSupported(provider)
    end
    ZVUINew.SetActiveSelf(has_any, part, "with")
    ZVUINew.SetActiveSelf(ZVUtil.IsShowCmpSetting(), part, "btn_privacy")
end

local function show()
    show_services()
    local game = settings.root:Find("frame/game")
    ZVUINew.SetImg(is_on(ConfigType.MusicOn) and "switch_on" or "switch_off", game, "btn_music")
    ZVUINew.SetImg(is_on(ConfigType.SoundOn) and "switch_on" or "switch_off", game, "btn_sound")
    for id = 0, LAST_LANGUAGE do
        ZVUINew.SetImg(id == texts.language() and "tab_selected" or "tab", game, ZVUINew.SetParams("btn_language", { id }))
    end
    local account, email = settings.root:Find("frame/account"), AccountUtil.AccountEmail
    ZVUINew.SetTextOneStr(email == "" and texts.get(GUEST) or texts.get(SIGNED_IN, email), account, "status")
    for _, part in ipairs({ "email", "password", "btn_sign_in" }) do ZVUINew.SetActiveSelf(email == "", account, part) end
    ZVUINew.SetActiveSelf(email ~= "", account, "btn_sign_out")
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

-- Asks whether to load newer content now; any later start brings it too. As a step of each frame, it waits for the end of a battle.
local function offer_update()
    if battle.is_running() then return end
    frames.remove(offer_update)
    local box = Hashtable()
    box.content, box.button_num = texts.get(UPDATE_READY), 2
    box.left_btn_lb, box.left_callback = LoginModel.GetAccountErrLabel(RESTART), "Error:action_err_reload"
    box.right_btn_lb = LoginModel.GetAccountErrLabel(LATER)
    MsgManager.Broadcast("Error:action_open", box)
end

settings.open = show

function settings.btn_music() toggle(ConfigType.MusicOn) end

function settings.btn_sound() toggle(ConfigType.SoundOn) end

function settings.btn_reload() ZVUINew.Reload() end

function settings.btn_language(_, id)
    if id == texts.language() then return end
    ConfigUtil.ModifyField(ConfigType.LanguageId, JSONObject(id))
    ZVUINew.Reload()
end

function settings.btn_sign_in(button)
    local account = settings.root:Find("frame/account")
    local email, password = ZVUINew.GetInputText(account, "email"):match("^%s*([^%s@]+@[^%s@]+)%s*$"), ZVUINew.GetInputText(account, "password")
    if not email then return notice.show(texts.get(NO_ADDRESS)) end
    if password == "" then return notice.show(texts.get(NO_PASSWORD)) end

    requests.send("login", { email = email, passwd = digest_of(email, password) }, {
        button = button,
        service = PackageType.CLIENT__ACCOUNT_REQ,
        refusals = REFUSALS,
        done = function()
            AccountUtil.ModifyAccountField(email, password, true)
            ZVUINew.SetInputText("", account, "password")
            if settings.root then show() end
        end,
    })
end

-- The town stays, as that of a guest.
function settings.btn_sign_out()
    AccountUtil.ClearAccount()
    show()
end

-- The result holds no token, so the server can't bind an account to it; only the name is shown.
function settings.btn_provider(_, number)
    LoginManager.Login(PROVIDERS[number], function(info)
        local is_good = info.errCode == ZVLoginService.AuthError.None
        local text = is_good and texts.get(SIGNED_IN_WITH, info.displayName) or texts.get(NOT_SIGNED_IN, info.message)
        if settings.root then ZVUINew.SetTextOneStr(text, settings.root, "frame/account/status") end
    end)
end

function settings.btn_privacy() ZVUtil.OpenCmpPop() end

function settings.start()
    top_bar.register(settings)
    apply_switches()
    messages.listen("user:action_system_reload", function() frames.add(offer_update) end)
end

return settings
