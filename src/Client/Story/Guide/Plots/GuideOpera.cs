using Engine.Objects;
using Engine.Trees;

namespace BTGuide.Plot;

/// <summary>The root of a guide's plots. Only scripts read its settings.</summary>
sealed class GuideOpera : Sequence
{
    [Setting] public bool IsAtomic { get; set; } = true;

    /// <summary>A value of Config.ForceType.</summary>
    [Setting] public int ForceType { get; set; } = 1;

    /// <summary>In seconds.</summary>
    [Setting] public float BeginWaitTime { get; set; }

    /// <summary>The command that tells the server that the guide is done.</summary>
    [Setting] public string SyncCmd { get; set; } = "";

    /// <summary>A value of Config.StartOperationType.</summary>
    [Setting] public int StartOperationType { get; set; } = 1;
    [Setting] public bool NeedCBLog { get; set; }
}
