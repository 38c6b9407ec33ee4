using System.Text;
using Client.Common.Json;
using TinyJSON;
using Xunit;
using Type = Client.Common.Json.JSONObject.Type;

namespace Client.Tests.Json;

public class JSONObjectTests
{
    [Fact]
    public void Parses_texts()
    {
        (string? Text, Type Type, string Printed)[] rows =
        [
            (null, Type.NULL, "null"), ("  ", Type.STRING, "\"  \""), ("abc", Type.STRING, "\"abc\""),
            ("12", Type.NUMBER, "12"), ("true", Type.BOOL, "true"), ("{", Type.OBJECT, "{}"),
        ];
        foreach (var (text, type, printed) in rows)
        {
            var json = new JSONObject(text);
            Assert.Equal((type, printed), (json.type, json.ToString()));
        }
    }

    [Theory]
    [InlineData("5", "5")]
    [InlineData("-0.5", "-0.5")]
    [InlineData("1234567890123456789", "1234567890123456789")]
    [InlineData("true", "true")]
    [InlineData("1.10", "\"1.10\"")]
    [InlineData("12345e14", "\"12345e14\"")]
    [InlineData("123456789012345678901", "\"123456789012345678901\"")]
    public void A_text_becomes_a_number_only_if_that_prints_the_same(string text, string printed)
    {
        var json = new JSONObject(Type.ARRAY);
        json.AddField(text);
        Assert.Equal($"[{printed}]", json.ToString());
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("616263", false)]
    [InlineData("08", true)]
    [InlineData("0D05000000", true)]
    public void Damaged_bytes_are_null(string hex, bool binary) =>
        Assert.False(JSONObject.IsValid(new JSONObject(Convert.FromHexString(hex), binary)));

    [Fact]
    public void Builds()
    {
        var json = new JSONObject(Type.OBJECT);
        json.AddField("parsed", "5");
        json.AddField("text", JSONObject.StringJson("5"));
        json.AddField("int", 5);
        json.AddField("long", 999_999_999_999_999);
        json.AddField("id", 1234567890123456789);
        json.AddField("half", 0.5);
        json.AddField("flag", false);
        var list = new JSONObject(Type.ARRAY);
        list.AddField("x");
        list.SetField(2, list[0]);
        json.AddField("list", list);
        json.AddField("again", list);
        Assert.Equal("""{"parsed":5,"text":"5","int":5,"long":999999999999999,"id":1234567890123456789,"half":0.5,"flag":false,"list":["x",null,"x"],"again":["x",null,"x"]}""", json.ToString());
        Assert.Equal(5, json["parsed"]!.AsInt);
        Assert.Equal(1234567890123456789, json["id"]!.l);
        Assert.Equal("parsed text int long id half flag list again", string.Join(' ', json.keys));

        json.Copy().RemoveField("text");
        json.RemoveField("int");
        Assert.Equal("parsed long id half flag list again", string.Join(' ', json.keys));
        Assert.Null(json["text"]);
        json.Clear();
        Assert.Empty(json.keys);
        json.keys.LegalAdd("ghost");
        Assert.Throws<KeyNotFoundException>(() => BaseDataUtil.TryParse(json, out List<int> _));
    }

    [Fact]
    public void Reads_by_place()
    {
        var table = new JSONObject("""{"x":1,"y":2}""");
        Assert.Equal(("y", "", 2), (table.keys_at(1), table.keys_at(2), table[1]!.n1));
        Assert.Null(table[2]);
        Assert.Equal((2, Type.NULL), (new JSONObject("[1,2]")[1]!.n1, new JSONObject("[1,2]")[7]!.type));
        Assert.Null(new JSONObject(5)[0]);
    }

    [Fact]
    public void Misuse_is_logged_and_changes_nothing()
    {
        using var log = new LogLines();
        var list = new JSONObject("[1]");
        var table = new JSONObject("{}");
        list.AddField("a", table);
        list.RemoveField("a");
        table.Add(list);
        table.SetField(0, list);
        table.AddField("a", (JSONObject?)null);
        table.MergeTotalField(list);
        Assert.Equal(("[1]", "{}"), (list.ToString(), table.ToString()));
        Assert.Equal(
        [
            "tried to add a field to a non-object JSONObject1.",
            "tried to remove the field a from a non-object JSONObject1.",
            "tried to add an object to a non-array JSONObject1.",
            "tried to add a field to a non-ARRAY JSONObject1.",
            "ERROR! OBJ IS NULL,DO NOT TRY TO ADD A NULL VALUE.",
            "cur JSONObject can't merge",
        ], log.Texts);
    }

    [Fact]
    public void Merges()
    {
        var json = new JSONObject("""{"a":1,"b":2}""");
        Assert.Equal(2, json.keys.Count);
        json.AddTotalField(new JSONObject("""{"b":3,"c":4}"""));
        Assert.Equal("""{"a":1,"b":2,"c":4}""", json.ToString());
        json.MergeTotalField(new JSONObject("""{"b":3}"""));
        json.MergeTotalField(json);
        Assert.Equal("""{"a":1,"b":3,"c":4}""", json.ToString());

        var update = BinaryPrinter.Bytes(new Dictionary<string, Node> { ["a"] = Node.NewNull() });
        Assert.True(json.Merge(update));
        Assert.Equal(["b", "c"], json.keys);

        using var log = new LogLines();
        Assert.False(json.Merge(update[..^1]));
        Assert.False(json.Merge([]));
        Assert.StartsWith("JSON FORMAT ERROR2!", Assert.Single(log.Texts));
        Assert.Equal("""{"b":3,"c":4}""", json.ToString());
    }

    [Fact]
    public void Threads_parse_and_print_at_once() => Parallel.For(0, 2000, n =>
    {
        var text = $$"""{"id":{{n}},"list":[{{n}},"\u0041{{n}}"]}""";
        var bytes = Encoding.UTF8.GetBytes(text);
        Assert.Equal(text.Replace("\\u0041", "A"), new JSONObject(bytes, false).ToString());
    });
}
