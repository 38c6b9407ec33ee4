-- Tells what the server's tables and those in files say, asks for the player's address, and posts a text.
local function post()
    ZVUtil.AsyncPostRequest(TableShow.WebAddress .. "/echo", '{"text":"hello"}', function(status, text)
        print("posted, and back comes " .. status .. " " .. text)
        ServerShow.Finish()
    end, 5)
end

local function lookUp()
    ServerShow.When(function() return UtilUserData.ip ~= "" end, function()
        print("the public address is " .. UtilUserData.ip)
        post()
    end)
end

local function read()
    print("maintenance: status " .. DataOp.GetMaintainDict().global.status.n1)
    for service, on in pairs(DataOp.GetConfigSdkSwitchInfo()) do
        print("service " .. service .. (on and " on" or " off"))
    end
    if SvrMetaManager.LoadStaticFiles() then
        local card = DocmData.GetDocCardById(101)
        print("card 101: " .. card.name .. ". " .. card.desc)
        print("skill 1001: " .. TableShow.TellSkill(1001))
        print("in battle: " .. DocmData.GetEscLabel(DocBattleLabelId.SpeedUpSkill, { 20, 3 }))
    end
    lookUp()
end

local request = NetReq("init", PackageType.CLIENT__LOGIN_REQ, 0)
request.m_suc_callback = function() ServerShow.UpdateAssets(read) end
NetSocketProtocol.Connect(false, Const.s_local_debug_host, Const.s_local_debug_port)
NetSocketProtocol.AddRequest(request)
