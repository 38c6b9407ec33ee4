namespace Client.Services.Social;

/// <summary>Runs its tasks one after the other, up to the first that fails.</summary>
sealed class SerialAsyncTaskExecutor : AsyncTaskExecutor
{
    protected override void Begin() => mTaskList[0].Request();

    protected override void OnTaskFinished(bool isGood)
    {
        if (isGood && ++mFinishedCount < mTaskList.Count) mTaskList[mFinishedCount].Request();
        else Complete(isGood);
    }
}
