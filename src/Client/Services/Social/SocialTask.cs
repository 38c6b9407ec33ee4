using Client.Services.Outside;

namespace Client.Services.Social;

/// <summary>One request to the social network.</summary>
/// <param name="what">Names the request in the line that tells of its failure.</param>
/// <param name="send">Sends the request, which answers to the given action.</param>
/// <param name="take">Gets the judged answer, whether good or bad.</param>
sealed class SocialTask(string what, Action<Action<SocialResult?>> send, Action<ResultState, SocialResult?> take) : AsyncTask
{
    protected override void RequestInternal() => send(result => CallbackInternal(() =>
    {
        var state = ResultState.IsSuccessfully(result);
        if (!state.IsNormal) SocialLog.RoutineError($"{what} failed , state : {state} , message : {state.Message}");
        take(state, result);
        return state.IsNormal;
    }));
}
