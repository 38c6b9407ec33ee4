namespace Engine.Drawing.Pipeline;

/// <summary>A range of render queues; both ends belong to it.</summary>
public readonly record struct QueueRange(int First, int Last)
{
    /// <summary>Things in queues up to this one hide each other by depth; later ones are drawn from back to front.</summary>
    public const int LastOpaque = 2500;

    public static QueueRange All => new(int.MinValue, int.MaxValue);
    public static QueueRange Opaque => new(int.MinValue, LastOpaque);
    public static QueueRange Transparent => new(LastOpaque + 1, int.MaxValue);

    public bool Contains(int queue) => queue >= First && queue <= Last;
}
