using System.Text.Json;
using Client.Common.Json;
using Client.Resources.Update;
using Xunit;

namespace Client.Tests.Json;

public class CollectionTests
{
    sealed class Names : Serialization<string, int>
    {
    }

    [Fact]
    public void Lists_and_maps_come_from_json()
    {
        Assert.True(BaseDataUtil.TryParse(new JSONObject("[1,2.9,3]"), out List<int> ints));
        Assert.Equal([1, 2, 3], ints);
        Assert.True(BaseDataUtil.TryParse(new JSONObject("""{"a":1,"b":2}"""), out ints));
        Assert.Equal([1, 2], ints);
        Assert.False(BaseDataUtil.TryParse(new JSONObject(5), out ints));
        Assert.Empty(ints);
        Assert.True(BaseDataUtil.TryParse(new JSONObject("""{"10":"x"," +20 ":"y"}"""), out Dictionary<int, string> texts));
        Assert.Equal(new() { [10] = "x", [20] = "y" }, texts);
        Assert.True(BaseDataUtil.TryParse(new JSONObject("[]"), out texts));

        var before = ints;
        Assert.Throws<InvalidCastException>(() => BaseDataUtil.TryParse(new JSONObject("""["1"]"""), out ints));
        Assert.Same(before, ints);
        Assert.Throws<FormatException>(() => BaseDataUtil.TryParse(new JSONObject("""{"a":1}"""), out Dictionary<int, int> _));
        Assert.Throws<ArgumentException>(() => BaseDataUtil.TryParse(new JSONObject("""{"1":1,"01":1}"""), out Dictionary<long, int> _));
        Assert.Throws<ArgumentException>(() => BaseDataUtil.TryParse(new JSONObject("[1]"), out Dictionary<string, int> _));
    }

    [Fact]
    public void Lists_and_maps_become_json()
    {
        Assert.Equal("""{"1":5}""", BaseDataUtil.ToJson(new Dictionary<int, int> { [1] = 5 }).ToString());
        Assert.Equal("[5,9007199254740993]", BaseDataUtil.ToJson([5L, 9007199254740993]).ToString());
        Assert.Equal("""[7,"x",true,""]""", BaseDataUtil.ToJson(["7", "x", "true", ""]).ToString());
        Assert.Equal("[]", BaseDataUtil.ToJson((List<int>?)null).ToString());
    }

    /// <summary>There is one overload for each type of collection, so each row names one type and a text that only just fits it.</summary>
    [Theory]
    [InlineData(typeof(List<long>), "[9007199254740993]")]
    [InlineData(typeof(List<float>), "[0.5]")]
    [InlineData(typeof(List<string>), """["x"]""")]
    [InlineData(typeof(Dictionary<int, int>), """{"-1":2}""")]
    [InlineData(typeof(Dictionary<int, long>), """{"-1":9007199254740993}""")]
    [InlineData(typeof(Dictionary<int, string>), """{"-1":"x"}""")]
    [InlineData(typeof(Dictionary<long, int>), """{"5000000000":2}""")]
    [InlineData(typeof(Dictionary<long, long>), """{"5000000000":9007199254740993}""")]
    [InlineData(typeof(Dictionary<long, string>), """{"5000000000":"x"}""")]
    [InlineData(typeof(Dictionary<string, int>), """{"a":2}""")]
    [InlineData(typeof(Dictionary<string, long>), """{"a":9007199254740993}""")]
    [InlineData(typeof(Dictionary<string, string>), """{"a":"x"}""")]
    [InlineData(typeof(Dictionary<string, float>), """{"a":0.5}""", false)]
    [InlineData(typeof(Dictionary<string, double>), """{"a":0.123456789012}""", false)]
    public void Each_collection_keeps_its_values(Type type, string text, bool hasWriter = true)
    {
        object?[] arguments = [new JSONObject(text), null];
        typeof(BaseDataUtil).GetMethod(nameof(BaseDataUtil.TryParse), [typeof(JSONObject), type.MakeByRefType()])!.Invoke(null, arguments);
        Assert.Equal(text, JsonSerializer.Serialize(arguments[1]));
        if (hasWriter)
            Assert.Equal(text,
                typeof(BaseDataUtil).GetMethod(nameof(BaseDataUtil.ToJson), [type])!.Invoke(null, [arguments[1]])!.ToString());
    }

    sealed class Even : BaseData
    {
        int _number;

        public bool TryParse(JSONObject? json)
        {
            if (json is not { IsNumber: true }) return false;
            _number = json.AsInt;
            return _number % 2 == 0;
        }

        public override string ToString() => $$"""{"number":{{_number}}}""";
    }

    [Fact]
    public void Records_read_and_write_themselves()
    {
        Assert.True(BaseDataUtil.TryParse(new JSONObject(4), out Even record));
        Assert.Equal("""{"number":4}""", BaseDataUtil.ToJson(record).ToString());
        Assert.False(BaseDataUtil.TryParse(new JSONObject("[2,3,4]"), out List<Even> list));
        Assert.Equal("""[{"number":2},{"number":4}]""", BaseDataUtil.ToJson(list).ToString());
        Assert.True(BaseDataUtil.TryParse(new JSONObject("""{"10":2,"20":4}"""), out Dictionary<long, Even> map));
        Assert.Equal("""{"10":{"number":2},"20":{"number":4}}""", BaseDataUtil.ToJson(map).ToString());
        Assert.Throws<FormatException>(() => BaseDataUtil.TryParse(new JSONObject("""{"a":1}"""), out Dictionary<int, Even> _));
        Assert.Throws<ArgumentException>(() => BaseDataUtil.TryParse(new JSONObject("[1]"), out Dictionary<string, Even> _));
        Assert.Equal("{}", BaseDataUtil.ToJson((Dictionary<string, Even>?)null).ToString());
        Assert.Equal("""{"7":{"number":4}}""", BaseDataUtil.ToJson(new Dictionary<int, Even> { [7] = record }).ToString());
    }

    [Fact]
    public void Dictionaries_are_stored_as_two_arrays()
    {
        var names = new Names();
        names._Dict["a"] = 1;
        names._Dict["b"] = 2;
        Assert.Equal("""{"keys":["a","b"],"values":[1,2]}""", JsonSerializer.Serialize(names));
        Assert.Equal(names._Dict, JsonSerializer.Deserialize<Names>("""{"keys":["a","b","c"],"values":[1,2]}""")!._Dict);
        names.Clear();
        Assert.Equal("""{"keys":[],"values":[]}""", JsonSerializer.Serialize(names));
        Assert.Throws<ArgumentException>(() => JsonSerializer.Deserialize<Names>("""{"keys":["a","a"],"values":[1,2]}"""));
    }
}
