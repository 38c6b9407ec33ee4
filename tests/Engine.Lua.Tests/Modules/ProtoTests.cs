/*
 * Checks the Lua module pb by exchanging bytes with protobuf-net. The constructor compiles
 * Description to a descriptor set and loads it into pb, so both sides know the same messages: pb
 * from the descriptor, protobuf-net from the attributes on Hero and Skill. The main test decodes
 * bytes of protobuf-net in Lua, encodes the result there and reads it back in C#. The others check
 * the messages for wrong values and types, and that damaged or hostile bytes lead to ordinary
 * failures.
 */
using Engine.Lua.Modules;
using Google.Protobuf.Reflection;
using ProtoBuf;
using Xunit;

namespace Engine.Lua.Tests.Modules;

/// <summary>Checks the module "pb" against the library that serialises the client's own messages.</summary>
public sealed class ProtoTests : Scripted
{
    /// <summary>
    /// The numbers, types and encodings here must agree with the attributes on Hero and Skill
    /// below, or the two libraries would read each other's bytes differently. Tree has no C# class;
    /// it contains itself and serves the test of the depth limit.
    /// </summary>
    const string Description = """
        syntax = "proto3";
        package game;
        enum Kind { NONE = 0; KNIGHT = 1; MAGE = -2; }
        message Hero {
            message Skill { int32 id = 1; float power = 2; }
            string name = 1;
            int64 uid = 2;
            sint32 delta = 3;
            Kind kind = 4;
            repeated Skill skills = 5;
            repeated int32 levels = 6;
            map<string, Skill> by_name = 7;
            bytes raw = 8;
            double ratio = 9;
            fixed32 color = 10;
            bool alive = 11;
            Skill main = 12;
            repeated Kind kinds = 13;
            optional int32 rank = 14;
            uint64 big = 15;
        }
        message Tree { Tree first = 1; map<string, Tree> named = 2; }
        """;

    public enum Kind { NONE = 0, KNIGHT = 1, MAGE = -2 }

    [ProtoContract]
    public sealed class Skill
    {
        [ProtoMember(1)] public int Id { get; set; }
        [ProtoMember(2)] public float Power { get; set; }
    }

    [ProtoContract]
    public sealed class Hero
    {
        [ProtoMember(1)] public string Name { get; set; } = "";
        [ProtoMember(2)] public long Uid { get; set; }
        /// <summary>
        /// ZigZag corresponds to sint32 in the description. Without it the same bytes would stand
        /// for another number: -5 is written as 9.
        /// </summary>
        [ProtoMember(3, DataFormat = DataFormat.ZigZag)] public int Delta { get; set; }
        [ProtoMember(4)] public Kind Kind { get; set; }
        [ProtoMember(5)] public List<Skill> Skills { get; set; } = [];
        [ProtoMember(6, IsPacked = true)] public List<int> Levels { get; set; } = [];
        [ProtoMember(7)] public Dictionary<string, Skill> ByName { get; set; } = [];
        [ProtoMember(8)] public byte[] Raw { get; set; } = [];
        [ProtoMember(9)] public double Ratio { get; set; }
        /// <summary>
        /// FixedSize corresponds to fixed32, four bytes instead of a varint.
        /// </summary>
        [ProtoMember(10, DataFormat = DataFormat.FixedSize)] public uint Color { get; set; }
        [ProtoMember(11)] public bool Alive { get; set; }
        [ProtoMember(12)] public Skill? Main { get; set; }
        [ProtoMember(13, IsPacked = true)] public List<Kind> Kinds { get; set; } = [];
        /// <summary>
        /// No member here has the number 14, so the bytes never contain rank, and the test can
        /// expect nil for it in Lua.
        /// </summary>
        [ProtoMember(15)] public ulong Big { get; set; }
    }

    /// <summary>
    /// The values sit at the edges: the smallest long, the largest ulong, a negative enum value, a
    /// Kind of 9 that has no name, and 300 bytes, whose length takes two varint bytes. Main is an
    /// empty message, which must be kept apart from a missing one. The tests share this object and
    /// only read it.
    /// </summary>
    static readonly Hero s_hero = new()
    {
        Name = "城堡", Uid = long.MinValue, Delta = -5, Kind = Kind.MAGE, Skills = [new() { Id = -1, Power = 0.5f }, new()],
        Levels = [1, -2, 300],
        ByName = new() { ["a"] = new() { Id = 7 } }, Raw = new byte[300], Ratio = 0.1, Color = uint.MaxValue, Alive = true, Main = new(),
        Kinds = [Kind.KNIGHT, (Kind)9], Big = ulong.MaxValue,
    };

    public ProtoTests()
    {
        var files = new FileDescriptorSet();
        files.Add("game.proto", source: new StringReader(Description));
        // Parses and links the description; the errors it finds are collected rather than thrown,
        // hence the check that follows.
        files.Process();
        Assert.Empty(files.GetErrors());
        Pb.AddTo(Env);
        Env.Globals.Set("descriptor", Write(files));
        // load reports failure by its results and not by an error, so assert is needed to make a
        // bad descriptor fail here instead of in a later test.
        Run("pb = require 'pb'; assert(pb.load(descriptor))");
    }

    /// <summary>
    /// Serves both for heroes and for the descriptor set, which is itself a protobuf message.
    /// </summary>
    static byte[] Write<T>(T message)
    {
        var stream = new MemoryStream();
        Serializer.Serialize(stream, message);
        return stream.ToArray();
    }

    [Fact]
    public void Reads_and_writes_what_others_do()
    {
        Env.Globals.Set("bytes", Write(s_hero));
        Run("hero = pb.decode('game.Hero', bytes)");
        // Lua's integers are signed, so ulong.MaxValue reads as -1. An enum value becomes its
        // name, or stays a number if it has none, as the 9 does. Booleans and nil go through
        // tostring because table.concat refuses them.
        Assert.Equal("城堡 -9223372036854775808 -5 MAGE -1 0.5 3 300 7 300 0.1 4294967295 true 0 KNIGHT 9 nil -1", Eval("""
            table.concat({ hero.name, hero.uid, hero.delta, hero.kind, hero.skills[1].id, hero.skills[1].power, #hero.levels, hero.levels[3], hero.by_name.a.id,
                #hero.raw, hero.ratio, hero.color, tostring(hero.alive), hero.main.id, hero.kinds[1], hero.kinds[2], tostring(hero.rank), hero.big }, ' ')
            """));
        // Each byte is written as two hex digits, so the binary text reaches C# as plain ASCII and
        // no text decoding can alter it. The type name has a leading dot here and none above; both
        // forms must work.
        var written = (string)Run("return (pb.encode('.game.Hero', hero):gsub('.', function(c) return ('%02x'):format(c:byte()) end))")[0]!;
        var copy = Serializer.Deserialize<Hero>(new MemoryStream(Convert.FromHexString(written)));
        // Compares each member, including those that the Lua expression above leaves out, such as
        // the second skill.
        Assert.Equivalent(s_hero, copy, strict: true);
        // Empty bytes are a valid message. Single fields then have their proto3 defaults, with the
        // enum as its name, but a repeated field is nil and not an empty table.
        Assert.Equal("0 NONE false nil",
            Eval(
                "(function() local h = pb.decode('game.Hero', ''); return h.uid .. ' ' .. h.kind .. "
                    + "' ' .. tostring(h.alive) .. ' ' .. tostring(h.skills) end)()"));
    }

    /// <summary>
    /// The message leads from the outer field to the inner one, as in "skills: id:". The tree
    /// contains itself, so only the depth limit ends its encoding. In the first decode case, the
    /// length says 5 but one byte follows; in the second, the text field comes as a varint.
    /// </summary>
    [Theory]
    [InlineData("encode, 'game.Hero', { skills = { { id = 'x' } } }", "skills: id: whole number expected, got string")]
    [InlineData("encode, 'game.Hero', { kind = 'DRAGON' }", "kind: there is no value 'DRAGON'")]
    [InlineData("encode, 'game.Hero', { levels = { 1.5 } }", "levels: whole number expected")]
    [InlineData("encode, 'game.Hero', 5", "table expected, got number")]
    [InlineData("encode, 'game.Tree', (function() local t = { named = {} }; t.named.self = t; return { first = t } end)()",
        "deeper than 100")]
    [InlineData("encode, 'game.Castle', {}", "there is no message type 'game.Castle'")]
    [InlineData("decode, 'game.Hero', '\\x0a\\x05a'", "It ends too early")]
    [InlineData("decode, 'game.Hero', '\\x08\\x05'", "The field name has the wire type 0")]
    [InlineData("load, 'descriptor'", "")]
    public void Tells_what_is_wrong(string call, string expected)
    {
        var results = Run($"return pcall(pb.{call})");
        // A failure comes in one of two forms: a raised error, for which pcall gives false and the
        // message, or a returned nil followed by the reason. In both the message is the last
        // result.
        Assert.True(results[0] is false || results[1] is null);
        Assert.Contains(expected, (string)results[^1]!);
    }

    /// <summary>No input may crash the process.</summary>
    [Fact]
    public void Damaged_bytes_do_no_harm()
    {
        // The fixed seed makes each run damage the same bytes. The script after the loop builds
        // descriptors by hand: its function field writes the tag n * 8 + 2, for content with a
        // length, and then always three varint bytes for that length. A length of 300 becomes 172,
        // 130, 0.
        var random = new Random(5);
        var bytes = Write(s_hero);
        for (var round = 0; round < 3000; round++)
        {
            // A fresh copy each round keeps the damage to at most three bytes instead of letting
            // it add up.
            var damaged = (byte[])bytes.Clone();
            for (var i = 0; i < 3; i++) damaged[random.Next(damaged.Length)] = (byte)random.Next(256);
            Env.Globals.Set("bytes", damaged);
            // decode is called without pcall, so an error raised there fails the test; it has to
            // return nil. encode may refuse the odd values that were read. The same bytes also
            // serve as a broken descriptor.
            Run("local hero = pb.decode('game.Hero', bytes); if hero then pcall(pb.encode, 'game.Hero', hero) end; pcall(pb.load, bytes)");
        }
        // A descriptor whose message types are nested 20,000 deep.
        Run("""
            local function field(n, b) return string.char(n * 8 + 2) .. string.char(#b & 127 | 128, #b >> 7 & 127 | 128, #b >> 14) .. b end
            local type = ""
            for _ = 1, 20000 do type = field(3, type) end
            assert(not pb.load(field(1, field(4, type))))
            assert(not pb.load(field(1, field(4, field(1, ("n"):rep(1001))))), "an endless name")
            assert(not pb.load(field(1, field(4, field(1, "Pair") .. field(7, "\x38\1")))), "a map entry without fields")
            local _, reason = pb.load(field(1, field(4, field(1, "Lone") .. field(2, field(1, "friend") .. "\x18\1\x28\11" .. field(6, ".Unknown")))))
            assert(reason:find("friend is a .Unknown, which isn't described"), reason)

            -- A map by fractions, which no compiler describes: Lua takes no NaN as a key.
            local entry = field(1, "Pair") .. field(2, field(1, "key") .. "\x18\1\x28\1") .. field(2, field(1, "value") .. "\x18\2\x28\5") .. field(7, "\x38\1")
            assert(pb.load(field(1, field(4, field(1, "Odd") .. field(2, field(1, "map") .. "\x18\1\x20\3\x28\11" .. field(6, ".Odd.Pair")) .. field(3, entry)))))
            assert(not pb.decode("Odd", field(1, "\9" .. string.pack("<d", 0 / 0) .. "\x10\5")))
            """);
    }
}
