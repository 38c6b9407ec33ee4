namespace Engine.Drawing.Pipeline;

/// <summary>Chooses from a camera's draw list what is drawn, and with which passes.</summary>
/// <param name="PassName">Only shader passes of this name are drawn. Null stands for the unnamed passes,
/// which a camera draws by default.</param>
/// <param name="Layers">A bit mask of object layers.</param>
/// <param name="Replacement">If set, whatever has a chosen pass is drawn with this material's first pass instead.</param>
public readonly record struct DrawFilter(string? PassName, QueueRange Queues, int Layers = -1, Material? Replacement = null);
