namespace BTGuide.Plot;

/// <summary>A message that a plot has the scripts send.</summary>
sealed class Message
{
    public bool IsLua = true;
    public MessageHead Head = new();
    public MessageBody Body = new();
}
