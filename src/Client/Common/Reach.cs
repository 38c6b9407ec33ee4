namespace Client.Common;

/// <summary>Which objects an operation visits.</summary>
enum Reach
{
    /// <summary>The target alone.</summary>
    Self,

    /// <summary>The target and what lies below it, without what is hidden when the target shows.</summary>
    Active,

    /// <summary>The target and everything below it.</summary>
    All,
}
