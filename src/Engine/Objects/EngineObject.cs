using System.Diagnostics.CodeAnalysis;

namespace Engine.Objects;

/// <summary>
/// Base of scene objects, components and assets. A destroyed one compares equal to null. Through an interface or a type parameter, ==
/// compares only references, so use IsAlive there.
/// </summary>
public abstract class EngineObject
{
    static int s_lastId;


    /// <summary>An id that is unique within the process.</summary>
    public int InstanceId { get; } = Interlocked.Increment(ref s_lastId);

    public abstract string Name { get; set; }

    internal bool IsDestroyed { get; private set; }

    /// <summary>True once destruction has been requested. The object stays alive until the end of the frame.</summary>
    internal bool IsDoomed { get; private set; }

    /// <summary>True while Release runs. Its callbacks may destroy other objects, or try to use this one.</summary>
    internal bool IsBeingDestroyed { get; private set; }

    /// <summary>Destroys it at the end of this frame.</summary>
    public void Destroy()
    {
        if (IsDestroyed || IsDoomed) return;
        IsDoomed = true;
        Graveyard.Add(this);
    }

    public void DestroyNow()
    {
        if (IsDestroyed || IsBeingDestroyed) return;
        IsDoomed = true;
        IsBeingDestroyed = true;
        try
        {
            Release();
            IsDestroyed = true;
        }
        finally
        {
            IsBeingDestroyed = false;
        }
    }

    /// <summary>Releases the object's resources. Called once, before IsDestroyed is set.</summary>
    private protected abstract void Release();

    private protected InvalidOperationException Destroyed() => new($"{GetType().Name} '{Name}' was destroyed, yet something still uses it");

    public static bool operator ==(EngineObject? a, EngineObject? b) =>
        ReferenceEquals(a, b) || (a is null || a.IsDestroyed) && (b is null || b.IsDestroyed);

    public static bool operator !=(EngineObject? a, EngineObject? b) => !(a == b);

    /// <summary>Compares by reference, so that a destroyed object can still be found in a dictionary and removed.</summary>
    public sealed override bool Equals(object? other) => ReferenceEquals(this, other);

    public sealed override int GetHashCode() => InstanceId;

    public override string ToString() => $"{GetType().Name} '{Name}'";
}

public static class Life
{
    /// <summary>False for null and for destroyed objects, whatever type the variable has.</summary>
    public static bool IsAlive([NotNullWhen(true)] this object? item) => item is EngineObject o ? !o.IsDestroyed : item is not null;

    /// <summary>Null for a destroyed object, which `?.` and `??` would take for a living one: `_camera.OrNull() ?? Camera.Main`.</summary>
    public static T? OrNull<T>(this T? item) where T : class => item.IsAlive() ? item : null;
}
