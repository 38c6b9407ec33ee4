-- Logs the player in, while the loading window is still up.
local failure = require "shared.failure"

local login = {}

local BAR_FROM, BAR_TO = 0.5, 1

local is_stopped = false

local function fail(request)
    if not is_stopped then failure.offer_restart(request.m_err_code, request.m_err_msg) end
end

-- Calls done once the player's tables have come. If the server refuses, the player gets a box that leads to a new start.
function login.run(done)
    local request = NetReq("login_get", PackageType.CLIENT__LOGIN_REQ, 0)
    request.m_fail_callback = fail
    request.m_suc_callback = function()
        if is_stopped then return end
        UtilUserData.SetUserId(BinDatabase.UserId)
        UtilUserData.SwitchServer(BinDatabase.ServerId)
        UtilUserData.SetLoginFlag("1")
        NetSocketProtocol.HeartBeatStart()
        -- Without this folder, the client takes every start for the first.
        CFileUtil.CreateDirectory(ZVUtil.GetPersistentDataPath() .. "MailCache")
        ZVUtil.UpdateLoadingProgress(BAR_FROM, BAR_TO)
        done()
    end
    NetSocketProtocol.AddRequest(request)
end

-- A reload fails a login that is still open, which is no reason for a box. If the answer has come already, no town may follow it.
function login.stop()
    is_stopped = true
end

return login
