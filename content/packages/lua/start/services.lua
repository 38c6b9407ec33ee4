-- Starts the outside services that the server has switched on, and follows links into the game.
local json = require "rapidjson"
local frames = require "shared.frames"
local messages = require "shared.messages"
local notice = require "shared.notice"
local windows = require "shared.windows"

local services = {}

local STARTED_BY_SCRIPTS = { "facebook", "firebase", "ai_help" }

-- The client sends a stored link again after every loading, until it is cleared.
local function clear_link()
    ConfigUtil.ModifyField(ConfigType.DeepLink, JSONObject("{}"))
end

-- A step of each frame: after the start, a story or a lesson may go on first.
local function open_mail()
    local is_busy = not require("city").is_shown() or notice.holds_news() or windows.has_box() or require("guide").is_leading()
    if is_busy then return end
    frames.remove(open_mail)
    clear_link()
    windows.open(require "mail")
end

local function follow(link)
    if link.action == "mail" then frames.add(open_mail) else clear_link() end
end

function services.start()
    local switches = DataOp.GetConfigSdkSwitchInfo()
    local names = {}
    for _, name in ipairs(STARTED_BY_SCRIPTS) do
        if switches:ContainsKey(name) and switches[name] then table.insert(names, name) end
    end
    ZVUtil.InitSdk(names)
    ZVLoginService.LoginManager.Init(nil)           -- after InitSdk, since one provider waits for the social network

    messages.listen("user:action_deep_link_received", function(text) follow(json.decode(text)) end)
end

return services
