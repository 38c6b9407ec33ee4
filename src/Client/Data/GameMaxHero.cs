using System.Text.Json.Serialization;

namespace Client.Data;

/// <summary>A hero's rules, as JsonGameData reads them. Scripts use the short names.</summary>
sealed class GameMaxHero
{
    public A? a;
    public Rpg? rpg;

    public sealed class A
    {
        public int a1, a3, a4, a5, a8, a10, a11, a12, a13, a15, a16, a18, a22, a23;
        [JsonConverter(typeof(JsonEmptyObjectToEmptyArrayConverter<int>))] public List<int>? a2, a6, a7, a17, a19, a20, a21;
        [JsonConverter(typeof(JsonEmptyObjectToEmptyArrayConverter<List<int>>))] public List<List<int>>? a9, a14;
    }

    public sealed class Rpg
    {
        public RpgA? a;
        public InitialSequence? initial_sequence;
        [JsonConverter(typeof(JsonEmptyObjectToEmptyArrayConverter<int>))] public List<int>? cooldown_init, cooldown;

        public sealed class RpgA
        {
            public int a1, a2, a3, a4, a5, a6, a7, a8, a9, a10, a11, a12, a13, a14, a15, a16, a17, a18, a19, a20,
                a21, a22, a23, a24, a25, a26, a27, a28, a29, a30, a31, a32, a33, a34, a35, a36, a37, a38, a39, a40;
        }

        public sealed class InitialSequence
        {
            [JsonConverter(typeof(JsonEmptyObjectToEmptyArrayConverter<int>))] public List<int>? a, b;
        }
    }
}
