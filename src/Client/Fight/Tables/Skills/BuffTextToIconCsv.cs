namespace ZorvGame;

/// <summary>Which floating text appears together with a buff icon.</summary>
sealed class BuffTextToIconCsv
{
    [Column(0)] public int Text;                        // the icon id that a buff-icon command carries
    [Column(1)] public int Icon;                        // the label id; below 1 the command's own label stays
}
