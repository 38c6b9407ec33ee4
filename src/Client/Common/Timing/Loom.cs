using Engine;
using Engine.Frames;
using Engine.Objects;

namespace Client.Common.Timing;

/// <summary>Hands work from any thread to the main thread, and runs short jobs beside the frames.</summary>
sealed class Loom : Behaviour
{
    const int maxThreads = 2;

    static Loom? _current;
    static bool initialized;

    // Class-wide: any thread may queue before there is a dispatcher, whose first frame then runs it all.
    static readonly Lock s_actionsGate = new();
    static List<Action> _actions = [];
    static List<Action> _currentActions = [];                            // main thread only

    static readonly Lock s_delayedGate = new();
    static readonly List<DelayedQueueItem> _delayed = [];
    static readonly List<DelayedQueueItem> _currentDelayed = [];         // main thread only

    static readonly Queue<Action> s_waitingJobs = new();                 // guards numThreads, too
    static int numThreads;

    /// <summary>Made on first use. Main thread only.</summary>
    public static Loom? Current
    {
        get
        {
            Initialize();
            return _current;
        }
    }

    /// <summary>Makes the dispatcher, once in a run: after it was disabled there is no other. Main thread only.</summary>
    public static void Initialize()
    {
        if (initialized || !Host.IsRunning || Host.IsQuitting) return;
        new SceneObject("Loom").Add<Loom>();
    }

    /// <summary>
    /// Runs the action on the main thread: in the next frame, or, with a delay other than 0,
    /// in the first one that is that many seconds of scaled time from now. From any thread.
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

    /// <summary>Takes back the first delayed entry of this action. Those without a delay run anyway. From any thread.</summary>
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

    /// <summary>Runs the job on a worker thread as soon as fewer than two others run, oldest first. Returns at once. From any thread.</summary>
    public static void RunAsync(Action a)
    {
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

    /// <summary>One worker: runs its job, then those that wait.</summary>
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
        if (!Host.IsQuitting) return;
        // A process can run several clients in turn, as tests do: the next one begins anew.
        initialized = false;
        lock (s_actionsGate) _actions.Clear();
        lock (s_delayedGate) _delayed.Clear();
    }

    protected override void Step()
    {
        // The lists change places, so that nobody waits for a copy. No action runs under a lock.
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

    /// <summary>Somebody waits for every one of them: one that fails must not stop the others.</summary>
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
