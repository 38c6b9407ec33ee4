/*
 * Serializes a table of 20,000 cards, registers it with BinDatabase, and compares finding its rows
 * through GameData with finding them in a dictionary built from the same list.
 */
using Benchmarks.Measuring;
using Client.Data;
using game_main;
using ProtoBuf;

namespace Benchmarks.Loading;

/// <summary>Rows that scripts and fights look up in loops.</summary>
static class GameDataBenchmark
{
    const int Rows = 20_000, Calls = 100_000;

    public static void Run()
    {
        var table = new game_card_quend();
        // Ids are multiples of 7, up to 139,993. The lookups compute them the same way, so each id
        // is hit five times per run.
        for (var id = 0; id < Rows; id++) table.list.Add(new() { id = id * 7 });
        using var bytes = new MemoryStream();
        Serializer.Serialize(bytes, table);
        BinDatabase.AddTable("game_card_quend", 0, bytes.ToArray(), 0, 0, null);
        var plain = table.list.ToDictionary(row => row.id);
        Ratio.Print("find 100,000 cards by id, against a dictionary",
            () => { for (var i = 0; i < Calls; i++) GameData.GetCardQuendByID(i % Rows * 7); },
            () => { for (var i = 0; i < Calls; i++) plain.GetValueOrDefault(i % Rows * 7); });
    }
}
