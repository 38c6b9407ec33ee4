-- Talks to the game server, loses it and finds it again; then ranks three end points.
local host, port = Const.s_local_debug_host, Const.s_local_debug_port

local function ask(command, service, param, done)
    local request = NetReq(command, service, 0)
    request:AddJsonParam(param)
    request.m_suc_callback = done
    request.m_fail_callback = function(r)
        print(command .. " fails with code " .. r.m_err_code)
        done(r)
    end
    NetSocketProtocol.AddRequest(request)
end

local function askPlayer(done)
    ask("player_info", PackageType.CLIENT__COMMAND_REQ, "", done)
end

local function rank()
    local function endPoint(at) return '{"domain":"127.0.0.1","port":"' .. at .. '"}' end
    NetSelectionMgr = ZV.NetSelection.NetSelectionMgr
    NetSelectionMgr.Init("default")
    NetSelectionMgr.CheckAndUpdateNetWorkSelection("default", '{"dev":{"net_group":{"closed":' .. endPoint(1)
        .. ',"slow":' .. endPoint(ServerShow.OpenSlowEndPoint()) .. ',"quick":' .. endPoint(port)
        .. '},"country_conf":{"default":["closed","slow","quick"]},"net_refresh":{"interval":600,"req_count":1}}}')
    local before = NetSelectionMgr.m_result_obj
    ServerShow.When(function() return NetSelectionMgr.m_result_obj ~= before end, function()
        for place, found in pairs(NetSelectionMgr.GetNetSelectionResultList()) do
            print(place .. " " .. found.m_net_name .. (found.is_available and "" or ", can't be reached"))
        end
        ServerShow.Finish()
    end)
end

local function lose()
    ask("add_fault", PackageType.CLIENT__COMMAND_REQ, '{"line":"drop player_info 1"}', function()
        askPlayer(function()
            askPlayer(function()
                print("player_info works again")
                rank()
            end)
        end)
    end)
end

-- 2 is connected, 3 is lost.
MsgManager.SetMsgToLuaCbk(function(key, text)
    if key == "net:action_net_status_update" then print("status " .. text) end
end)

NetReq.onFinished = function(request)
    if request.m_command ~= "heart_beat" then return end
    print("the server is there")
    NetReq.onFinished = nil
    lose()
end

NetSocketProtocol.Connect(false, host, port)
ask("init", PackageType.CLIENT__LOGIN_REQ, "", function()
    askPlayer(function()
        print("player_info = " .. JSONObject(BinDatabase.GetTable("player_info").m_data, true):print())
        UtilUserData.SetLoginFlag("sample")
        NetSocketProtocol.HeartBeatStart()
    end)
end)
