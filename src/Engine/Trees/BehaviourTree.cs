using System.Text;
using Engine.Objects;
using Engine.Scenes;

namespace Engine.Trees;

/// <summary>
/// Holds one tree of tasks and runs it. A tick goes on until a task answers Running. A task that throws is logged and fails.
/// Tasks may stop the tree, run it anew or load another from within any of their steps.
/// </summary>
public sealed class BehaviourTree : Behaviour
{
    TreeTask[]? _tasks;
    bool _areTasksAwake;
    int _replacing;             // above 0 while the old tree is stopped for a new one; its listeners may replace it too
    int _run;                   // changes when a run ends, so that a tick notices that its own run is over

    /// <summary>Raised when a run has ended, also by Stop.</summary>
    public event Action<BehaviourTree>? Ended;

    /// <summary>The tree's file. Setting it stops the old tree, whose listeners can't run it again.</summary>
    [Setting]
    public TreeAsset? Tree
    {
        get;
        set
        {
            _replacing++;
            try
            {
                Stop();
            }
            finally
            {
                _replacing--;
            }
            field = value;
            _tasks = null;
            _areTasksAwake = false;
        }
    }

    /// <summary>All tasks by id. Empty if the tree has a mistake.</summary>
    public IReadOnlyList<TreeTask> Tasks => _tasks ??= Tree?.CreateTasks() ?? [];

    public bool IsRunning => Status == TreeStatus.Running;

    /// <summary>Running, or the result of the last run. It is Inactive before the first run and after Stop.</summary>
    public TreeStatus Status { get; private set; }

    /// <summary>Takes a tree from the text of a tree file. False after a mistake, which is logged.</summary>
    public bool Load(string text)
    {
        Tree = new TreeAsset($"given to {PathForLog}", Encoding.UTF8.GetBytes(text));
        return Tasks.Count > 0;
    }

    public TreeTask? FindTask(int id) => id >= 0 && id < Tasks.Count ? Tasks[id] : null;

    /// <summary>Makes the first tick at once; later ones come once a frame. Does nothing while the tree is running.</summary>
    public void Run()
    {
        if (IsRunning || _replacing > 0 || Tasks.Count == 0) return;
        if (!_areTasksAwake)
            foreach (var task in _tasks!) task.OnAwake();
        _areTasksAwake = true;
        Status = TreeStatus.Running;
        Step();
    }

    /// <summary>Ends the running tasks, innermost first.</summary>
    public void Stop()
    {
        if (Halt()) Ended?.Invoke(this);
    }

    /// <summary>Stops every tree of the scene without the end notice, for when its listeners are gone.</summary>
    public static void HaltAll()
    {
        var trees = new List<BehaviourTree>();
        foreach (var root in Scene.Roots)
        {
            root.SceneObject.GetAllBelow(trees, activeOnly: false);
            foreach (var tree in trees) tree.Halt();
        }
    }

    protected override void OnDestroy() => Halt();

    protected internal override void Step()
    {
        if (!IsRunning) return;
        var run = _run;
        var status = Tick(_tasks![0], run);
        if (run != _run || status == TreeStatus.Running) return;
        Status = status;
        _run++;
        Ended?.Invoke(this);
    }

    bool Halt()
    {
        if (!IsRunning) return false;
        Status = TreeStatus.Inactive;
        _run++;

        // The running tasks form one chain from the root, so the highest id is the innermost. They are all marked before the first
        // callback, which may start a new run.
        var running = Array.FindAll(_tasks!, static task => task.IsRunning);
        foreach (var task in running) task.IsRunning = false;
        for (var i = running.Length - 1; i >= 0; i--) CallEnd(running[i]);
        return true;
    }

    /// <summary>The result means nothing if the run has ended meanwhile.</summary>
    TreeStatus Tick(TreeTask task, int run)
    {
        if (task.Disabled && !task.IsRunning) return TreeStatus.Inactive;
        TreeStatus status;
        try
        {
            if (!task.IsRunning)
            {
                task.IsRunning = true;
                (task as Composite)?.Waiting = null;
                task.OnStart();
            }
            if ((task is Composite composite && TickChildren(composite, run)) || run != _run) return TreeStatus.Running;
            status = task.OnStep();
        }
        catch (Exception e)
        {
            LogFailure($"task {task.Id} '{task.Name}'", e);
            status = TreeStatus.Failure;
        }
        if (run != _run || status == TreeStatus.Running) return status;
        task.IsRunning = false;
        CallEnd(task);
        return status;
    }

    /// <summary>True while a child is running.</summary>
    bool TickChildren(Composite parent, int run)
    {
        while (run == _run && (parent.Waiting != null || parent.CanRun()) && run == _run)
        {
            var status = Tick(parent.Waiting ??= parent.Children[parent.NextChild], run);
            if (run != _run || status == TreeStatus.Running) return true;
            parent.Waiting = null;
            parent.OnChildEnded(status);
        }
        return false;
    }

    void CallEnd(TreeTask task)
    {
        try
        {
            task.OnEnd();
        }
        catch (Exception e)
        {
            LogFailure($"the end of task {task.Id} '{task.Name}'", e);
        }
    }
}
