namespace Engine.Trees;

/// <summary>
/// A task that runs its children, one at a time. Its own step comes when it can run no more of them, and gives its result.
/// </summary>
public abstract class Composite : TreeTask
{
    protected internal TreeTask[] Children { get; internal set; } = [];

    protected internal virtual int MostChildren => int.MaxValue;

    /// <summary>The child that answered Running at the last tick.</summary>
    internal TreeTask? Waiting { get; set; }

    /// <summary>Asked before each child, and once after the last.</summary>
    protected internal abstract bool CanRun();

    /// <summary>The index of the child to run, once CanRun has answered true.</summary>
    protected internal abstract int NextChild { get; }

    /// <summary>Called with the child's result, which is Inactive for a disabled child.</summary>
    protected internal abstract void OnChildEnded(TreeStatus result);
}
