namespace ZorvGame;

/// <summary>The base of all that decides for a creature.</summary>
abstract class CAiCreature
{
    protected CCreature mCreature = null!;

    /// <summary>The creature doesn't step a paused AI.</summary>
    public bool IsPause { get; set; }

    public void SetCreature(CCreature creature) => mCreature = creature;

    /// <summary>Called once, right after SetCreature.</summary>
    public virtual void Init() { }

    public void AiLogic(int frameIndex) { }
}
