namespace BTGuide.Plot;

/// <summary>A question that a guide asks the scripts. Their hook also applies Reverse.</summary>
sealed class Condition
{
    /// <summary>A value of ConditionType.</summary>
    public int Type;
    public string ID = "", Num = "";
    public bool Reverse;

    public bool EnableID => Type != 0;
    public bool EnableNum => Type != 0;
}
