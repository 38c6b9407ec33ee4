using System.Collections;
using System.Text;
using System.Text.Json;
using Client.Data;
using Engine;
using Packer.Tables;
using ProtoBuf;
using Testing;
using Xunit;

namespace Client.Tests.Data;

/// <summary>Tests the whole path from hand-written JSON tables to the packed files that the client reads.</summary>
public sealed class StaticDataTests : Headless
{
    readonly string _content = Directory.CreateTempSubdirectory("tables-").FullName;

    public StaticDataTests()
    {
        BinDatabase.Init();
        Database.Init();
        GameData.Init();
        DocmData.Init();
    }

    public override void Dispose()
    {
        Directory.Delete(_content, true);
        base.Dispose();
    }

    /// <summary>Packs one table into its file, "game" or "document_english", and gives the file's bytes.</summary>
    byte[] Pack(string file, string table, string json)
    {
        Directory.CreateDirectory(Path.Combine(_content, "in", file));
        File.WriteAllText(Path.Combine(_content, "in", file, table + ".json"), json);
        StaticData.Write(Path.Combine(_content, "in"), _content);
        return File.ReadAllBytes(Path.Combine(_content, file + ".bytes.txt"));
    }

    [Fact]
    public void A_file_is_an_answer_with_tables()
    {
        var file = Pack("document_english", "doc_battle", """{"list":[{"id":1,"name":"Missed"},{"id":2,"name":"Dodged STRING0"}]}""");
        Assert.Equal(
            "08001000180020002800300038004000480052360A0A646F635F626174746C65"
                + "100018002000280032200A0A080112064D69737365640A120802120E446F6467656420535452494E4730",
            Convert.ToHexString(file));
        Assert.True(SvrMetaManager.LoadStaticDataPB(file));
        Assert.Equal("Dodged 7", DocmData.GetEscLabel(DocBattleLabelId.Dodged, [7]));
        Assert.Equal(2, DocmData.GetDocBattle()!.list.Count);

        Expect("unserialize static data failed, a table has no name");
        file[20] ^= 0x40;                        // the name becomes an unknown field
        Assert.False(SvrMetaManager.LoadStaticDataPB(file));
    }

    [Fact]
    public void Texts_come_from_any_editor_that_saves_UTF8()
    {
        const string Json = """{"list":[{"id":1,"name":"Raté"}, /* later more */]}""";
        Assert.True(SvrMetaManager.LoadStaticDataPB(Pack("document_english", "doc_battle", "\uFEFF" + Json)));
        Assert.Equal("Raté", DocmData.GetEscLabel(DocBattleLabelId.Missed, []));
        File.WriteAllText(Path.Combine(_content, "in/document_english/doc_battle.json"), Json, Encoding.Latin1);
        var error = Assert.Throws<FormatException>(() => StaticData.Write(Path.Combine(_content, "in"), _content));
        Assert.EndsWith("doc_battle.json: The file isn't saved as UTF-8", error.Message);
    }

    [Fact]
    public void The_shipped_tables_load()
    {
        var device = Path.GetDirectoryName(Device.Hold("static_files", "game.bytes.txt"))!;
        Device.Hold("static_files", LoginModel.GetCurDocName());
        Expect("[init]Load game data failed");
        Assert.False(SvrMetaManager.LoadStaticFiles());
        StaticData.Write(Path.Combine(Folders.Content, "static"), device);
        Assert.True(SvrMetaManager.LoadStaticFiles());
        Assert.Equal("Orla the Ferrywoman", DocmData.GetDocCardById(101)!.name);
        Assert.Contains(DocmData.GetDocCardById(101), DocmData.GetDocCard()!.list);
        Assert.Equal("Skills 20% faster for 3 s", DocmData.GetEscLabel(DocBattleLabelId.SpeedUpSkill, [20, 3]));
        Assert.Equal([1, 2], GameData.GetMaxHeroByID(101)!.a.a6);
        File.Delete(Path.Combine(device, LoginModel.GetCurDocName()));
        Expect("[init]Load doc data failed");
        Assert.False(SvrMetaManager.LoadStaticFiles());
    }

    [Fact]
    public void Every_field_of_every_table_comes_back()
    {
        var next = 0;
        foreach (var getter in typeof(GameData).GetMethods()
            .Where(m => m.IsStatic && m.GetParameters().Length == 0 && m.ReturnType != typeof(void)))
        {
            var json = JsonSerializer.Serialize(Fill(getter.ReturnType, ref next));
            SvrMetaManager.LoadStaticDataPB(Pack("game", getter.ReturnType.Name, json));
            Assert.Equal(json, JsonSerializer.Serialize(getter.Invoke(null, null)));
        }
        Assert.True(next > 300);
        var card = GameData.GetCardQuend()!.list[1];
        var titan = GameData.GetTitanQuend()!.list[1];
        var attribute = GameData.GetGameCardAttributeQuend()!.list[1];
        Assert.Equal((card, titan, attribute),
            (GameData.GetCardQuendByID(card.id), GameData.GetTitanQuendByID(titan.id), GameData.GetCardAttributeQuendById(attribute.id)));
    }

    /// <summary>Fills a message with distinct values. Every second number is negative.</summary>
    static object Fill(Type type, ref int next)
    {
        if (type == typeof(int)) return ++next % 2 == 0 ? -next : next;
        if (type == typeof(string)) return $"text {++next}";
        var message = Activator.CreateInstance(type)!;
        foreach (var field in type.GetProperties())
        {
            if (field.GetValue(message) is not IList list) field.SetValue(message, Fill(field.PropertyType, ref next));
            else for (var i = 0; i < 2; i++) list.Add(Fill(field.PropertyType.GenericTypeArguments[0], ref next));
        }
        return message;
    }

    /// <summary>A round trip alone would not notice wrong field numbers, so this test decodes fixed bytes.</summary>
    [Fact]
    public void Fields_have_the_numbers_that_servers_use()
    {
        var card = Serializer.Deserialize<game_main.game_card_quend.game_card_quendlist.game_card_quendlista>(
            Convert.FromHexString("0801100228032804A00105").AsSpan());
        Assert.Equal((1, 2, 5), (card.a14, card.a27, card.a1));
        Assert.Equal([3, 4], card.a6);
        var hero = Serializer.Deserialize<game_main.game_max_hero.game_max_herolist.game_max_herolistrpg.game_max_herolistrpga>(
            Convert.FromHexString("0809E80107").AsSpan());
        Assert.Equal((9, 7), (hero.a9, hero.a1));
    }

    [Theory]
    [InlineData("game_card_quend", """{"list":[{"id":1},{"a":{"a14":1,"a99":2}}]}""", "list[1].a.a99: ")]
    [InlineData("game_card_quend", """{"list":[{"id":1,"a":{"a14":"5"}}]}""", "list[0].a.a14 needs a whole number, not \"5\"")]
    [InlineData("game_card_quend", """{"list":[{"id":1,"grade":null}]}""", "list[0].grade needs [ ], not null")]
    [InlineData("game_card_quend", """{"list":[{"id":3},{"id":1},{"id":3}]}""", "list[2].id is 3, as in list[0]")]
    [InlineData("game_card_quend", """{"list":[{"id":1},{"a":{"a1":1,"a1":2}}]}""", "list[1].a.a1 stands there twice")]
    [InlineData("game_card_quend", """{"list":[{"id":1}""", "")]
    [InlineData("game_card_quend", """{"list":[{"\ud800":1}]}""", "")]
    [InlineData("game_cards", "{}", "no message game_main.game_cards")]
    public void The_packer_tells_what_is_wrong(string table, string json, string fault)
    {
        var error = Assert.Throws<FormatException>(() => Pack("game", table, json));
        Assert.Contains($"{table}.json: ", error.Message);
        Assert.Contains(fault, error.Message);
        Assert.False(File.Exists(Path.Combine(_content, "game.bytes.txt")));
    }
}
