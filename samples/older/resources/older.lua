-- Opens a channel of its own, asks for the player, has the server drop the connection once, and asks again.
local names = { [0] = "closed", "connecting", "connected", "can't connect" }
local socket = NetSocket("[sample]", NetSocketHeartbeat())
local handlers = {}
local answers = 0

local function ask(command, service, param, done)
    local request = NetReq(command, service, 0)
    request:AddJsonParam(param)
    handlers[request.m_seq_num] = done
    socket:AddPackage(request.m_seq_num, Package(request))
end

local function askPlayer(done)
    ask("player_info", PackageType.CLIENT__COMMAND_REQ, "", function(response)
        answers = answers + 1
        print("player_info is answered with the table " .. response.table_dom_data[0].table_name)
        if done then done() end
    end)
end

local function loseConnection()
    ask("add_fault", PackageType.CLIENT__COMMAND_REQ, '{"line":"drop player_info 1"}', function()
        print("the server will drop the next request")
        askPlayer()
    end)
end

socket:SetPackageReceiveCallback(function(seq, package)
    local done = handlers[seq]
    handlers[seq] = nil
    if done then done(package.m_response_list[0]) end
end)

socket:SetNetStatusEventCallback(function(status)
    print("the channel says: " .. names[status])
    if status ~= SocketStatus.Connected then return end
    ask("init", PackageType.CLIENT__LOGIN_REQ, "", function() askPlayer(answers == 0 and loseConnection or nil) end)
end)

socket:Init()
socket:Connect(false, Const.s_local_debug_host, Const.s_local_debug_port)

-- The scene calls these.
function Update() socket:OnUpdate() end
function Close() socket:UnInit() end
function IsAnsweredAgain() return answers >= 2 end
