namespace ZorvGame;

/// <summary>Operations that run one after the other, at most one in a frame.</summary>
sealed class OperationQueue
{
    readonly Queue<Operation> _waiting = [];

    public OperationWait Wait { get; set; }

    public int Count => _waiting.Count;

    public void Add(List<Operation> operations)
    {
        foreach (var operation in operations) _waiting.Enqueue(operation);
    }

    /// <summary>Takes the next operation off the queue; null if there is none or it must still wait.</summary>
    public Operation? TakeDue(int frameIndex, bool hasArrived) =>
        frameIndex >= Wait.Frame && (hasArrived || !Wait.Arrival) && _waiting.TryDequeue(out var next) ? next : null;
}
