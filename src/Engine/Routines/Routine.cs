using System.Collections;
using Engine.Frames;
using Engine.Objects;

namespace Engine.Routines;

/// <summary>
/// A coroutine: an iterator that runs in segments over many frames. It ends when it finishes, is stopped, throws, or its object is
/// deactivated. Unless it finishes, the routines that wait for it are stopped too.
/// </summary>
public sealed class Routine
{
    enum State { Running, Waiting, Finished, Stopped }

    readonly Behaviour _owner;
    readonly Stack<IEnumerator> _calls = new();     // nested iterators; the top one runs
    readonly LinkedListNode<Routine>? _node;        // its entry in the owner's list
    List<Routine>? _waiters;
    State _state;
    bool _stopAtNextWait;

    object? _wait;
    double _due;                                    // in scaled or real time, depending on the wait
    long _waitFrame;

    internal Routine(Behaviour owner, IEnumerator steps, string method)
    {
        _owner = owner;
        Method = method;
        _calls.Push(steps);
        _node = (owner.Routines ??= new()).AddLast(this);
    }

    /// <summary>Creates a routine that couldn't start; it counts as stopped.</summary>
    internal Routine(Behaviour owner, string method)
    {
        _owner = owner;
        Method = method;
        _state = State.Stopped;
    }

    internal string Method { get; }

    /// <summary>True once the routine has finished or was stopped.</summary>
    public bool IsDone => _state is State.Finished or State.Stopped;

    /// <summary>Stops this routine and the one that it waits for. A running segment continues to its next wait.</summary>
    public void Stop()
    {
        if (_wait is Routine awaited && _state == State.Waiting) awaited.Stop();
        StopAlone();
    }

    internal void StopAlone()
    {
        if (_state == State.Running) _stopAtNextWait = true;
        else if (_state == State.Waiting) End(State.Stopped);
    }

    /// <summary>Runs the next segment if its wait is over.</summary>
    internal void Resume(bool endOfFrame)
    {
        // The state is read twice, because the condition of a wait may stop the routine.
        if (_state == State.Waiting && IsWaitOver(endOfFrame) && _state == State.Waiting) Run(endOfFrame);
    }

    bool IsWaitOver(bool endOfFrame)
    {
        if (_wait is Wait.FrameEnd) return endOfFrame && Clock.Frame >= _waitFrame;
        if (endOfFrame || _wait is Routine) return false;       // an awaited routine resumes this one itself
        if (_wait is Wait.Real) return Clock.RealTime > _due || Clock.Frame > _waitFrame && Clock.RealTime >= _due;
        if (Clock.Frame <= _waitFrame) return false;
        try
        {
            return _wait switch
            {
                Wait.Scaled => Clock.Time >= _due,
                Wait.Condition condition => condition.Test(),
                IRequest request => request.IsDone,
                _ => true,
            };
        }
        catch (Exception e)
        {
            Fail(e);
            return false;
        }
    }

    internal void Run(bool endOfFrame)
    {
        _state = State.Running;
        while (_calls.TryPeek(out var steps))
        {
            try
            {
                if (!steps.MoveNext())
                {
                    _calls.Pop();
                    continue;
                }
            }
            catch (Exception e)
            {
                Fail(e);
                return;
            }
            _wait = steps.Current;
            if (_wait is IEnumerator inner)
            {
                _calls.Push(inner);
                continue;
            }
            if (_wait is Routine { _state: State.Finished }) continue;
            if (_stopAtNextWait || _wait is Routine { _state: State.Stopped })
            {
                End(State.Stopped);
                return;
            }
            BeginWait(endOfFrame);
            return;
        }
        End(State.Finished);
    }

    void BeginWait(bool endOfFrame)
    {
        _state = State.Waiting;
        _waitFrame = Clock.Frame;
        switch (_wait)
        {
            case Wait.Scaled scaled: _due = Clock.Time + scaled.Length; break;
            case Wait.Real real: _due = Clock.RealTime + real.Length; break;
            case Wait.FrameEnd when endOfFrame: _waitFrame++; break;
            case Routine awaited: (awaited._waiters ??= []).Add(this); break;
        }
    }

    void Fail(Exception error)
    {
        Log.Error("scene", $"Routine {_owner.GetType().Name}.{Method} of '{_owner.PathForLog}' failed", error);
        End(State.Stopped);
    }

    void End(State state)
    {
        if (IsDone) return;
        _state = state;
        _wait = null;
        _owner.Routines!.Remove(_node!);
        while (_calls.TryPop(out var steps))
        {
            try
            {
                (steps as IDisposable)?.Dispose();      // runs its finally blocks
            }
            catch (Exception e)
            {
                Log.Error("scene", $"Routine {_owner.GetType().Name}.{Method} of '{_owner.PathForLog}' failed while it was stopped", e);
            }
        }
        if (_waiters == null) return;
        foreach (var waiter in _waiters)
        {
            if (waiter._state != State.Waiting || !ReferenceEquals(waiter._wait, this)) continue;
            if (state == State.Finished) waiter.Run(RoutineRunner.InEndOfFrame);
            else waiter.End(State.Stopped);
        }
    }
}
