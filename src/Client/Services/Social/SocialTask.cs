using Client.Services.Outside;

namespace Client.Services.Social;

/// <summary>One request to the social network.</summary>
/// <param name="failure">The line that tells of its failure: a format, in which {0} is the state and {1} its message.</param>
/// <param name="send">Sends the request, which answers to the given action.</param>
/// <param name="take">Gets the judged answer, whether good or bad.</param>
sealed class SocialTask(string failure, Action<Action<SocialResult?>> send, Action<ResultState, SocialResult?> take) : AsyncTask
{
    protected override void RequestInternal() => send(result => CallbackInternal(() =>
    {
        var state = ResultState.IsSuccessfully(result);
        if (!state.IsNormal) SocialLog.RoutineError(string.Format(null, failure, state, state.Message));
        take(state, result);
        return state.IsNormal;
    }));
}
