/*
 * Compares reading a resource list with a plain reader, and idle frames with the fight game's
 * component enabled with the same frames while it is disabled. The list is written once in memory,
 * and both readers get the same bytes. The frame comparison needs the server logic and then the
 * client logic initialised first.
 */
using Benchmarks.Measuring;
using Engine;
using Engine.Frames;
using Engine.Objects;
using ZorvGame;

namespace Benchmarks.Game;

/// <summary>What the fight game costs while no battle runs, and the reading of a full game's resource list.</summary>
static class FightBenchmark
{
    public static void Run()
    {
        var list = ResInfosResource.Write(
            [.. Enumerable.Range(1, 5000).Select(id =>
                new ResInfo { nResID = id, strName = $"fx_hit_{id}", strUrl = $"effects/fx_hit_{id}", iType = ResType.EffectResource })]);
        Ratio.Print("read 5,000 records, against a BinaryReader and two dictionaries", () => ResInfosResource.Read(list),
            () => ReadPlainly(list));

        var data = Directory.CreateTempSubdirectory("fight-benchmark-");
        Host.Start(new HostOptions { DataFolder = data.FullName });
        var host = new SceneObject("FightGame").Add<ZorvGame.Client>();
        GameServerManager.Instance.InitServerLogic();
        GameClientMgr.Instance.InitClientLogic();
        Ratio.Print("1,000 idle frames with the fight game's managers, against an empty engine", () => Frames(host, true),
            () => Frames(host, false));
        Host.Stop();
        data.Delete(recursive: true);
    }

    /// <summary>
    /// Both sides run in the same engine, and switching the component is their only difference. The
    /// managers exist in either case.
    /// </summary>
    static void Frames(Behaviour host, bool withFightGame)
    {
        host.Enabled = withFightGame;
        for (var i = 0; i < 1000; i++)
        {
            Clock.Advance(1.0 / 60);
            Host.RunFrame();
        }
    }

    /// <summary>
    /// Reads a count and then that many records, and a count of zero leaves both dictionaries
    /// empty. For a repeated id or name the last record wins.
    /// </summary>
    static void ReadPlainly(byte[] bytes)
    {
        using var reader = new BinaryReader(new MemoryStream(bytes));
        Dictionary<int, ResInfo> byId = [];
        Dictionary<string, ResInfo> byName = [];
        for (var left = reader.ReadInt32(); left > 0; left--)
        {
            // Initialisers run in the order written, so this order is that of the fields in the
            // bytes and must not be rearranged.
            var record = new ResInfo
            {
                iType = Text(), strUrl = Text(), strName = Text(), nResID = reader.ReadInt32(), m_size = reader.ReadInt32(),
                m_bDepend = reader.ReadBoolean()
            };
            byId[record.nResID] = record;
            byName[record.strName] = record;
        }

        // A text is its length in bytes, as a 32-bit number, followed by that many bytes of UTF-8.
        string Text() => System.Text.Encoding.UTF8.GetString(reader.ReadBytes(reader.ReadInt32()));
    }
}
