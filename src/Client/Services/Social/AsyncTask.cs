namespace Client.Services.Social;

/// <summary>A request to the social network, or a group of them. It is pending from Request until its answer. Main thread only.</summary>
abstract class AsyncTask
{
    static readonly List<AsyncTask> sTaskReferenceList = [];

    Action<bool>? mCallbackFinishedListener;
    bool mMarkAsCanceled;

    public static void CancelAll()
    {
        foreach (var task in sTaskReferenceList) task.Cancel();
        sTaskReferenceList.Clear();
    }

    public void Request()
    {
        sTaskReferenceList.Add(this);
        RequestInternal();
    }

    /// <summary>The listener hears whether the task succeeded, also if it was cancelled.</summary>
    public void SetCallbackFinishedListener(Action<bool>? listener) => mCallbackFinishedListener = listener;

    /// <summary>The request stays under way, but its answer is ignored and counts as a failure.</summary>
    public void Cancel() => mMarkAsCanceled = true;

    protected abstract void RequestInternal();

    /// <param name="callback">Takes in the answer and tells the caller; returns whether the task succeeded.</param>
    protected void CallbackInternal(Func<bool> callback)
    {
        sTaskReferenceList.Remove(this);
        var isGood = !mMarkAsCanceled && callback();
        mCallbackFinishedListener?.Invoke(isGood);
    }
}
