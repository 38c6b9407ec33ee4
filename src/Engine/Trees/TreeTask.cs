namespace Engine.Trees;

/// <summary>A task of a behaviour tree. Its file sets the members marked [Setting]. It keeps its fields from run to run.</summary>
public abstract class TreeTask
{
    /// <summary>The task's place in its tree, depth first, from 0.</summary>
    public int Id { get; internal set; }

    /// <summary>The name from the file, or else the class's.</summary>
    public string Name { get; internal set; } = "";

    /// <summary>The name of the task's class, by which scripts tell the kinds apart.</summary>
    public string Kind => GetType().Name;

    /// <summary>A disabled task is passed over. If it is running, it runs to its end.</summary>
    public bool Disabled { get; set; }

    /// <summary>True between OnStart and OnEnd.</summary>
    internal bool IsRunning { get; set; }

    /// <summary>Called once, before the first run of the tree.</summary>
    protected internal virtual void OnAwake() { }

    protected internal virtual void OnStart() { }

    /// <summary>Called after OnStart, and then once a frame while it answers Running.</summary>
    protected internal abstract TreeStatus OnStep();

    /// <summary>Called after the last step, and when the tree is stopped.</summary>
    protected internal virtual void OnEnd() { }
}
