namespace ZorvGame;

/// <summary>An adjustment of one property of a hero, given with the start of a battle.</summary>
sealed class PropInput
{
    /// <summary>A CreatureProp id.</summary>
    public int prop;
    public int base_value;

    /// <summary>In ten-thousandths.</summary>
    public int ratio_value;
}
