namespace Engine.Routines;

/// Something under way that a routine can wait for: a load, a web request.
public interface IRequest
{
    bool IsDone { get; }
}
