namespace Client.Services.Social;

/// <summary>A task that runs other tasks, and succeeds if all of them do. One without tasks fails.</summary>
abstract class AsyncTaskExecutor : AsyncTask
{
    protected readonly List<AsyncTask> mTaskList = [];
    protected int mFinishedCount;

    public Action<bool>? ExecuteFinishedCallback { get; set; }

    public void AddTask(AsyncTask task)
    {
        mTaskList.Add(task);
        task.SetCallbackFinishedListener(OnTaskFinished);
    }

    public void Clear() => mTaskList.Clear();

    protected sealed override void RequestInternal()
    {
        mFinishedCount = 0;
        if (mTaskList.Count > 0) Begin();
        else
        {
            SocialLog.Info("task is empty in " + GetType().Name);
            Complete(false);
        }
    }

    protected abstract void Begin();

    protected abstract void OnTaskFinished(bool isGood);

    protected void Complete(bool isGood) => CallbackInternal(() =>
    {
        ExecuteFinishedCallback?.Invoke(isGood);
        return isGood;
    });
}
