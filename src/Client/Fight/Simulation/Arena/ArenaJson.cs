using System.Text.Json;

namespace ZorvGame;

/// <summary>How the card battle's request and result map to JSON: one key for each field.</summary>
static class ArenaJson
{
    public static readonly JsonSerializerOptions Options = new() { IncludeFields = true, RespectNullableAnnotations = true };
}
