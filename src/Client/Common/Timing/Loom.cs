using Engine;
using Engine.Frames;
using Engine.Objects;

namespace Client.Common.Timing;

/// <summary>Dispatches work from any thread to the main thread, and runs short jobs on worker threads.</summary>
sealed class Loom : Behaviour
{
    const int maxThreads = 2;

    static Loom? _current;
    static bool initialized;

    // The queues are static, so that threads can queue work before the dispatcher exists. It runs that work in its first frame.
    static readonly Lock s_actionsGate = new();
    static List<Action> _actions = [];
    static List<Action> _currentActions = [];                            // main thread only

    static readonly Lock s_delayedGate = new();
    static readonly List<DelayedQueueItem> _delayed = [];
    static readonly List<DelayedQueueItem> _currentDelayed = [];         // main thread only

    static readonly Queue<Action> s_waitingJobs = new();                 // also the lock for numThreads
    static int numThreads;

    /// <summary>The dispatcher, created on first use. Main thread only.</summary>
    public static Loom? Current
    {
        get
        {
            Initialize();
            return _current;
        }
    }

    /// <summary>Creates the dispatcher, once in a run. It is not recreated after being disabled. Main thread only.</summary>
    public static void Initialize()
    {
        if (initialized || !Host.IsRunning || Host.IsQuitting) return;
        new SceneObject("Loom").Add<Loom>();
    }

    /// <summary>
    /// Queues an action for the main thread's next frame, or for the first frame after a delay in scaled seconds. Thread-safe.
    /// </summary>
    public static void QueueOnMainThread(Action action, double time = 0)
    {
        if (time == 0)
        {
            lock (s_actionsGate) _actions.Add(action);
            return;
        }
        var item = new DelayedQueueItem(Clock.Time + time, action);
        lock (s_delayedGate) _delayed.Add(item);
    }

    /// <summary>Cancels the first delayed entry of this action. Actions queued without a delay can't be cancelled. Thread-safe.</summary>
    public static void RemoveOnMainThread(Action action)
    {
        lock (s_delayedGate)
        {
            for (var i = 0; i < _delayed.Count; i++)
            {
                if (_delayed[i].action != action) continue;
                _delayed.RemoveAt(i);
                return;
            }
        }
    }

    /// <summary>Queues a job for a worker thread and returns at once. At most two jobs run at a time, oldest first. Thread-safe.</summary>
    public static void RunAsync(Action a)
    {
        ArgumentNullException.ThrowIfNull(a);            // a worker would take null for the end of the queue, and keep its place for good
        lock (s_waitingJobs)
        {
            if (numThreads == maxThreads)
            {
                s_waitingJobs.Enqueue(a);
                return;
            }
            numThreads++;
        }
        ThreadPool.UnsafeQueueUserWorkItem(RunAction, a, false);
    }

    /// <summary>
    /// Runs a job on a worker, and afterwards an action on the main thread, also if the job has failed. Main thread only.
    /// </summary>
    internal static void RunAsync(Action job, Action then)
    {
        Initialize();
        RunAsync(() =>
        {
            Run(job, "job");
            QueueOnMainThread(then);
        });
    }

    /// <summary>Whether a job is running or waiting for a worker.</summary>
    internal static bool HasJobs => Volatile.Read(ref numThreads) > 0;

    /// <summary>Blocks until no job runs any more. For the end of a run only.</summary>
    internal static void WaitForJobs() => SpinWait.SpinUntil(static () => !HasJobs, TimeSpan.FromSeconds(30));

    /// <summary>The worker loop: runs the given job, then the waiting ones.</summary>
    static void RunAction(Action? job)
    {
        while (job != null)
        {
            Run(job, "job");
            lock (s_waitingJobs)
            {
                if (!s_waitingJobs.TryDequeue(out job)) numThreads--;
            }
        }
    }

    protected override void Awake()
    {
        SceneObject.SurvivesSceneSwitch = true;
        _current = this;
        initialized = true;
    }

    protected override void OnDisable()
    {
        if (_current == this) _current = null;
    }

    protected override void Step()
    {
        // Swap the two lists, so that the lock is held only briefly and no action runs under it.
        lock (s_actionsGate) (_actions, _currentActions) = (_currentActions, _actions);
        foreach (var action in _currentActions) Run(action, "action");
        _currentActions.Clear();

        TakeDue();
        foreach (var item in _currentDelayed) Run(item.action, "delayed action");
        _currentDelayed.Clear();
    }

    static void TakeDue()
    {
        var now = Clock.Time;
        lock (s_delayedGate)
        {
            var kept = 0;
            for (var i = 0; i < _delayed.Count; i++)
            {
                var item = _delayed[i];
                if (item.time <= now) _currentDelayed.Add(item);
                else _delayed[kept++] = item;
            }
            _delayed.RemoveRange(kept, _delayed.Count - kept);
        }
    }

    /// <summary>Runs an action and logs its exception, so that one failure doesn't stop the other queued actions.</summary>
    static void Run(Action action, string kind)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            Log.Error("loom", $"The {kind} {action?.Method.DeclaringType}.{action?.Method.Name} failed", e);
        }
    }
}
