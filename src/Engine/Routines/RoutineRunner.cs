using System.Collections;
using Engine.Objects;

namespace Engine.Routines;

/// <summary>Resumes all routines, in the order in which they were started.</summary>
static class RoutineRunner
{
    static readonly List<Routine> s_routines = [];

    public static bool InEndOfFrame { get; private set; }

    public static Routine Start(Behaviour owner, IEnumerator steps, string method)
    {
        method = MethodName(method);
        if (owner.IsDestroyed || !owner.SceneObject.ActiveInHierarchy)
        {
            Log.Error("scene", $"Routine {owner.GetType().Name}.{method} can't start: '{owner.PathForLog}' is inactive");
            return new Routine(owner, method);
        }
        var routine = new Routine(owner, steps, method);
        s_routines.Add(routine);
        routine.Run(InEndOfFrame);
        return routine;
    }

    public static void Resume() => Pass(false);

    public static void EndFrame()
    {
        InEndOfFrame = true;
        Pass(true);
        InEndOfFrame = false;
    }

    static void Pass(bool endOfFrame)
    {
        var kept = 0;
        for (var i = 0; i < s_routines.Count; i++)      // the list grows when a routine starts others
        {
            var routine = s_routines[i];
            if (!routine.IsDone) routine.Resume(endOfFrame);
            if (!routine.IsDone) s_routines[kept++] = routine;
        }
        s_routines.RemoveRange(kept, s_routines.Count - kept);
    }

    /// <summary>Stops a component's routines, or only those of one method, and the routines that they wait for.</summary>
    public static void StopAll(Behaviour owner, string? method = null)
    {
        if (owner.Routines is not { Count: > 0 }) return;
        using var routines = RoutinesOf(owner);
        foreach (var routine in routines.Items)
            if (method == null || routine.Method == method) routine.Stop();
    }

    /// <summary>
    /// Ends the routines of a component whose object became inactive. Routines of other objects that they wait for keep running.
    /// </summary>
    public static void EndAll(Behaviour owner)
    {
        if (owner.Routines is not { Count: > 0 }) return;
        using var routines = RoutinesOf(owner);
        foreach (var routine in routines.Items) routine.StopAlone();
    }

    /// <summary>A copy, because stopping one routine may start or stop others.</summary>
    static PooledList<Routine> RoutinesOf(Behaviour owner)
    {
        var routines = PooledList<Routine>.Rent();
        foreach (var routine in owner.Routines!) routines.Items.Add(routine);
        return routines;
    }

    public static void Clear() => s_routines.Clear();

    /// <summary>The compiler names the class of an iterator "&lt;Close>d__1", that of a local one "&lt;&lt;Close>g__Fade|2_0>d".</summary>
    static string MethodName(string name)
    {
        if (!name.StartsWith('<')) return name;
        var start = name.IndexOf(">g__", StringComparison.Ordinal) is >= 0 and var local ? local + 4 : 1;
        return name[start..name.IndexOfAny(['>', '|'], start)];
    }
}
