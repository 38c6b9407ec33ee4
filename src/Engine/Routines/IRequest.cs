namespace Engine.Routines;

/// <summary>An asynchronous operation that a routine can wait for, such as a load or a web request.</summary>
public interface IRequest
{
    bool IsDone { get; }
}
