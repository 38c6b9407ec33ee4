using Client.Common;
using Engine.Objects;

namespace Client.UI.Framework.Statuses;

/// <summary>Switches many elements to the look of one name, such as all parts of a button.</summary>
sealed class ZVUIStatusGroup : ZVUIStatus
{
    [Setting] public List<ZVUIStatus> statusList = [];

    public override void SetStatus(string? name)
    {
        foreach (var status in statusList)
            if (status != null) status.SetStatus(name);
    }

    /// <summary>Adds the elements on this object and below, inactive ones included, except those below another group.</summary>
    public void AddDirectChildStatus()
    {
        foreach (var status in new Each<ZVUIStatusTrans>(Transform, Reach.All))
            if (status.Transform == Transform || status.Transform.Parent!.SceneObject.GetAbove<ZVUIStatusGroup>(activeOnly: false) == this)
                statusList.Add(status);
    }
}
