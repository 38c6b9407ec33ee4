namespace Engine.Routines;

/// <summary>Something under way that a routine can wait for: a load, a web request.</summary>
public interface IRequest
{
    bool IsDone { get; }
}
