namespace Client.UI.Framework.Statuses;

/// <summary>One look of an image.</summary>
sealed class ZVUIStatusDataImg : ZVUIStatusData
{
    /// <summary>The name of an indexed sprite, or of an icon if the object has a ZVIcon.</summary>
    public string sprite = "";

    public override void CloneValue(ZVUIStatusData source)
    {
        base.CloneValue(source);
        if (source is ZVUIStatusDataImg image) sprite = image.sprite;
    }
}
