-- Sends each request in a frame of its own over a plain socket. The server tells how it understood the headers.
local function send(command, service)
    ServerShow.Exchange(NetReq(command, service, 0))
end

send("init", PackageType.CLIENT__LOGIN_REQ)
BinDatabase.UserId = 7
send("player_info", PackageType.CLIENT__COMMAND_REQ)
send("player_info", PackageType.CLIENT__COMMAND_REQ)

local table = JSONObject(BinDatabase.GetTable("t_demo").m_data, true)
print("Three requests have gone out, each in a frame of its own. The terminal tells how the server understood their headers.")
print("The answers brought a table: t_demo.a = " .. table.a.n1)
ServerShow.Finish()
