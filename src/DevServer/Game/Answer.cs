using System.Text.Json.Serialization;

namespace DevServer.Game;

/// <summary>What a command gives back. Command files are such objects in JSON.</summary>
public sealed record Answer
{
    /// <summary>0 for success, and only then are there tables.</summary>
    [JsonPropertyName("ret_code")]
    public int Code { get; init; }

    [JsonPropertyName("err_msg")]
    public string Message { get; init; } = "";

    [JsonPropertyName("tables")]
    public string[] Names { get; init; } = [];

    /// <summary>Tables that go out right after the answer, unasked.</summary>
    [JsonPropertyName("push")]
    public string[] Pushed { get; init; } = [];

    public static Answer Tables(params string[] names) => new() { Names = names };

    public static Answer Error(int code, string message) => new() { Code = code, Message = message };
}
