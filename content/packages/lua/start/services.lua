-- Starts the outside services that the server has switched on, and follows links into the game.
local json = require "rapidjson"
local messages = require "shared.messages"

local services = {}

local TOWN_SHOWN = "City:action_shown"
local STARTED_BY_SCRIPTS = { "facebook", "firebase", "ai_help" }

local function open_mail()
    require("shared.windows").open(require "mail")
end

-- The client sends a stored link again after every loading, until it is cleared. If a story goes on after the start, the link waits for its
-- end.
local function follow(link)
    ConfigUtil.ModifyField(ConfigType.DeepLink, JSONObject("{}"))
    if link.action ~= "mail" then return end
    if require("city").is_shown() then return open_mail() end
    local function open_later()
        MsgManager.LuaRemoveListener(TOWN_SHOWN, open_later)
        open_mail()
    end
    MsgManager.AddListener(TOWN_SHOWN, open_later)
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
