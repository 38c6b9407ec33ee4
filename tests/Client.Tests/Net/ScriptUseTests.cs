using Client.App;
using Client.Data;
using Client.Net;
using Client.Tests.Script;
using Xunit;

namespace Client.Tests.Net;

/// <summary>The members of requests, connections and tables that only scripts call.</summary>
public sealed class ScriptUseTests : Scripted
{
    [Fact]
    public void Scripts_get_the_results_they_expect()
    {
        ConfigUtil.Init();
        BinDatabase.Init();
        NetReq.Init();
        Start();
        Run("""
            json = require "rapidjson"
            function add(name, node, digest) BinDatabase.AddTable(name, 0, "x", 0, node, digest) end
            function names(list)
                local found = {}
                for _, name in pairs(list) do found[#found + 1] = name end
                return table.concat(found, ",")
            end
            function changed(name)
                add(name, 1, "digest")
                BinDatabase.ClearUpdateTableNameList()
                add(name, 1, "digest")
                return names(BinDatabase.GetUpdateTableNameList()) == name
            end
            """);
        (string Script, string Result)[] rows =
        [
            ("local r, own = NetReq('a', 2003, 0), {} r:AddJsonParam('[1]') r:SetLocalParam(own) return r:GetJsonParam(), "
                + "r:GetLocalParam() == own",
                "[1] true"),
            ("""
             local r = NetReq('a', 2003, 0) r:SetHeaderParam('{"x":1,"y":1}') r:SetHeaderExtraParam('{"y":2}') r:ToHeaderJson()
             local later = json.decode(NetReq('b', 2003, 0):ToHeaderJson()) return later.command, later.x, later.y
             """, "b 1 2"),
            ("""
             NetReq.SetStaticInfo('{"z":3}') NetReq.SetLastNetCost(0.25) UtilUserData.SetAd(true)
             local r = NetReq('a', 2003, 0) local header = json.decode(r:ToJson()).header
             return r:ToCommonHeaderJson().z.n1, header.z, header.in_check, NetReq.GetLastNetCost()
             """, "3 3 1 250"),
            ("""
             local c = NetClient() local made, again, udp = c:CreateConnection(EConnType.TCP, 3), c:CreateConnection(EConnType.TCP, 3), c:CreateConnection(EConnType.UDP, 4)
             c:Connect(3, '127.0.0.1', 1) c:DisconnectAll() return made, again, udp, c:GetPort(3), c:GetPort(4)
             """, "true false false 1 0"),
            ("local c = UDPConnection(1) c:Update() c:Disconnect() return c.Type, KCPConnection(2).Type, c:Connect('a', 1), "
                + "c:IsConnected(), c:Send(NetPacket()), c:NewPacket() == nil",
                "200 300 false false false true"),
            ("""
             local U = UtilUserData U.SwitchServer(1) U.SwitchKindom(2) U.SetAllianceId(3) U.SetCurScene(4)
             local before = U.GetServerId() .. U.GetKindomId() .. U.GetAllianceId() U.Init()
             return before, U.GetServerId(), U.GetKindomId(), U.GetAllianceId(), U.GetCurScene()
             """, "123 -1 -1 0 4"),
            ("add('a', 7) add('b', 8) add('c', 7) return names(BinDatabase.RemoveTableNameListByNodeType(7)), BinDatabase.GetTable('a') "
                + "== nil, BinDatabase.GetSeqNo('c'), BinDatabase.GetSeqNo('b')",
                "a,c true 0 20"),
            ("""
             local calls = 0 local function count() calls = calls + 1 end
             BinDatabase.AddDataTableUpdate(count) BinDatabase.FinishOneNetProtocol()
             BinDatabase.DelDataTableUpdate(count) BinDatabase.FinishOneNetProtocol() return calls
             """, "1"),
            ("BinDatabase.SetMd5FilterTableList({'d'}) BinDatabase.SetMd5FilterTableList({'e'}) BinDatabase.SetUseMd5Filter(true) "
                + "return changed('d'), changed('e'), changed('f')",
                "false false true"),
            ("BinDatabase.SetUseMd5TableListFilter(false) return changed('f')", "false"),
            ("return LoginModel.GetCurSubDocName(), DataOp.HasIdfaAd(), #DocmData.GetCardNameById(1)",
                "sub_document_english.bytes.txt false 0"),
        ];
        foreach (var (script, result) in rows)
        {
            Run($"got = table.pack((function() {script} end)()) for i = 1, got.n do got[i] = tostring(got[i]) end");
            Assert.Equal(result, Eval("table.concat(got, ' ')"));
        }
    }
}
