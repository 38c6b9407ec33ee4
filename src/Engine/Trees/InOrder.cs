namespace Engine.Trees;

/// <summary>Runs its children in order until one gives the deciding result. If none does, it gives the other result.</summary>
public abstract class InOrder(TreeStatus deciding, TreeStatus otherwise) : Composite
{
    int _next;
    bool _isDecided;

    protected internal override int NextChild => _next;

    protected internal override void OnStart()
    {
        _next = 0;
        _isDecided = false;
    }

    protected internal override bool CanRun() => !_isDecided && _next < Children.Length;

    protected internal override void OnChildEnded(TreeStatus result)
    {
        _next++;
        _isDecided = result == deciding;
    }

    protected internal override TreeStatus OnStep() => _isDecided ? deciding : otherwise;
}
