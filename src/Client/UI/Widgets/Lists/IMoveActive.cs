namespace Client.UI.Widgets.Lists;

/// <summary>A control that pools objects.</summary>
interface IMoveActive
{
    /// <summary>Spare objects are moved out of sight, which is cheaper than deactivating them.</summary>
    bool UseMoveActive { get; set; }
}
