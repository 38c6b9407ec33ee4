namespace BTGuide.Plot;

/// <summary>The two halves of a message's key.</summary>
sealed class MessageHead
{
    public string Key1 = "", Key2 = "";
}
