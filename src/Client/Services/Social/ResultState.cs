using Client.Services.Outside;

namespace Client.Services.Social;

/// <summary>How a request to the social network has ended.</summary>
sealed class ResultState(int state, string message = "")
{
    public const int STATE_NORMAL = 0, STATE_RESULT_IS_NULL = 1, STATE_ERROR = 2, STATE_CANCELLED = 3, STATE_EMPTY_RESPONSE = 4;

    static readonly string[] s_names = ["normal", "result is null", "error", "canceled", "empty response"];

    public int State => state;

    public string Message => message;

    internal bool IsNormal => state == STATE_NORMAL;

    /// <summary>The failure of a disabled manager, and of a chain that broke off.</summary>
    internal static ResultState Failure { get; } = new(STATE_ERROR);

    public override string ToString() => s_names.ElementAtOrDefault(state) ?? "";

    /// <summary>Judges an answer, and logs what is wrong with it.</summary>
    internal static ResultState IsSuccessfully(SocialResult? result)
    {
        if (result == null)
        {
            SocialLog.Error("result is null", separator: ": ");
            return new ResultState(STATE_RESULT_IS_NULL);
        }
        if (!string.IsNullOrEmpty(result.Error)) return Failed(STATE_ERROR, "error response : " + result.Error, result.Error);
        if (result.IsCancelled)
        {
            SocialLog.Warning("canceled , response : " + (result.Raw ?? "null"));
            return new ResultState(STATE_CANCELLED);
        }
        return string.IsNullOrEmpty(result.Raw) ? Failed(STATE_EMPTY_RESPONSE, "empty response") : new ResultState(STATE_NORMAL);

        static ResultState Failed(int state, string line, string message = "")
        {
            SocialLog.Error(line);
            return new ResultState(state, message);
        }
    }
}
