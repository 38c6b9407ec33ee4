namespace ZorvGame;

/// <summary>A view that draws nothing: it keeps its movement records and hands its commands to a listener.</summary>
class PlainView(PlainViews owner, eMtType type) : CViewObject(type)
{
    /// <summary>Null unless this is a creature's view.</summary>
    public MtCreatureInfo? Creature { get; set; }

    protected PlainViews Owner { get; set; } = owner;

    public override void DoCmd(IFspCmdType? cmd)
    {
        base.DoCmd(cmd);
        if (cmd != null) Owner.Listener?.Invoke(this, cmd);
    }
}
