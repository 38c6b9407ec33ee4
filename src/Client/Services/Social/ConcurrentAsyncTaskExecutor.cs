namespace Client.Services.Social;

/// <summary>Starts all its tasks at once, and ends with the last of them.</summary>
sealed class ConcurrentAsyncTaskExecutor : AsyncTaskExecutor
{
    bool mMarkAsFailed;

    protected override void Begin()
    {
        mMarkAsFailed = false;
        foreach (var task in mTaskList.ToArray()) task.Request();
    }

    protected override void OnTaskFinished(bool isGood)
    {
        if (!isGood)
            SocialLog.RoutineError("task execute failed in concurrent async task executor , failed task index : " + mFinishedCount);
        mMarkAsFailed |= !isGood;
        if (++mFinishedCount == mTaskList.Count) Complete(!mMarkAsFailed);
    }
}
