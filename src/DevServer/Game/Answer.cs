using System.Text.Json.Serialization;

namespace DevServer.Game;

/// <summary>The result of a command. A command file holds one such object as JSON.</summary>
public sealed record Answer
{
    /// <summary>Codes of the server itself. Those of the game's rules begin at 100.</summary>
    public const int NoSuchCommand = 1, Failed = 2, NotSaved = 3, FirstOfRules = 100;

    /// <summary>The return code. 0 is success; tables are sent only then.</summary>
    [JsonPropertyName("ret_code")]
    public int Code { get; init; }

    [JsonPropertyName("err_msg")]
    public string Message { get; init; } = "";

    [JsonPropertyName("tables")]
    public string[] Names { get; init; } = [];

    /// <summary>Tables to push to the client right after the answer.</summary>
    [JsonPropertyName("push")]
    public string[] Pushed { get; init; } = [];

    public static Answer Tables(params string[] names) => new() { Names = names };

    public static Answer Error(int code, string message) => new() { Code = code, Message = message };
}
