using System.Text.Json.Serialization;

namespace Client.Data;

/// <summary>A skill effect's rules, as JsonGameData reads them. Scripts use the short names.</summary>
sealed class SkillEffectQuend
{
    [JsonConverter(typeof(JsonEmptyObjectToEmptyArrayConverter<int>))] public List<int>? a, icon;
}
