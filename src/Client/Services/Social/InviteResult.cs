namespace Client.Services.Social;

/// <summary>The answer to an app request that the player has sent: its id, and who got it.</summary>
sealed record InviteResult(string RequestId, List<string> ToIdList)
{
    public override string ToString() =>
        "request : " + RequestId + (ToIdList.Count == 0 ? " , to : []" : $"\n , to : [{string.Join(" , ", ToIdList)}]");

    /// <summary>Null if the answer names no request.</summary>
    public static InviteResult? Read(SocialAnswer answer)
    {
        if (answer["request"].Text is not { } id) return null;
        if (answer["to"].Text is { } to) return new InviteResult(id, to.IndexOf(',') > 0 ? [.. to.Split(',')] : [to]);
        SocialLog.Warning(answer["to"].Exists ? "the value of key(to) is null , result : " + answer.Raw : "to list is not exist");
        return new InviteResult(id, []);
    }
}
